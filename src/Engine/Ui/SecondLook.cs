using SkiaSharp;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>
/// Nobody pays by a double click. Where the player has just clicked, a button that spends something rests for a moment
/// whenever what it offers is new there: after a purchase, with a dearer price, or because it has only just appeared.
/// It is the place that counts, since panels write their buttons anew.
/// </summary>
internal static class SecondLook
{
    private const double RestSeconds = 0.6;

    /// <summary>Whoever hasn't clicked for so long looks before the next click anyway.</summary>
    private const double MemorySeconds = 3;

    private static SKPoint s_place;
    private static double s_pressedAt = double.NegativeInfinity;
    private static double s_restsUntil;
    private static Offer? s_seen;

    /// <summary>How long ago the player has last pressed anything, in the interface or in the world.</summary>
    public static double SecondsSincePress => Time.RealNow - s_pressedAt;

    public static void Reset()
    {
        s_pressedAt = double.NegativeInfinity;
        s_restsUntil = 0;
        s_seen = null;
    }

    /// <param name="target">What lies there to be clicked; null in the world.</param>
    public static void Pressed(SKPoint place, Widget? target)
    {
        (s_place, s_pressedAt) = (place, Time.RealNow);
        // Whoever presses what takes nothing now has seen nothing new by that.
        if (target is { IsResting: true } or { Pending.IsOpen: true })
            return;
        s_restsUntil = 0;
        s_seen = (target as Button)?.Offer;
    }

    public static void Clicked() => s_seen = null;

    /// <summary>Has the button at the place of the last press rest if the player can't know yet what it offers.</summary>
    public static void Check(Func<SKPoint, Widget?> buttonAt)
    {
        // What waits for its answer offers nothing yet: the rest is for what stands there afterwards.
        if (SecondsSincePress > MemorySeconds || buttonAt(s_place) is not Button { Offer: { } offer, Pending: not { IsOpen: true } } button)
            return;
        if (!offer.IsKnownFrom(s_seen))
        {
            s_restsUntil = Time.RealNow + RestSeconds;
            s_seen = offer;
        }
        if (!button.IsResting && s_restsUntil > Time.RealNow)
            button.Rest((float)(s_restsUntil - Time.RealNow));
    }
}
