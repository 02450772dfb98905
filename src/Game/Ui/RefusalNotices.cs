using Velmor.Engine.Scenes;

namespace Velmor.Ui;

/// <summary>Tells the player of refusals, in a scene that has no home screen.</summary>
public sealed class RefusalNotices : Component
{
    protected override void OnShown() => Refusal.Raised += RefusalPanel.Tell;

    protected override void OnHidden() => Refusal.Raised -= RefusalPanel.Tell;
}
