/*
 * Checks local notices, adverts and the test for web addresses without any real waiting. The
 * constructor resets the static game loop and puts a fake clock in place, and Dispose resets the
 * loop again, because the services are static and would carry their state into the next test. The
 * notice tests advance the clock, call GameLoop.Step and then look at what was told or missed; the
 * advert test hands its seconds straight to Step.
 */
using Microsoft.Extensions.Time.Testing;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Engine.Storage;

namespace Velmor.Engine.Tests.Services;

public sealed class ServicesTests : IDisposable
{
    private readonly FakeTimeProvider _clock = new(new DateTimeOffset(2030, 1, 1, 0, 0, 0, TimeSpan.Zero));

    public ServicesTests() => Restart();

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void Notices_are_told_on_time_and_survive_a_restart()
    {
        var folder = Directory.CreateTempSubdirectory("velmor-test").FullName;
        DataFolder.Open(folder);
        var told = new List<string>();
        LocalNotifications.Due += notice => told.Add(notice.Title);
        var late = LocalNotifications.Schedule("late", "", TimeSpan.FromMinutes(10));
        LocalNotifications.Schedule("soon", "", TimeSpan.FromMinutes(1));
        var never = LocalNotifications.Schedule("never", "", TimeSpan.FromMinutes(2));
        LocalNotifications.Schedule("while away", "", TimeSpan.FromMinutes(5));
        LocalNotifications.Cancel(never);
        _clock.Advance(TimeSpan.FromMinutes(3));
        GameLoop.Step();
        Assert.Equal(["soon"], told);

        // The clock runs on through the restart, so it stands at minute 3 here. "while away" falls
        // due at 5 and "late" at 10, but the listener is attached at 8. What fell due before that
        // is kept for TakeMissed; the other is told by the step at minute 13.
        Restart();
        DataFolder.Open(folder);
        _clock.Advance(TimeSpan.FromMinutes(5));
        LocalNotifications.Due += notice => told.Add(notice.Title);
        _clock.Advance(TimeSpan.FromMinutes(5));
        GameLoop.Step();
        Assert.Equal(["soon", "late"], told);
        Assert.Equal(["while away"], LocalNotifications.TakeMissed().Select(notice => notice.Title));
        Assert.Empty(LocalNotifications.TakeMissed());
        // The number after the newest one has not been handed out, hence Unknown, while "late" is
        // still known by the number it got before the restart.
        var next = LocalNotifications.Schedule("next", "", TimeSpan.FromDays(1));
        Assert.Equal(
            [NotificationStatus.Scheduled, NotificationStatus.Delivered, NotificationStatus.Unknown],
            new[] { next, late, next + 1 }.Select(LocalNotifications.Status));
        DataFolder.Close();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_planned_notice_moves_with_its_work_and_waits_for_a_listener()
    {
        var start = _clock.GetUtcNow();
        LocalNotifications.Plan("mill", "Flour", "", start.AddMinutes(10));
        // By minute 20 both times have passed, so a single "Flour" at the end proves that the
        // second plan replaced the first under the same key.
        LocalNotifications.Plan("mill", "Flour", "", start.AddMinutes(2));
        LocalNotifications.Plan("farm", "Wheat", "", start.AddMinutes(2));
        LocalNotifications.Cancel("farm");
        _clock.Advance(TimeSpan.FromMinutes(20));
        // The work is gone in the same moment; its notice is not.
        LocalNotifications.Cancel("mill");
        GameLoop.Step();
        Assert.Equal(["Flour"], LocalNotifications.TakeMissed().Select(notice => notice.Title));
    }

    [Fact]
    public void Only_an_advert_watched_to_the_end_is_rewarded()
    {
        using var adverts = new LocalAdverts(new Dictionary<string, int> { ["rubies"] = 5 }, seconds: 2);
        var events = new List<string>();
        adverts.Rewarded += reward => events.Add($"{reward.Placement} {reward.Amount}");
        adverts.Closed += _ => events.Add("closed");

        Assert.True(adverts.Show("rubies"));
        Assert.False(adverts.Show("gold"));
        GameLoop.Step(1);
        Assert.Equal(0.5f, adverts.Progress, 0.01f);
        // Aborted after 1 of 2 seconds, the advert closes without a reward, and the 5 seconds that
        // follow must not bring one.
        adverts.Abort();
        GameLoop.Step(5);
        Assert.Equal(["closed"], events);

        // Adverts run on while game time stands still: 2.1 seconds pass the 2 that are needed. The
        // further step shows that the reward comes once, and before the closing.
        Time.Scale = 0;
        adverts.Show("rubies");
        GameLoop.Step(2.1);
        GameLoop.Step(1);
        Assert.Equal(["closed", "rubies 5", "closed"], events);
    }

    [Theory]
    [InlineData("https://example.com/a?b=c", true)]
    [InlineData("http://example.com", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("/usr/bin/id", false)]
    [InlineData("example.com", false)]
    [InlineData("", false)]
    public void Only_web_pages_are_opened(string address, bool allowed) => Assert.Equal(allowed, WebBrowser.IsWebAddress(address, out _));

    /// <summary>
    /// The clock is set after the reset, so that the fake one is in force whatever the reset does
    /// to the time.
    /// </summary>
    private void Restart()
    {
        GameLoop.Reset();
        Time.Clock = _clock;
    }
}
