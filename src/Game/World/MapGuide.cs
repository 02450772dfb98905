using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Ui;

namespace Velmor.World;

/// <summary>Explains things out at sea. There is no way from here to the buildings that make them.</summary>
public sealed class MapGuide : Component, IWays
{
    public bool Knows(int entity) => false;

    public bool Show(int entity) => false;

    public void Explain(int entity) => ThingPanel.Open(entity);

    public SKPoint? StoreOf(int entity) => null;

    protected override void OnShown() => Ways.Here = this;

    protected override void OnHidden()
    {
        if (Ways.Here == this)
            Ways.Here = null;
    }
}
