using System.Text.Json;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Social;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>
/// Leads back into a fight against somebody during which the program was closed, as long as the player's place in it is
/// kept. Whoever comes later is told how it ended.
/// </summary>
public static class UnfinishedDuel
{
    private const string Key = "cJson";
    private const double Patience = 10;

    /// <summary>The room of a fight that is over.</summary>
    private static string? s_missed;
    private static bool s_isPostponed;

    static UnfinishedDuel() => GameLoop.OnReset(() => (s_missed, s_isPostponed) = (null, false));

    public static void Remember(ControllJSON match, FightLaunch launch) =>
        StoredSettings.Set(Key, GameJson.Write(new Memory(
            HttpClient.Hostname, PlayerData.PlayerID, match, launch.Cards, launch.Spell, PlayerData.AvatarId, FriendlyFights.Last)));

    public static void Forget() => StoredSettings.Delete(Key);

    /// <summary>It ended before it had begun: on the island the player hears why he is there again.</summary>
    public static void CallOff(ControllJSON match)
    {
        Forget();
        s_missed = match.room;
    }

    /// <summary>How it ended will come with the mail.</summary>
    public static void Postpone()
    {
        Forget();
        s_isPostponed = true;
    }

    /// <summary>Names the scene of the fight; null when there is none to return to.</summary>
    public static async Task<string?> FindWay()
    {
        if (Read() is not { } memory || (memory.Server, memory.Player) != (HttpClient.Hostname, PlayerData.PlayerID))
            return null;
        var line = ConnectionLogic.Enter(memory.Match, hasSubstitute: false);
        for (double began = Time.RealNow; line is { Opponent: null, IsCalledOff: false } && Time.RealNow - began < Patience;)
            await Time.RealDelay(0.1);
        if (line is { Opponent: not null, IsCalledOff: false })
        {
            var launch = FightLaunch.Begin(FightTypeEnum.Arena, 0);
            (launch.Cards, launch.Spell) = (memory.Cards, memory.Spell);
            FriendlyFights.Last = memory.Friend;
            // The island, where it is read, comes after the fight.
            PlayerData.AvatarId = memory.Avatar;
            return FightScene.Name;
        }
        ConnectionLogic.Leave();
        // Where there was no answer, the fight may still go on: the next way home leads by here again.
        if (line.IsCalledOff)
            CallOff(memory.Match);
        return null;
    }

    /// <summary>Tells on the island what became of a fight that the player has missed.</summary>
    public static void TellOn(UIController hub)
    {
        if (s_missed is { } room)
            hub.InvokeLater("Missed fight", () => Tell(room).LogFailure(), 1.5);
        if (s_isPostponed)
            hub.InvokeLater("Late end", static () => Notices.Show(Vars.read_lok("mail_duel_late"), "Swords", seconds: 7), 1.5);
        (s_missed, s_isPostponed) = (null, false);
    }

    private static Memory? Read()
    {
        string text = StoredSettings.GetText(Key);
        try
        {
            return text.Length == 0 ? null : GameJson.Read<Memory>(text);
        }
        catch (JsonException error)
        {
            Log.Error(error, Key);
            Forget();
            return null;
        }
    }

    private static async Task Tell(string room)
    {
        await MailStore.Fetch();
        var letter = MailStore.All.Values.FirstOrDefault(letter => letter.data.GetValueOrDefault(nameof(InvitesData.room)) == room);
        var text = letter is null ? null : new MailText(letter);
        Notices.Show(text is null ? Vars.read_lok("mail_duel_void") : $"{text.Title}. {text.Body}", "Swords", seconds: 7);
    }

    private sealed record Memory(string Server, int Player, ControllJSON Match, List<int> Cards, int Spell, int Avatar, InvitesData? Friend);
}
