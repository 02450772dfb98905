using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

/// <summary>A player without window: finds widgets of the running scene by text or name, clicks, types and drags.</summary>
public static class UiTest
{
    /// <summary>Whether the player sees that the game takes no presses right now; he waits as long.</summary>
    public static Func<bool> IsBlocked { get; set; } = static () => false;

    /// <summary>Loads a scene of its own with these widgets on one root.</summary>
    public static void Show(params Widget[] widgets)
    {
        SceneManager.Register("interface test", scene =>
        {
            var root = new UiRoot();
            foreach (var widget in widgets)
                root.Add(widget);
            scene.Add(root);
        });
        SceneManager.Load("interface test");
        GameLoop.Step();
        UiRoot.LayOut();
    }

    public static IEnumerable<Widget> Shown => SceneManager.Roots.SelectMany(r => r.SelfAndDescendants(false)).OfType<Widget>();

    /// <summary>The last widget of that type on the screen whose name or text, or that of a part of it, is this one.</summary>
    public static T Find<T>(string nameOrText) where T : Widget
        => Shown.OfType<T>().LastOrDefault(w => w.Name == nameOrText || TextsIn(w).Contains(nameOrText))
            ?? throw new InvalidOperationException($"No {typeof(T).Name} \"{nameOrText}\" shows. There is: {string.Join(" | ", Texts)}");

    public static bool Has(string text) => Texts.Contains(text);

    /// <summary>All texts on the screen.</summary>
    public static IReadOnlyList<string> Texts => [.. Shown.SelectMany(OwnText)];

    public static void Click(string nameOrText) => Click(Find<Button>(nameOrText));

    /// <summary>Presses the middle of a widget, as a player would: what covers it gets the click.</summary>
    public static bool Click(Widget widget) => ClickAt(Middle(widget));

    public static bool ClickAt(SKPoint point)
    {
        GameLoop.StepUntil(static () => !IsBlocked());
        var taken = Send(InputKind.PointerDown, point);
        GameLoop.Step();
        Send(InputKind.PointerUp, point);
        GameLoop.Step();
        return taken;
    }

    /// <summary>Presses a place like <see cref="ClickAt"/>, on the world where no part of the interface wants it.</summary>
    public static void TapAt(SKPoint point)
    {
        GameLoop.StepUntil(static () => !IsBlocked());
        var scale = UiRoot.PixelsPerUnit;
        foreach (var kind in new[] { InputKind.PointerDown, InputKind.PointerUp })
        {
            var input = new InputEvent(kind, X: point.X * scale, Y: point.Y * scale, Button: PointerButton.Left);
            if (!UiRoot.Handle(input))
                WorldInput.Send(input);
            GameLoop.Step();
        }
    }

    public static void Drag(SKPoint from, SKPoint to, int steps = 8)
    {
        Send(InputKind.PointerDown, from);
        for (var i = 1; i <= steps; i++)
        {
            Send(InputKind.PointerMove, new SKPoint(from.X + (to.X - from.X) * i / steps, from.Y + (to.Y - from.Y) * i / steps));
            GameLoop.Step();
        }
        Send(InputKind.PointerUp, to);
        GameLoop.Step();
    }

    public static void Type(string text) => UiRoot.Handle(new InputEvent(InputKind.Text, Text: text));

    public static bool Press(Key key, KeyModifiers modifiers = KeyModifiers.None)
        => UiRoot.Handle(new InputEvent(InputKind.KeyDown, Key: key, Modifiers: modifiers));

    public static bool Send(InputKind kind, SKPoint point, float wheel = 0)
    {
        var scale = UiRoot.PixelsPerUnit;
        return UiRoot.Handle(new InputEvent(kind, X: point.X * scale, Y: point.Y * scale, DeltaY: wheel,
            Button: kind == InputKind.PointerMove ? PointerButton.None : PointerButton.Left));
    }

    public static SKPoint Middle(Widget widget)
    {
        UiRoot.LayOut();
        return widget.ToScreen(new SKPoint(widget.Size.Width / 2, widget.Size.Height / 2));
    }

    /// <summary>Lets real seconds pass for the interface.</summary>
    public static void Wait(double seconds)
    {
        for (var left = seconds; left > 0; left -= 1 / 60.0)
            GameLoop.Step();
    }

    /// <summary>Gives the window another size; for world and interface alike.</summary>
    public static void Resize(int width, int height)
    {
        Screen.Size = new(width, height);
        UiRoot.Resize(width, height);
    }

    /// <summary>The whole interface as a picture.</summary>
    public static SKBitmap Draw(int width = 1280, int height = 720)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        UiRoot.Draw(canvas);
        return bitmap;
    }

    private static IEnumerable<string> TextsIn(Widget widget) => widget.SelfAndDescendants(false).OfType<Widget>().SelectMany(OwnText);

    private static IEnumerable<string> OwnText(Widget widget) => widget switch
    {
        RichLabel rich => [rich.PlainText],
        Label label => [label.Text],
        TextInput input => [input.Text],
        _ => [],
    };
}
