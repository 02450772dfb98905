using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering.Views;

/// <summary>Something flat in the scene, drawn after all models.</summary>
public abstract class Sprites : Component
{
    internal abstract void Draw(SpriteBatch batch);

    protected internal override void OnShown() => Stage.Sprites.Add(this);

    protected internal override void OnHidden() => Stage.Sprites.Remove(this);
}
