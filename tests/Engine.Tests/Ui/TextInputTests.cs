using SkiaSharp;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class TextInputTests : IDisposable
{
    public TextInputTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    private static TextInput Shown(TextInput input)
    {
        input.Pin = new SKPoint(400, 300);
        UiTest.Show(input);
        UiTest.Click(input);
        return input;
    }

    // Signs: < > left and right, [ ] with Shift, { } home and end, b backspace, d delete, A C X V shortcuts, others are typed.
    [Theory]
    [InlineData("-h-i", "hi")]
    [InlineData("-a-b-c<<-x", "axbc")]
    [InlineData("-a-b-cb", "ab")]
    [InlineData("-a-b-c{d", "bc")]
    [InlineData("-a-b-c[[-x", "ax")]
    [InlineData("-a-bAC}VV", "ababab")]
    [InlineData("-a-bAX-cV", "cab")]
    [InlineData("-a-bA<-x", "xab")]
    [InlineData("-1-2-3-4-5-6-7-8-9", "123456789")]
    public void Keys_edit_the_text(string keys, string expected)
    {
        var input = Shown(new TextInput());
        for (var i = 0; i < keys.Length; i++)
        {
            switch (keys[i])
            {
                case '-':
                    UiTest.Type(keys[++i].ToString());
                    break;
                case '<' or '>':
                    UiTest.Press(keys[i] == '<' ? Key.Left : Key.Right);
                    break;
                case '[' or ']':
                    UiTest.Press(keys[i] == '[' ? Key.Left : Key.Right, KeyModifiers.Shift);
                    break;
                case '{' or '}':
                    UiTest.Press(keys[i] == '{' ? Key.Home : Key.End);
                    break;
                case 'b' or 'd':
                    UiTest.Press(keys[i] == 'b' ? Key.Backspace : Key.Delete);
                    break;
                default:
                    UiTest.Press((Key)char.ToLowerInvariant(keys[i]), KeyModifiers.Control);
                    break;
            }
        }

        Assert.Equal(expected, input.Text);
    }

    [Fact]
    public void One_backspace_removes_a_whole_sign_however_many_characters_it_has()
    {
        var input = Shown(new TextInput());
        UiTest.Type("a👨‍👩‍👧");
        UiTest.Press(Key.Backspace);

        Assert.Equal("a", input.Text);
    }

    [Fact]
    public void Length_and_allowed_characters_hold_for_typing_and_pasting()
    {
        var input = Shown(new TextInput { MaxLength = 4, Allows = char.IsAsciiDigit });
        UiTest.Type("1a2");
        UiTest.Type("34567\n");

        Assert.Equal("1234", input.Text);
    }

    [Fact]
    public void Composed_text_counts_only_when_it_is_finished()
    {
        var input = Shown(new TextInput());
        UiRoot.Handle(new InputEvent(InputKind.Compose, Text: "ni hao", Caret: 6));
        UiTest.Press(Key.Backspace);
        UiTest.Draw().Dispose();
        Assert.Equal("", input.Text);
        UiTest.Type("你好");

        Assert.Equal("你好", input.Text);
    }

    [Fact]
    public void Typed_letters_reach_no_shortcut_of_the_game_and_enter_submits()
    {
        var submitted = "";
        Shown(new TextInput { Submitted = text => submitted += text });
        UiTest.Type("m");

        Assert.True(UiTest.Press(Key.M));
        Assert.True(UiTest.Press(Key.Enter));
        Assert.True(UiRoot.Handle(new InputEvent(InputKind.KeyDown, Key: Key.Enter, Repeat: true)));
        Assert.Equal("m", submitted);
        UiTest.ClickAt(new SKPoint(900, 600));
        Assert.False(UiTest.Press(Key.M));
    }
}
