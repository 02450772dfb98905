using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;

namespace Velmor.Fight;

/// <summary>Calls the player to an area whose key can be bought, or whose fights wait.</summary>
internal sealed class AreaSign(UnlockIsland area, Widget layer) : Component
{
    private const float Header = 70;

    private static readonly Vector3 s_above = new(0, 7, 3.4f);

    private readonly MapBubble _bubble = new("", 54) { Active = false, Clicked = area.UnlockIslandClick };

    /// <summary>There is something to buy or to fight for.</summary>
    public bool IsWaiting => _bubble.Active;

    public string Icon => _bubble.Icon;

    /// <summary>On the screen or beyond its edge.</summary>
    public SKPoint Place { get; private set; }

    public bool IsInView => new SKRect(0, Header, UiRoot.ScreenSize.Width, UiRoot.ScreenSize.Height).Contains(Place);

    public int Rank => area.HasKey ? area.NextFight : int.MaxValue / 2 + area.Price;

    /// <summary>After the camera.</summary>
    public override int Order => 20;

    protected override void OnStarted()
    {
        layer.Add(_bubble);
        InvokeLater("Look", Look, 0.5, repeatEvery: 0.5);
    }

    protected override void OnLateFrame()
    {
        if (!_bubble.Active || Camera.Main is not { } camera)
            return;
        var pixel = camera.WorldToScreen(Node.WorldPosition + s_above);
        Place = UiRoot.ToUnits(pixel.X, pixel.Y);
        // The view ends too soon to bring the sign of a northern area out from under the header.
        var pin = IsInView ? IslandSigns.BelowHeader(_bubble, Place) : Place;
        _bubble.Pin = pin;
        _bubble.Opacity = IslandSigns.ClearOfHeader(_bubble, pin);
    }

    private void Look()
    {
        bool isWaiting = area.locked && (area.HasKey
            ? !area.WaitsForQuest && area.NextFight is > 0 and var fight && UnlockIsland.DoIhaveRequrement(fight).Count == 0
            : area.Price > 0 && PlayerData.PlayerGolds >= area.Price && area.IsKeyForSale);
        if (isWaiting)
            _bubble.Icon = area.HasKey ? "Swords" : $"{area.keyId}";
        if (isWaiting && !_bubble.Active)
            _bubble.PopIn();
        _bubble.Active = isWaiting;
    }
}
