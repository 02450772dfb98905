using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class LetterTests : IslandByHand
{
    [Theory]
    [InlineData("Report")]
    [InlineData("Write")]
    public void A_letter_stays_until_somebody_takes_it(string kind)
    {
        Write(kind);
        Assert.False(UiTest.Find<Button>("Send").Enabled);
        UiTest.Find<TextInput>("Letter").Text = "The soup is cold";

        // A window that is closed by mistake costs no words.
        UiTest.Press(Key.Escape);
        Assert.Null(Modals.Top);
        Write(kind == "Report" ? "Write" : "Report");
        Assert.Equal("", UiTest.Find<TextInput>("Letter").Text);
        UiTest.Press(Key.Escape);
        PlayerData.PlayerID++;
        Write(kind);
        Assert.Equal("", UiTest.Find<TextInput>("Letter").Text);
        UiTest.Press(Key.Escape);
        PlayerData.PlayerID--;
        Write(kind);
        UiTest.Type(", again");
        Assert.Equal("The soup is cold, again", UiTest.Find<TextInput>("Letter").Text);

        ServiceAddresses.GameServer = "";
        Click("Send");
        Assert.True(GameLoop.StepUntil(static () => UiTest.Find<Button>("Send").Enabled));
        Assert.Equal("The soup is cold, again", UiTest.Find<TextInput>("Letter").Text);

        ServiceAddresses.GameServer = HttpClient.Hostname;
        Click("Send");
        Assert.True(GameLoop.StepUntil(static () => UiTest.Has("Success!")));
        Leave();
        Write(kind);
        Assert.Equal("", UiTest.Find<TextInput>("Letter").Text);
    }

    [Fact]
    public void Whoever_begins_with_his_address_finds_it_again()
    {
        Write("Write");
        UiTest.Find<TextInput>("Address").Text = "cook@example.com";
        UiTest.Press(Key.Escape);
        Write("Write");
        Assert.Equal("cook@example.com", UiTest.Find<TextInput>("Address").Text);
    }

    private void Write(string kind)
    {
        UIController.uic!.Show<HelpMenu>();
        Click(kind);
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is LetterPanel));
        UiTest.Wait(0.4);
    }
}
