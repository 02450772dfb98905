/*
 * Describes the widgets and building plots in view as lines of text, and finds the place to press
 * for a given text. Describe and Find both lay out the interface first and choose from Shown, so a
 * button that can be pressed by its text is also one that is listed. Widget bounds are in
 * interface units and are turned into pixels by Middle; the places told are therefore those that a
 * click takes.
 */
using System.Globalization;
using SkiaSharp;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;

namespace Velmor.Benchmarks.Play;

/// <summary>What a player sees, in words and with its place in pixels.</summary>
internal static class Sight
{
    /// <summary>A line for each button, other text and building.</summary>
    public static IEnumerable<string> Describe()
    {
        // Widgets made or changed since the last frame would otherwise still have old bounds.
        UiRoot.LayOut();
        yield return $"scene {SceneManager.Current?.Name}, {Time.Clock.GetLocalNow().ToString("d MMM HH:mm:ss", CultureInfo.InvariantCulture)}";
        foreach (var widget in Shown())
        {
            // Text within something pressable is told as part of it by TextOf, so it gets no line
            // of its own.
            if (IsPressable(widget))
                yield return $"{PlaceOf(widget)} {Kind(widget)} \"{TextOf(widget)}\"{State(widget)}";
            else if (OwnText(widget) is { Length: > 0 } text && !Upwards(widget).Any(IsPressable))
                yield return $"{PlaceOf(widget)} \"{text}\"";
        }
        if (Camera.Main is not { } camera || !BuildingsController.bcc.Exists())
            yield break;
        // Plots that are both empty and locked are left out. Those out of view are told, unlike
        // widgets, with a note.
        foreach (var slot in BuildingsController.bcc!.slots.Where(static slot => slot.hasBuilding || slot.IsUnlocked))
        {
            var place = camera.WorldToScreen(slot.Node.WorldPosition + new System.Numerics.Vector3(0, 0.3f, 0));
            // CurrentLvl counts from zero: 2 is told as level 3.
            string what = slot.Building is { } building ? $"{building.BuildingName}, level {building.CurrentLvl + 1}" : "free";
            yield return $"{place.X:0},{place.Y:0} plot {slot.locationID} {what}{(IsOnScreen(place.X, place.Y) ? "" : " (out of view)")}";
        }
    }

    /// <summary>The middle, in pixels, of the topmost button with this text or name that a press would reach.</summary>
    public static (float X, float Y) Find(string text)
    {
        UiRoot.LayOut();
        // A name must match as a whole, while a text need only contain what was asked for; case
        // does not matter in either.
        var named = Shown().Where(widget => IsPressable(widget)
            && (widget.Name.Equals(text, StringComparison.OrdinalIgnoreCase) || TextOf(widget).Contains(text, StringComparison.OrdinalIgnoreCase))).ToList();
        // "Build" is rather the button that says just this than one that tells of builders.
        var found = named.OrderByDescending(IsReachable).ThenByDescending(widget => TextOf(widget).Equals(text, StringComparison.OrdinalIgnoreCase))
            .ThenBy(widget => TextOf(widget).Length).FirstOrDefault() ?? throw new ArgumentException($"no button says \"{text}\"");
        // Reachable ones are sorted to the front, so none of the matches can be pressed if this
        // one cannot.
        if (!IsReachable(found))
            throw new ArgumentException($"\"{TextOf(found)}\" at {PlaceOf(found)} is covered or out of view");
        return Middle(found);
    }

    /// <summary>
    /// The middle decides, since that is where a press would go: a widget with only its edge in
    /// view is left out.
    /// </summary>
    private static IEnumerable<Widget> Shown() => UiRoot.Roots.SelectMany(static root => root.SelfAndDescendants(false)).OfType<Widget>()
        .Where(static widget => widget is { IsDoomed: false, Size: { Width: > 0, Height: > 0 } } && IsVisible(widget) && IsOnScreen(Middle(widget)));

    /// <summary>
    /// A parent that has faded out hides what is in it, whatever the opacity of the parts.
    /// </summary>
    private static bool IsVisible(Widget widget) => Upwards(widget).All(static each => each.Opacity > 0.05f);

    private static bool IsPressable(Widget widget) => widget is Button or TextInput or Toggle or Slider or { Clicked: not null };

    private static string Kind(Widget widget) => widget is TextInput ? "input" : widget is Toggle ? "toggle" : widget is Slider ? "slider" : "button";

    private static string State(Widget widget) => !widget.IsUsable ? " (disabled)" : IsReachable(widget) ? "" : " (covered)";

    /// <summary>
    /// Asks what lies topmost at the middle, in interface units and not pixels. That may be a label
    /// inside the button, so the button is looked for among the parents of what was hit.
    /// </summary>
    private static bool IsReachable(Widget widget)
    {
        var middle = widget.ScreenBounds;
        return Upwards(UiRoot.At(new SKPoint(middle.MidX, middle.MidY))).Contains(widget);
    }

    /// <summary>
    /// Begins with the widget itself. Null gives nothing, so a place where no widget was hit
    /// reaches none.
    /// </summary>
    private static IEnumerable<Widget> Upwards(Widget? widget)
    {
        for (; widget is not null; widget = widget.Parent as Widget)
            yield return widget;
    }

    /// <summary>
    /// Only for pressable widgets, or First might find none. A part belongs to the nearest
    /// pressable one above it, so a button within a clickable panel keeps its text to itself. Two
    /// labels become "Upgrade / 200"; without any text the tip stands in, then the name.
    /// </summary>
    private static string TextOf(Widget widget)
    {
        string text = string.Join(" / ", widget.SelfAndDescendants(false).OfType<Widget>()
            .Where(part => Upwards(part).First(IsPressable) == widget).Select(OwnText).Where(static text => text.Length > 0));
        return text.Length > 0 ? text : widget.Tip ?? widget.Name;
    }

    private static string OwnText(Widget widget) => widget switch
    {
        RichLabel rich => rich.PlainText,
        Label label => label.Text,
        TextInput input => input.Text,
        _ => "",
    };

    private static string PlaceOf(Widget widget)
    {
        var (x, y) = Middle(widget);
        return $"{x:0},{y:0}";
    }

    private static (float X, float Y) Middle(Widget widget)
    {
        var bounds = widget.ScreenBounds;
        return (bounds.MidX * UiRoot.PixelsPerUnit, bounds.MidY * UiRoot.PixelsPerUnit);
    }

    private static bool IsOnScreen((float X, float Y) place) => IsOnScreen(place.X, place.Y);

    /// <summary>
    /// The far edges are outside: at a width of 1920, x may be 1919.9 but not 1920.
    /// </summary>
    private static bool IsOnScreen(float x, float y) => x >= 0 && y >= 0 && x < Screen.Size.X && y < Screen.Size.Y;
}
