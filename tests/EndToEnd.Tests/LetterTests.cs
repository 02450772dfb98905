using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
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
        UIController.uic!.Show<HelpMenu>();
        Click(kind);
        Assert.True(GameLoop.StepUntil(static () => Modals.Top is LetterPanel));
        UiTest.Wait(0.4);
        Assert.False(UiTest.Find<Button>("Send").Enabled);
        UiTest.Find<TextInput>("Letter").Text = "The soup is cold";
        UiTest.Press(Key.Escape);
        Assert.IsAssignableFrom<LetterPanel>(Modals.Top);

        ServiceAddresses.GameServer = "";
        Click("Send");
        Assert.True(GameLoop.StepUntil(static () => UiTest.Find<Button>("Send").Enabled));
        Assert.Equal("The soup is cold", UiTest.Find<TextInput>("Letter").Text);

        ServiceAddresses.GameServer = HttpClient.Hostname;
        Click("Send");
        Assert.True(GameLoop.StepUntil(static () => UiTest.Has("Success!")));
    }
}
