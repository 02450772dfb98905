using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Gallery;
using Velmor.Ui;

namespace Velmor.Game.Tests.Gallery;

public sealed class WidgetGalleryTests : IDisposable
{
    private readonly List<string> _errors = [];

    public WidgetGalleryTests()
    {
        GameLoop.Reset();
        Log.Written += Note;
    }

    public void Dispose()
    {
        Log.Written -= Note;
        GameLoop.Reset();
    }

    [Theory]
    [InlineData(1280, 720, false)]
    [InlineData(1024, 768, false)]
    [InlineData(2560, 1080, true)]
    public void Every_page_draws_without_errors_and_with_all_buttons_on_the_screen(int width, int height, bool mirrored)
    {
        foreach (var (page, build) in WidgetGallery.Pages)
        {
            UiTest.Show(build());
            UiDirection.IsRightToLeft = mirrored;
            UiTest.Draw(width, height).Dispose();
            UiTest.Wait(0.5);
            UiTest.Draw(width, height).Dispose();

            var screen = SKRect.Create(UiRoot.ScreenSize);
            // Rows of a list may be cut off by its edge.
            var outside = UiTest.Shown.OfType<Button>().Where(b => !InList(b) && !screen.Contains(b.ScreenBounds));
            Assert.Empty(outside.Select(b => $"{page}: {b.Text} {b.ScreenBounds}"));
            Assert.Empty(_errors);
        }
    }

    [Fact]
    public void Every_widget_is_shown()
    {
        var shown = new HashSet<string>();
        foreach (var (_, build) in WidgetGallery.Pages)
        {
            UiTest.Show(build());
            UiTest.Draw(1280, 720).Dispose();
            shown.UnionWith(UiTest.Shown.Select(widget => widget.GetType().Name));
        }

        // The engine's widgets, and those of the game that stand on many screens.
        var widgets = typeof(Widget).Assembly.GetTypes().Concat([typeof(RubyButton), typeof(TypeSign)])
            .Where(type => type is { IsPublic: true, IsAbstract: false } && type.IsAssignableTo(typeof(Widget)))
            .Select(type => type.Name);
        Assert.Equal("", string.Join(", ", widgets.Except(shown)));
    }

    private static bool InList(Node? node) => node is ScrollView || (node is not null && InList(node.Parent));

    private void Note(LogLevel level, string text)
    {
        if (level == LogLevel.Error)
            _errors.Add(text);
    }
}
