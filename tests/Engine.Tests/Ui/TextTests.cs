using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class TextTests : IDisposable
{
    public TextTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("a <color=red>b</color> c", "a |b| c")]
    [InlineData("<size=20><b>a</b>b</size>c", "a|b|c")]
    [InlineData("3 < 4 and <unknown>5</unknown>", "3 < 4 and <unknown>5</unknown>")]
    [InlineData("a</b> <color=nonsense>b", "a</b> <color=nonsense>b")]
    [InlineData("<b>never closed", "never closed")]
    [InlineData("", "")]
    public void Marks_split_a_text_and_what_is_no_mark_stays(string text, string spans)
        => Assert.Equal(spans, string.Join("|", RichLabel.Parse(text, Theme.Body).Select(s => s.Text)));

    [Fact]
    public void Marks_nest_and_end_where_they_are_closed()
    {
        var looks = RichLabel.Parse("a<color=#FF0000>b<size=20>c</size></color>d", Theme.Body).Select(s => (s.Look.Color, s.Look.Size)).ToArray();
        var red = Theme.Rgb(0xFF0000);

        Assert.Equal([(Theme.Body.Color, 14), (red, 14), (red, 20), (Theme.Body.Color, 14)], looks);
    }

    [Fact]
    public void Right_to_left_text_keeps_its_digits_and_foreign_words_in_their_own_order()
    {
        UiDirection.IsRightToLeft = true;
        const string text = "یافت 12 ABC";
        var layout = new TextLayout(text, Theme.Body, 300);
        float X(string letter)
        {
            var index = text.IndexOf(letter, StringComparison.Ordinal);
            return layout.Marked(index, index + 1).Single().MidX;
        }

        Assert.True(X("ی") > X("ت"), "letters run to the left");
        Assert.True(X("1") < X("2") && X("A") < X("B") && X("B") < X("C"), "digits and Latin letters run to the right");
        Assert.True(X("C") < X("1"), "the last word stands leftmost");
    }

    [Fact]
    public void A_number_in_groups_stays_in_order_in_a_mirrored_text()
    {
        UiDirection.IsRightToLeft = true;
        var layout = new TextLayout("4 500", Theme.Body);

        Assert.True(layout.Marked(0, 1).Single().MidX < layout.Marked(2, 3).Single().MidX);
    }

    [Fact]
    public void A_word_longer_than_its_line_shrinks_instead_of_breaking()
    {
        var label = new Label("Najneverovatnija poslastica", Theme.Body) { Wraps = true, Width = 92, AlignX = Align.Start, AlignY = Align.Start };
        UiTest.Show(label);
        UiTest.Draw(400, 300).Dispose();

        var looseHeight = new TextLayout("A", Theme.Body).Size.Height;
        Assert.InRange(label.Size.Height, looseHeight, looseHeight * 2);
    }

    [Fact]
    public void Joined_letters_differ_from_single_ones()
    {
        // Four letters that join take less room than the same four apart.
        var joined = new TextLayout("سلام", Theme.Body).Size.Width;
        var apart = "سلام".Sum(c => new TextLayout(c.ToString(), Theme.Body).Size.Width);

        Assert.InRange(joined, 10, apart * 0.9f);
    }

    [Fact]
    public void A_line_without_room_shrinks_and_is_then_cut_with_dots()
    {
        var layout = new TextLayout("A line that is far too long", Theme.Body, 60, maxLines: 1);

        Assert.True(layout.IsCut);
        Assert.True(layout.Size.Width <= 60);
        Assert.Equal(1, layout.LineCount);
        Assert.False(new TextLayout("Short", Theme.Body, 60, maxLines: 1).IsCut);
    }

    [Theory]
    [InlineData("Redmond", 1)]
    [InlineData("Super Clementine III", 2)]
    public void A_line_breaks_only_where_it_would_be_much_smaller(string name, int lines)
    {
        var label = new Label(name, Theme.Body) { MaxLines = 2, Width = 74, AlignX = Align.Start, AlignY = Align.Start };
        UiTest.Show(label);

        Assert.False(label.IsCut);
        Assert.InRange(label.Size.Height, new TextLayout("A", Theme.Body).Size.Height * (lines - 0.6f), new TextLayout("A", Theme.Body).Size.Height * lines);
    }
}
