using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class UiSoundTests : IDisposable
{
    private readonly List<string> _heard = [];

    public UiSoundTests()
    {
        GameLoop.Reset();
        UiRoot.Sound = _heard.Add;
    }

    public void Dispose()
    {
        UiRoot.Sound = null;
        GameLoop.Reset();
    }

    [Fact]
    public void What_a_button_starts_is_heard_only_when_it_can_start()
    {
        var build = new Button("Build") { Sound = "BuildAudio" };
        build.Click();
        build.Grey = true;
        // What explains itself takes no second press meanwhile, and is as grey afterwards.
        build.Enabled = false;
        build.Enabled = true;
        build.Click();
        build.Sound = null;
        build.Click();
        Assert.Equal(["BuildAudio", "defaultclick"], _heard);
    }

    [Fact]
    public void A_window_is_heard_when_the_player_closes_it_not_when_the_game_does()
    {
        UiTest.Show();
        var panels = Enumerable.Range(0, 3).Select(_ => new Panel("Panel")).ToArray();
        foreach (var panel in panels)
            panel.Open();
        UiTest.Wait(0.5);
        panels[2].Close();
        UiTest.Wait(0.5);
        Assert.Empty(_heard);
        UiTest.Press(Key.Escape);
        UiTest.Wait(0.5);
        UiTest.Click("Close");
        Assert.Equal(["ClosePanelAudio", "ClosePanelAudio"], _heard);
        Assert.Equal(0, Modals.Count);
    }
}
