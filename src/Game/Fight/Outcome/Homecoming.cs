using System.Collections;
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>What the player sees on the island after a fight: the points that it brought and, if wanted, the next fight.</summary>
internal static class Homecoming
{
    /// <summary>The picture of power points.</summary>
    public const string Medal = nameof(Symbol.Medal);

    private static int? s_pointsBefore;

    /// <summary>The island on which the next round with a friend is still to be opened, after the rewards.</summary>
    private static UIController? s_leadingOn;

    static Homecoming() => GameLoop.OnReset(() => (PlaysOn, Next, Cellar, s_pointsBefore, s_leadingOn) = (false, null, 0, null, null));

    /// <summary>The player left the last fight for another one.</summary>
    public static bool PlaysOn { get; set; }

    /// <summary>The player has chosen one more round with his friend, but has not come to it yet.</summary>
    public static bool IsLeadingOn => (PlaysOn && LeadsToFriend) || (s_leadingOn is not null && s_leadingOn == UIController.uic);

    /// <summary>A friend is remembered until the next fight in the arena; the player may have fought elsewhere since.</summary>
    private static bool LeadsToFriend => Next is null && Ph_SinglePlayerMainController.MatchData is null && FriendlyFights.Last is not null;

    /// <summary>Where the next fight is found if not through the garrison, as the last one wants it.</summary>
    public static Action? Next { get; set; }

    /// <summary>The fight below the island from which the player comes up; 0 for none.</summary>
    public static int Cellar { get; set; }

    /// <summary>Whether this decided fight leads on to another of its kind, which can be fought now.</summary>
    public static bool LeadsOn(IFight fight)
    {
        if (Next is not null)
            return true;
        bool isWon = fight.Ending?.Result == FightResult.WON;
        // The next general may be challenged in the arena long before anybody beats him. Nobody is called to that.
        if (fight.Type != FightTypeEnum.UnlockIsland)
            return fight.Type == FightTypeEnum.Arena && !(isWon && FightIds.IsGeneral(fight.FightId) && !IsOpenAfter(fight.FightId, fight.FightId + 1));
        int key = Vars.MetaFightD.GetValueOrDefault(fight.FightId)?.fight_requirements.island_key ?? 0;
        return !isWon || Vars.MetaFightD.Values.Any(next => next.fight_requirements.island_key == key && next.id != fight.FightId
            && PlayerData.GetValueForID(next.id) < 1 && IsOpenAfter(fight.FightId, next.id));
    }

    /// <summary>The record may not know yet of the fight that has just been won.</summary>
    private static bool IsOpenAfter(int won, int next) => UnlockIsland.DoIhaveRequrement(next).TrueForAll(need => need.ID == won);

    /// <summary>Invites to the fight that follows this decided one. After a beaten general comes another, who is named.</summary>
    public static string CallOfNext(IFight fight) =>
        Next is null && FightIds.IsGeneral(fight.FightId) && fight is { FightId: < FightIds.LastGeneral, Ending.Result: FightResult.WON }
            ? string.Format(Vars.read_lok("fight_next_general"), Vars.read_lok($"general_{fight.FightId - FightIds.FirstGeneral + 2}"))
            : Vars.read_lok("fight_again");

    private static int Points => PlayerData.GetValueForID(CounterIds.CounterPowerPoints);

    /// <summary>The server may have counted the fight before the island stands again.</summary>
    public static void RememberPoints() => s_pointsBefore ??= Points;

    public static void ShowPoints()
    {
        int gained = Points - (s_pointsBefore ?? Points);
        if (gained <= 0 || UIController.uic is not { } hub || !hub.Exists())
            return;
        s_pointsBefore = null;
        // First the player sees the island again.
        hub.InvokeLater("Show points", () => Fly(hub.Screen.Header.Medal, gained), 1.2);
    }

    private static void Fly(Widget sign, int gained)
    {
        var screen = UiRoot.ScreenSize;
        var middle = new SKPoint(screen.Width / 2, screen.Height * 0.45f);
        Notices.Rise($"+{gained.Grouped()}", Medal, middle);
        Notices.Fly(Medal, middle, new(sign.ScreenBounds.MidX, sign.ScreenBounds.MidY), arrived: () => sign.Bounce(0.5f));
    }

    public static void Continue()
    {
        if (LoginInGame.TakeWayToArena())
            StoredSettings.Set(Vars.prefOpenPreArena, 1);
        if (PlaysOn && UIController.uic is { } hub)
        {
            s_leadingOn = LeadsToFriend ? hub : null;
            hub.Run(OpenNext(hub, Ph_SinglePlayerMainController.MatchData, Next));
        }
        else if (Cellar is > 0 and var fight && UIController.uic is { } island)
            island.Run(ReturnTo(island, () => UndergroundEntries.Return(island, fight)));
        else if (StoredSettings.GetInt(Vars.prefOpenPreArena) > 0)
            UIController.uic?.Run(ReturnTo(UIController.uic, () => FightEntries.ClickedOnArena(UIController.uic), isPromised: true));
        StoredSettings.Set(Vars.prefOpenPreArena, 0);
        (PlaysOn, Next, Cellar) = (false, null, 0);
    }

    /// <summary>Who fights in the arena or below mostly wants to again, unless the story has something to say first.</summary>
    /// <param name="isPromised">The button out of the fight has named the place: only rewards come before it.</param>
    private static IEnumerator ReturnTo(UIController hub, Action open, bool isPromised = false)
    {
        const double LookAround = 1.5;
        do
        {
            yield return new WaitForUIPanelDisappear();
            yield return Wait.RealSeconds(isPromised ? 0.3 : LookAround);
            if (isPromised)
                continue;
            // The player has found something else to do, if only to empty the piggy bank.
            if (Modals.Top is Panel || Guide.Current is { IsGuiding: true } || UiRoot.SecondsSincePress < LookAround)
                yield break;
        }
        while (hub.panelIsOnScreen);
        open();
    }

    /// <param name="last">Null after a fight between players, which the server has counted itself.</param>
    private static IEnumerator OpenNext(UIController hub, FightOutcome? last, Action? next)
    {
        // Rewards come first.
        yield return Wait.RealSeconds(0.5);
        yield return new WaitForUIPanelDisappear();
        s_leadingOn = null;
        if (next is not null)
            next();
        else if (last?.Type == FightTypeEnum.UnlockIsland)
            UnlockIsland.AreaOf(last.Fight)?.FightOn();
        else if (last is not null && FightIds.IsGeneral(last.Fight))
            FightEntries.ButtonEnterGarrisonAgaintNPC(hub);
        else if (last is null && FriendlyFights.Last is { } friend)
            FriendlyFights.PlayOn(friend);
        else
            FightEntries.ButtonEnterGarrisonArena(
                hub, last is null || FightOver.CurrentArenaType == ArenaType.Standard ? ArenaType.Standard : ArenaType.EasyBots);
    }
}
