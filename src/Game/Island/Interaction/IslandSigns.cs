using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>What stands over the buildings: names, countdowns, and signs of what is ready. They follow the camera.</summary>
public sealed class IslandSigns : Overlay
{
    /// <summary>Below the home screen.</summary>
    public const int LayerOrder = 50;

    private const float HeaderHeight = 42, Fading = 16;

    /// <summary>Room around the place that a hand points at.</summary>
    private const float Guided = 54;

    private readonly CameraClickOnObject _island;
    private readonly Dictionary<BuildingSlot, SlotSigns> _signs = [];
    private (Vector2 Screen, float Zoom, int Shape) _arranged;

    public IslandSigns(CameraClickOnObject island)
    {
        _island = island;
        Add(new Ticker(Refresh));
        Add(new Follower(this));
    }

    /// <summary>How much of a sign shows: none of it lies under the home screen's upper edge, through which it would shine.</summary>
    public static float ClearOfHeader(Widget sign, SKPoint pin) =>
        Math.Clamp((pin.Y - sign.Size.Height * sign.Pivot.Y - HeaderHeight) / Fading, 0, 1);

    /// <summary>The nearest place at which all of a sign shows.</summary>
    public static SKPoint BelowHeader(Widget sign, SKPoint pin) => new(pin.X, MathF.Max(pin.Y, HeaderHeight + Fading + sign.Size.Height * sign.Pivot.Y));

    /// <summary>Has goods rise from their building; gold flies to where it is counted.</summary>
    public void ShowCollected(Building building, Item goods)
    {
        var place = ScreenOf(building.Node.WorldPosition + new Vector3(0, 2.4f, 0));
        if (CameraMover.CM is { } camera)
        {
            // Where the building stands once the view has arrived.
            var way = (camera.View - camera.Goal) * UiRoot.ScreenSize.Height / 2 / camera.Zoom;
            place.Offset(way.X, -way.Y);
        }
        Notices.Rise($"+{goods.amount.Grouped()}", $"{goods.id}", place);
        if (goods.id == PlayerData.goldID && UIController.uic is { } hub)
            Notices.Fly($"{goods.id}", place, hub.Screen.Header.Gold.Target);
    }

    /// <summary>A building that has just been finished is unwrapped like a present.</summary>
    public void ShowFinished(Building building)
    {
        var place = ScreenOf(building.Node.WorldPosition + new Vector3(0, 2, 0));
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Building Present");
        Notices.Rise("", $"{TokenIds.TokenStarterPack}", place);
        Confetti.Burst(this, place, count: 28, power: 0.6f);
    }

    private static SKPoint ScreenOf(Vector3 place)
    {
        var pixel = Camera.Main?.WorldToScreen(place) ?? default;
        return UiRoot.ToUnits(pixel.X, pixel.Y);
    }

    private void Refresh()
    {
        if (BuildingsController.bcc is not { } island || !BuildingsController.BuildingControlerLoadedVillage)
            return;
        foreach (var slot in island.slots)
        {
            if (!_signs.TryGetValue(slot, out var signs))
                _signs[slot] = signs = new SlotSigns(slot, _island, this);
            signs.Refresh();
        }
    }

    private void Follow()
    {
        var signs = _signs.Values.SelectMany(static slot => slot.Shown).OrderBy(static sign => sign.Rank).ToArray();
        if (signs.Length == 0 || Camera.Main is not { } camera)
            return;
        var places = new SKPoint[signs.Length];
        for (int i = 0; i < signs.Length; i++)
            places[i] = ScreenOf(signs[i].Anchor);
        var pointed = Guide.Current?.Target as PlaceTarget;
        var now = (Screen.Size, camera.Height, HashCode.Combine(Shape(signs), pointed));
        // A moved camera moves all alike; only a new zoom or other signs can make them collide.
        if (now != _arranged)
        {
            _arranged = now;
            Arrange(signs, places, pointed);
        }
        for (int i = 0; i < signs.Length; i++)
        {
            var place = new SKPoint(places[i].X + signs[i].Move.X, places[i].Y + signs[i].Move.Y);
            if (signs[i].Widget.Pin != place)
                signs[i].Widget.Pin = place;
            signs[i].Widget.Opacity = signs[i].HasRoom ? ClearOfHeader(signs[i].Widget, place) : 0;
        }
    }

    private static int Shape(IEnumerable<Sign> signs)
    {
        var hash = new HashCode();
        foreach (var sign in signs)
        {
            hash.Add(sign);
            hash.Add(sign.Anchor);
            hash.Add(sign.Widget.Size.Width);
        }
        return hash.ToHashCode();
    }

    /// <param name="pointed">What a hand points at, over which hang no signs but its own.</param>
    private void Arrange(Sign[] signs, SKPoint[] places, PlaceTarget? pointed)
    {
        var wanted = signs.Select((sign, i) => SKRect.Create(
            places[i].X - sign.Widget.Size.Width * sign.Widget.Pivot.X, places[i].Y - sign.Widget.Size.Height * sign.Widget.Pivot.Y,
            sign.Widget.Size.Width, sign.Widget.Size.Height)).ToArray();
        SKRect kept = pointed?.Usual is { } place ? SKRect.Create(place.X - Guided / 2, place.Y - Guided / 2, Guided, Guided) : default;
        Sign[] own = [.. _signs.Where(slot => pointed?.Place == slot.Key.Node).SelectMany(static slot => slot.Value.Shown)];
        var moves = SignLayout.Arrange(wanted, [.. signs.Select(static sign => sign.Rank == SignRank.Name)],
            [.. signs.Select(sign => own.Contains(sign) ? default : kept)]);
        for (int i = 0; i < signs.Length; i++)
        {
            signs[i].Move = moves[i] ?? default;
            signs[i].HasRoom = moves[i] is not null;
        }
    }

    private sealed class Follower(IslandSigns signs) : Component
    {
        /// <summary>After the camera.</summary>
        public override int Order => 20;

        protected override void OnLateFrame() => signs.Follow();
    }
}
