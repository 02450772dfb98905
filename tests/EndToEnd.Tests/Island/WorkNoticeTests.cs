using Velmor.Engine;
using Velmor.Engine.Services;
using Velmor.Engine.Tests.Ui;
using Velmor.Model;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

public sealed class WorkNoticeTests : IslandGame
{
    private const int Farm = 5006;

    private readonly List<string> _told = [];

    [Fact]
    public void Each_piece_is_told_when_it_is_ready_and_later_when_nobody_was_there()
    {
        Localization.ReadXml();
        UIController.TellsFinishedWork = true;
        LocalNotifications.Due += Note;
        Order(3);
        Pass(At(Farm).TimeStamps[1] - GameTime.GetEpochSeconds());
        Assert.Equal(["Wheat", "Wheat"], _told);
        Pass(60);
        Assert.Equal(3, _told.Count);
        Do(At(Farm).Collect());

        // Called once means: for all that is running now.
        StoredSettings.Set(Vars.prefProduceNotif, 1);
        Order(2);
        Pass(At(Farm).TimeStamps[0] - GameTime.GetEpochSeconds());
        Assert.Equal((0, 4), (StoredSettings.GetInt(Vars.prefProduceNotif), _told.Count));
        UiTest.Wait(1.2);
        Pass(60);
        Assert.Equal(5, _told.Count);
        // The island looks at its work once a second; nobody collects and orders anew before that.
        UiTest.Wait(1.2);
        Do(At(Farm).Collect());
        Order(1);
        Pass(60);
        Assert.Equal(5, _told.Count);
        Do(At(Farm).Collect());
        UIController.TellsFinishedWork = true;

        // Finished at once: there is nothing left to tell.
        Order(1);
        Do(At(Farm).FinishWork());
        UiTest.Wait(1.2);
        Pass(2);
        Do(At(Farm).Collect());
        Pass(600);
        Assert.Equal(5, _told.Count);

        LocalNotifications.Due -= Note;
        Order(2);
        Pass(600);
        Assert.Equal(["Wheat", "Wheat"], LocalNotifications.TakeMissed().Select(notice => notice.Title));
    }

    private void Note(LocalNotification notice) => _told.Add(notice.Title);

    private void Order(int pieces)
    {
        Assert.True(Do(At(Farm).ProductionFromResourcesClick(pieces, At(Farm).Recepies.First(), rubies: false)));
        // The plan follows within a second.
        UiTest.Wait(1.2);
    }
}
