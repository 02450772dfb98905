using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>How a hand points at something on the screen.</summary>
/// <param name="X">The side of the target that it touches: -1 for the left edge, 1 for the right one, 0 for the middle.</param>
/// <param name="Y">The same from top to bottom.</param>
/// <param name="Turn">In degrees; at 0 the hand comes from below.</param>
internal readonly record struct HandPose(int X, int Y, float Turn)
{
    /// <summary>A hand that is cut off costs as much as one that covers a whole line.</summary>
    private const float CutOff = 5000;

    /// <summary>Words that are hardly touched are no reason to leave the usual place.</summary>
    private const float Hardly = 240;

    private const float HalfWidth = 32;

    /// <summary>The usual ones first, for a hand that comes from the right.</summary>
    private static readonly HandPose[] s_all = [new(0, 1, -38), new(0, 1, 38), new(1, 0, -90), new(-1, 0, 90), new(0, -1, -140), new(0, -1, 140)];

    /// <summary>The pose in which the hand covers the fewest words and pictures of the window that the target belongs to.</summary>
    /// <param name="touch">The target; nothing for a place in the world, where nobody reads.</param>
    public static HandPose For(SKRect area, Widget? touch)
    {
        var screen = SKRect.Create(UiRoot.ScreenSize);
        screen.Inflate(-HalfWidth / 2, -HalfWidth / 2);
        SKRect[] words = [.. WordsAround(touch)];
        int side = UiDirection.IsRightToLeft ? -1 : 1;
        return s_all.Select(pose => new HandPose(pose.X * side, pose.Y, pose.Turn * side))
            .Select((pose, place) => (Pose: pose, Price: pose.PriceAt(area, screen, words) + place * Hardly))
            .MinBy(static choice => choice.Price).Pose;
    }

    /// <summary>Where the fingertip goes: at the edge, where it hides neither text nor price.</summary>
    public SKPoint TipAt(SKRect area)
    {
        float inwards = MathF.Min(area.Height * 0.22f, 16);
        return new(area.MidX + X * (area.Width / 2 - inwards), area.MidY + Y * (area.Height / 2 - inwards));
    }

    private float PriceAt(SKRect area, SKRect screen, SKRect[] words)
    {
        var tip = TipAt(area);
        var (sin, cos) = MathF.SinCos(Turn * MathF.PI / 180);
        float price = 0;
        // From the knuckles to the cuff; the finger itself is narrow.
        foreach (float away in new[] { 0.42f, 0.66f, 0.9f })
        {
            var middle = new SKPoint(tip.X - sin * away * Hand.Length, tip.Y + cos * away * Hand.Length);
            var part = new SKRect(middle.X - HalfWidth, middle.Y - HalfWidth, middle.X + HalfWidth, middle.Y + HalfWidth);
            price += words.Sum(word => SKRect.Intersect(word, part) is { IsEmpty: false } covered ? covered.Width * covered.Height : 0);
            price += screen.Contains(middle) ? 0 : CutOff;
        }
        return price;
    }

    private static IEnumerable<SKRect> WordsAround(Widget? touch)
    {
        Node? top = touch;
        while (top?.Parent is Widget outer)
            top = outer;
        return top?.SelfAndDescendants(includeHidden: false)
            .Where(static node => node is Label { Text.Length: > 0 } or Icon).Select(static node => ((Widget)node).ScreenBounds) ?? [];
    }
}
