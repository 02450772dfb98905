using Velmor.Engine.Services;
using Velmor.Engine.Tests.Ui;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class WorkNoticeTests : IslandGame
{
    private const int Farm = 5006;

    private readonly List<string> _told = [];

    [Fact]
    public void An_order_is_told_once_at_its_end_and_later_when_nobody_was_there()
    {
        Localization.ReadXml();
        UIController.TellsFinishedWork = true;
        LocalNotifications.Due += Note;
        Order(3);
        Pass(At(Farm).TimeStamps[1] - GameTime.GetEpochSeconds());
        Assert.Empty(_told);
        Pass(60);
        Assert.Equal(["Wheat"], _told);
        Do(At(Farm).Collect());

        // Finished at once: there is nothing left to tell.
        Order(1);
        Do(At(Farm).FinishWork());
        UiTest.Wait(1.2);
        Pass(2);
        Do(At(Farm).Collect());
        Pass(600);
        Assert.Single(_told);

        LocalNotifications.Due -= Note;
        Order(2);
        Pass(600);
        Assert.Equal(["Wheat"], LocalNotifications.TakeMissed().Select(notice => notice.Title));
    }

    private void Note(LocalNotification notice) => _told.Add(notice.Title);

    private void Order(int pieces)
    {
        Assert.True(Do(At(Farm).ProductionFromResourcesClick(pieces, At(Farm).Recepies.First(), rubies: false)));
        // The plan follows within a second.
        UiTest.Wait(1.2);
    }
}
