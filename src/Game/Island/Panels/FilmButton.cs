using Velmor.Analytics;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Daily;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>Gives an hourglass for a short film, and turns it at once, also on an island that was loaded anew meanwhile.</summary>
internal sealed class FilmButton : Button
{
    private const string Placement = "speedup";
    private const string DayKey = "filmsDay", WatchedKey = "filmsWatched";
    private const int Day = 86400;

    private readonly Building _building;

    public FilmButton(Building building) : base("")
    {
        _building = building;
        Name = "Film";
        Icon = "play";
        (MinHeight, FontSize) = (60, 17);
        Clicked = () => Watch().LogFailure();
    }

    private static int Today => GameTime.GetEpochSeconds() / Day;

    public void Refresh(RunningWork work)
    {
        int wait = StoredSettings.GetInt(Vars.prefShowSpeedAd) > 0
            ? Math.Min(Day, StoredSettings.GetInt(Vars.prefSpeedAdTimer) - GameTime.GetEpochSeconds())
            : 0;
        Text = wait > 0 ? Countdown.Long(wait) : string.Format(Vars.read_lok("btnFilm"), SpeedUps.MinutesOf(SpeedUps.ForFilm(work.SecondsLeft)));
        Enabled = wait <= 0 && GameAdverts.Service.IsAvailable;
    }

    private async Task Watch()
    {
        if (_building.Work is not { } work)
            return;
        // As the button says: the film takes time, too.
        int item = SpeedUps.ForFilm(work.SecondsLeft);
        if (!await GameAdverts.Watch(Placement))
            return;
        string? answer = await HttpClient.InsertReward(item, 1);
        if (!answer.IsJudged())
        {
            Refusal.Raise(Refusal.Server);
            return;
        }
        if (answer.IsRefusal())
        {
            // The server also knows of films that were watched elsewhere.
            RestUntilTomorrow();
            Refusal.Raise(new("txtFilmsOver"));
            return;
        }
        if (CountFilm() >= FilmRules.MostADay)
            RestUntilTomorrow();
        // Where there is nothing to hurry any more, the hourglass is the player's all the same.
        if (_building.Present is not { Work: not null } building || !await building.SpeedUp(item))
            await PlayerData.SyncEntitesWithServerData("film");
        AppsFlyerCustomEvents.instance.VideoWatchedEvent(Placement);
    }

    /// <summary>Which film of the day this was: nobody shall sit through one that brings nothing.</summary>
    private static int CountFilm()
    {
        int watched = StoredSettings.GetInt(DayKey) == Today ? StoredSettings.GetInt(WatchedKey) + 1 : 1;
        StoredSettings.Set(DayKey, Today);
        StoredSettings.Set(WatchedKey, watched);
        return watched;
    }

    private static void RestUntilTomorrow()
    {
        StoredSettings.Set(Vars.prefShowSpeedAd, 1);
        StoredSettings.Set(Vars.prefSpeedAdTimer, (Today + 1) * Day);
    }
}
