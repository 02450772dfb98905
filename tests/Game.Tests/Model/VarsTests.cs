/*
 * Checks two small things apart from each other: when the server's version text makes this client
 * too old, and how a number of seconds is written. For the first, the text goes into
 * Vars.ResponseVersionString, and wrongVersion and the warning panel have to follow from it.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Game.Tests.Model;

public sealed class VarsTests : PlayerFixture
{
    /// <summary>
    /// The version is read behind the colon and up to a semicolon. A text without the colon, with a
    /// part that is no number or without a dot says nothing, so nobody is locked out by it.
    /// </summary>
    [Theory]
    [InlineData("x:1.2.66", true)]
    [InlineData("x:1.2.66;more", true)]
    [InlineData("x:2.0", true)]
    [InlineData("x:1.2.65", false)]
    [InlineData("x:1.2.x", false)]
    [InlineData("1.2.66", false)]
    [InlineData("x:9", false)]
    public void A_client_that_is_too_old_is_told_so(string server, bool tooOld)
    {
        Vars.ResponseVersionString = server;
        Assert.Equal(tooOld, Vars.wrongVersion);
        if (!tooOld)
            return;

        // The panel may start later than the answer came.
        var panel = new Node("panel") { Active = false };
        var text = new RichLabel();
        SceneManager.Keep(new Node
        {
            Children = { panel, text },
            Components = { new DataModifiedWarning { versionPanel = panel, WarningDesc = text } },
        });
        GameLoop.Step();
        GameLoop.Step();
        Assert.True(panel.Active);
        Assert.Contains($"<color=green>{Vars.requieredVersion}</color>", text.Text);
        Assert.Equal(0, Time.Scale);
    }

    /// <summary>
    /// Hours appear only above zero and are not turned into days. Below zero each part has its own
    /// sign: -90 is -1 minute and -30 seconds, while -7200 loses its hours and leaves zeros.
    /// </summary>
    [Theory]
    [InlineData(0, "0m:0s")]
    [InlineData(3599, "59m:59s")]
    [InlineData(3661, "1h:1m:1s")]
    [InlineData(90000, "25h:0m:0s")]
    [InlineData(-90, "-1m:-30s")]
    [InlineData(-7200, "0m:0s")]
    public void Durations_are_written_short(long seconds, string text) =>
        Assert.Equal(text, GameTime.GetTimeFromSeconds(seconds));
}
