using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class LayoutTests : IDisposable
{
    public LayoutTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    private static Spacer Part(float width, float height, string name = "") => new(0) { Name = name, Width = width, Height = height };

    [Theory]
    [InlineData(1280, 720, 1280, 720)]
    [InlineData(1024, 768, 1180, 885)]
    [InlineData(2560, 1080, 1706.7f, 720)]
    [InlineData(640, 1200, 1180, 2212.5f)]
    public void The_screen_always_has_room_for_1180_by_720_units(int width, int height, float unitsWide, float unitsHigh)
    {
        UiRoot.Resize(width, height);

        Assert.Equal(unitsWide, UiRoot.ScreenSize.Width, 0.1f);
        Assert.Equal(unitsHigh, UiRoot.ScreenSize.Height, 0.1f);
    }

    [Fact]
    public void What_is_left_in_a_row_goes_to_those_that_grow()
    {
        var row = new Row { Gap = 10, Width = 400, Height = 50, Children = { Part(60, 20), new Spacer { Grow = 1 }, new Spacer { Grow = 3 }, Part(60, 20) } };
        UiTest.Show(row);

        var bounds = row.Children.Cast<Widget>().Select(w => (w.Bounds.Left, w.Bounds.Width)).ToArray();

        Assert.Equal([(0, 60), (70, 62.5f), (142.5f, 187.5f), (340, 60)], bounds);
        Assert.Equal(15, ((Widget)row.Children[0]).Bounds.Top);
    }

    [Fact]
    public void A_list_that_was_just_written_anew_scrolls_to_where_things_will_be()
    {
        var cards = new Column { Gap = 0 };
        var list = new ScrollView { Width = 300, Height = 200, Children = { cards } };
        UiTest.Show(list);
        for (int writing = 0; writing < 2; writing++)
        {
            cards.DestroyChildren();
            for (int i = 0; i < 20; i++)
                cards.Add(Part(100, 50));
        }
        list.BringIntoView((Widget)cards.Children[^20]);
        UiTest.Wait(1);

        Assert.Equal(0, list.ScrollOffset);
    }

    [Fact]
    public void A_list_scrolls_to_its_last_pixel_but_not_by_the_traces_that_sums_of_fractions_leave()
    {
        for (int rows = 1; rows < 7; rows++)
        {
            var texts = new Column { Gap = 7 };
            for (int i = 0; i < rows; i++)
                texts.Add(new Label("Sold", Theme.Body with { Size = 15.5f }));
            var list = new ScrollView { Children = { texts } };
            UiTest.Show(new Panel("As high as its list") { Width = 520, Children = { list, new Button("Collect") } });
            Assert.Equal(0, list.LongestOffset);
        }

        var longer = new ScrollView { Width = 300, Height = 200, Padding = 0, Children = { Part(100, 201) } };
        UiTest.Show(longer);
        longer.ScrollTo(float.MaxValue);
        Assert.Equal(1, longer.ScrollOffset);
    }

    [Fact]
    public void A_hidden_child_leaves_no_gap_even_when_it_is_hidden_within_a_hidden_parent()
    {
        var (first, last) = (Part(50, 20), Part(50, 20));
        var row = new Row { Gap = 10, Children = { first, last } };
        UiTest.Show(row);
        row.Active = false;
        first.Active = false;
        row.Active = true;
        UiRoot.LayOut();

        Assert.Equal(0, last.Bounds.Left);
    }

    [Fact]
    public void Text_that_wraps_pushes_down_what_follows_it()
    {
        var text = new Label("The first ship of the day comes in with salt, cloth and news from the spice coast.") { Wraps = true };
        var below = Part(10, 10);
        UiTest.Show(new Column { Width = 150, AlignX = Align.Start, Gap = 0, Children = { text, below } });
        var narrow = below.Bounds.Top;
        ((Widget)text.Parent!).Width = 600;
        UiRoot.LayOut();

        Assert.True(narrow > 3 * below.Bounds.Top, $"{narrow} and {below.Bounds.Top}");
    }

    [Fact]
    public void A_mirrored_screen_is_the_mirror_image_except_for_parts_whose_sides_mean_something()
    {
        var corner = Part(40, 40);
        corner.AlignX = Align.Start;
        corner.Margin = (30, 0, 0, 0);
        var (left, right) = (Part(100, 10), Part(100, 10));
        var gates = new Row { KeepsDirection = true, Children = { left, right } };
        var pinned = new NameTag("Mill") { Pin = new SKPoint(200, 100) };
        UiTest.Show(corner, gates, pinned);
        Assert.Equal(30, corner.Bounds.Left);

        UiDirection.IsRightToLeft = true;
        UiRoot.LayOut();

        Assert.Equal(1280 - 30, corner.Bounds.Right);
        Assert.True(left.Bounds.Left < right.Bounds.Left);
        Assert.Equal(200, pinned.Bounds.MidX, 0.01f);
    }

    [Fact]
    public void A_dock_gives_the_rest_to_what_has_no_side()
    {
        var middle = new Spacer();
        UiTest.Show(new Dock
        {
            Gap = 0,
            Children =
            {
                new Spacer(0) { Side = Side.Top, Height = 80 },
                new Spacer(0) { Side = Side.End, Width = 200 },
                middle,
            },
        });

        Assert.Equal(new SKRect(0, 80, 1080, 720), middle.Bounds);
    }

    [Fact]
    public void A_grid_without_columns_takes_as_many_as_fit()
    {
        var grid = new Grid { Gap = 10, Width = 230, AlignY = Align.Start };
        for (var i = 0; i < 7; i++)
            grid.Add(Part(70, 30));
        UiTest.Show(grid);

        Assert.Equal(new SKPoint(0, 80), ((Widget)grid.Children[6]).Bounds.Location);
        Assert.Equal(110, grid.Size.Height);
    }
}
