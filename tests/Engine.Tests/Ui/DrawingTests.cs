using Microsoft.Extensions.Time.Testing;
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class DrawingTests : IDisposable
{
    public DrawingTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    private static int Paints => UiTest.Shown.Sum(w => w.PaintCount);

    [Fact]
    public void Only_what_changed_is_painted_again()
    {
        var label = new Label("12", Theme.Heading);
        var panel = new Panel("Barracks") { label, new Row { new Button("Upgrade"), new Button { Price = 120 } }, new ProgressBar(0.5f) };
        UiTest.Show(panel);
        UiTest.Draw().Dispose();
        var paints = Paints;

        UiTest.Draw().Dispose();
        Assert.Equal(paints, Paints);

        label.Text = "13";
        UiTest.Draw().Dispose();
        Assert.Equal(paints + 1, Paints);

        // Moving, turning, fading and zooming use the picture that is there.
        (panel.Offset, panel.Turn, panel.Opacity, panel.Zoom) = (new SKPoint(20, 0), 5, 0.5f, 1.2f);
        UiTest.Draw().Dispose();
        Assert.Equal(paints + 1, Paints);
    }

    [Fact]
    public void A_change_inside_a_flat_widget_shows()
    {
        var button = new Button("Upgrade") { AlignX = Align.Start, AlignY = Align.Start, Margin = 20 };
        UiTest.Show(button);
        using var before = UiTest.Draw();
        button.Badge = 3;
        using var after = UiTest.Draw();

        var corner = new SKPointI((int)button.Bounds.Right + 4, (int)button.Bounds.Top - 5);
        Assert.True(after.GetPixel(corner.X, corner.Y).Alpha > before.GetPixel(corner.X, corner.Y).Alpha);
    }

    [Fact]
    public void A_list_can_be_told_where_to_go_before_it_shows()
    {
        var list = new ListView<int, Row20>(40, (row, number) => row.Label.Text = $"Row {number}") { Items = [.. Enumerable.Range(0, 200)], Height = 400 };
        list.GoTo(100);

        UiTest.Show(list);
        UiTest.Wait(0.5);

        Assert.True(UiTest.Has("Row 100"));
    }

    [Fact]
    public void A_long_list_scrolls_with_few_rows_and_paints_only_those_that_appear()
    {
        var list = new ListView<int, Row20>(40, (row, number) => row.Label.Text = $"Row {number}")
        {
            Items = [.. Enumerable.Range(0, 200)],
            Height = 400,
            Gap = 0,
            AlignY = Align.Start,
        };
        UiTest.Show(list);
        UiTest.Draw().Dispose();
        var before = UiTest.Shown.OfType<Row20>().ToDictionary(r => r.Label.Text, r => r.Label.PaintCount);

        list.ScrollTo(80);
        UiTest.Draw().Dispose();

        var rows = UiTest.Shown.OfType<Row20>().OrderBy(r => r.Bounds.Top).ToArray();
        Assert.InRange(rows.Length, 10, 12);
        Assert.Equal("Row 2", rows.First(r => r.Bounds.Bottom > 4).Label.Text);
        foreach (var row in rows.Where(r => before.ContainsKey(r.Label.Text)))
            Assert.Equal(before[row.Label.Text], row.Label.PaintCount);

        list.ScrollTo(1e9f);
        UiRoot.LayOut();
        Assert.True(UiTest.Has("Row 199"));
        Assert.Equal(list.LongestOffset, list.ScrollOffset, 1f);

        list.Items = [1, 2];
        UiRoot.LayOut();
        Assert.Equal(["Row 1", "Row 2"], UiTest.Shown.OfType<Row20>().OrderBy(r => r.Bounds.Top).Select(r => r.Label.Text));
    }

    public sealed class Row20 : Box
    {
        public Row20() => Add(Label);

        public Label Label { get; } = new();
    }

    [Fact]
    public void A_picture_that_comes_late_appears_without_being_asked_for()
    {
        SKImage? made = null;
        var picture = new Picture { Width = 50, Height = 50, Later = () => made };
        UiTest.Show(new Overlay { AlignX = Align.Start, AlignY = Align.Start, IsFlat = true, Children = { picture } });
        using (var empty = UiTest.Draw())
            Assert.Equal(0, empty.GetPixel(25, 25).Alpha);

        using var bitmap = new SKBitmap(8, 8);
        bitmap.Erase(SKColors.Red);
        made = SKImage.FromBitmap(bitmap);
        GameLoop.Step();

        using var full = UiTest.Draw();
        Assert.Equal(SKColors.Red, full.GetPixel(25, 25));
    }

    [Fact]
    public void A_transition_runs_in_real_time_while_the_game_stands_still()
    {
        var panel = new Panel("Pause");
        UiTest.Show(panel);
        Time.Scale = 0;
        panel.PopOut(panel.Destroy);
        UiTest.Wait(0.1);
        Assert.InRange(panel.Opacity, 0.2f, 0.95f);
        UiTest.Wait(0.2);

        Assert.False(panel.Exists());
    }

    [Fact]
    public void A_large_window_is_painted_over_several_frames_and_then_comes_as_a_whole()
    {
        UiTest.Show();
        var panel = OpenLarge();
        var parts = panel.SelfAndDescendants().OfType<Widget>().ToArray();
        using var bitmap = new SKBitmap(1280, 720);
        using var canvas = new SKCanvas(bitmap);
        int painted = 0;
        for (int frame = 0; frame < 60; frame++)
        {
            GameLoop.Step();
            UiRoot.DrawInTime(canvas);
            int before = painted;
            painted = parts.Sum(part => part.PaintCount);
            Assert.InRange(painted - before, 0, 15);
            if (painted < 40)
                Assert.True(panel.Opacity < 0.5f, "Half a window shows.");
        }
        Assert.Equal((1, true), (panel.Opacity, painted >= 40));
    }

    [Fact]
    public void What_has_changed_shows_soon_though_other_things_take_all_the_time()
    {
        var time = new FakeTimeProvider();
        Time.Clock = time;
        var clock = new Label("1:00");
        UiTest.Show(clock);
        using var bitmap = new SKBitmap(1280, 720);
        using var canvas = new SKCanvas(bitmap);
        var painter = new UiPainter();
        Assert.Equal(0, PaintsAfter(0));
        Assert.Equal(1, PaintsAfter(0.6));
        clock.Text = "0:59";
        Assert.Equal(1, PaintsAfter(0));

        int PaintsAfter(double seconds)
        {
            time.Advance(TimeSpan.FromSeconds(seconds));
            painter.Begin(canvas, 1, new(1280, 720), patience: TimeSpan.Zero);
            clock.Draw(painter, SKMatrix.Identity);
            return clock.PaintCount;
        }
    }

    [Fact]
    public void A_window_can_close_before_it_is_painted()
    {
        UiTest.Show();
        var panel = OpenLarge();
        using var bitmap = new SKBitmap(1280, 720);
        using var canvas = new SKCanvas(bitmap);
        GameLoop.Step();
        UiRoot.DrawInTime(canvas);
        panel.Close();
        UiTest.Wait(0.5);
        Assert.False(panel.Exists());
    }

    /// <summary>Opens a window of forty texts.</summary>
    private static Panel OpenLarge()
    {
        var panel = new Panel();
        for (int row = 0; row < 10; row++)
            panel.Add(new Row { new Label("a"), new Label("b"), new Label("c"), new Label("d") });
        panel.Open();
        return panel;
    }
}
