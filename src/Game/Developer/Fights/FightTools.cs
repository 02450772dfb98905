/*
 * Fills the developer screen's groups for fights and lessons. Most entries open a tool or flip a
 * static switch and show its new value. Report is the exception that talks to the server: it
 * announces a made-up fight and then sends its won result under the same key.
 */
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Developer;

/// <summary>What a developer may want to see of fights.</summary>
internal static class FightTools
{
    /// <summary>In seconds.</summary>
    private const int UsualFight = 60;

    public static void Offer()
    {
        DeveloperScreen.Add("Fights", "Put one together", static () => new FightEditor().Open());
        // Flipped in place, so the value shown is the one that holds from now on; the two entries
        // below work alike.
        DeveloperScreen.Add("Fights", "Tutorial mode on or off", static () =>
        {
            Vars.tutorialMode = !Vars.tutorialMode;
            Findings.Show("Tutorial mode", $"{Vars.tutorialMode}");
        });
        DeveloperScreen.Add("Fights", "Arena closed or open", static () =>
        {
            Vars.blockArena = !Vars.blockArena;
            Findings.Show("Arena closed", $"{Vars.blockArena}");
        });
        DeveloperScreen.Add("Fights", "Pickle Deep closed or open", static () =>
        {
            Vars.blockIsland = !Vars.blockIsland;
            Findings.Show("Pickle Deep closed", $"{Vars.blockIsland}");
        });
        DeveloperScreen.Add("Fights", "Units and spells by hand", FightHelpers.Switch);
        // The values arrive in the order of the fields: the fight first, then the stars. The task
        // isn't awaited here, so LogFailure takes care of its errors.
        DeveloperScreen.Add("Fights", "Report one",
            static () => DeveloperForm.Ask("Report", static values => Report(values[0], values[1]).LogFailure(), ("Fight", 9603), ("Stars", 2)));
        DeveloperScreen.Add("Fights", "Choose an opponent", static () => { SceneManager.LoadAsync(OpponentController.Scene); });
        foreach (var (title, begin) in FightLessons.All)
            DeveloperScreen.Add("Lessons in fights", title, begin);
    }

    private static async Task Report(int fight, int stars)
    {
        // A fight whose id has no type is reported as one of the arena.
        var type = FightIds.TypeOf(fight) ?? FightTypeEnum.Arena;
        string key = Guid.NewGuid().ToString("N");
        // The announcement has to come first and carry the same key as the report. Its time lies
        // 60 seconds back: at second 1000 it says 940.
        await FightDelivery.Announce(key, fight, type, GameTime.GetEpochSeconds() - UsualFight);
        var report = new InsertFightData
        {
            key = key,
            id = fight,
            amount = stars,
            result = (int)FightResult.WON,
            fightType = (int)type,
            user_id = PlayerData.PlayerID,
        };
        // Logged before the token is added. The record that is sent is a copy with the token, so
        // the log does not contain it.
        Log.Info(GameJson.Write(report));
        var answer = await PhotonMessageController.Report(GameJson.Write(report with { token = HttpClient.Token }), Calls.InsertFightResult);
        // Without an answer this shows just the colon, instead of throwing.
        Findings.Show("Report", $"{answer?.Result}: {answer?.Details}");
    }
}
