using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight.Defence;
using Velmor.Island;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Reports;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>The ways from the island into fights.</summary>
public static class FightEntries
{
    /// <summary>Fights in lanes, by rules of their own; null while nobody offers that.</summary>
    public static Action<int>? InLanes { get; set; }

    /// <summary>The arena's way into them.</summary>
    public static Action? LaneDoor { get; set; }

    /// <summary>Whether players can meet there: it takes a port of its own.</summary>
    public static Func<Task<bool>>? TestLanes { get; set; }

    /// <summary>Tells the server of such a fight with another player, if it has not heard of it yet.</summary>
    public static Func<Task>? TellMatch { get; set; }

    private const int SmallHall = 2;

    /// <summary>The sign-in's text about fights.</summary>
    private const int ReasonToLink = 2;

    /// <summary>Adds them to the island's scene, which has its scenery and controls already.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        // It brings home what earlier fights have earned.
        _ = Ph_SinglePlayerMainController.Instance;
        var signs = new Overlay();
        scene.Add(new UiRoot(IslandSigns.LayerOrder - 1) { Name = "Areas", Children = { signs } });
        AreaSign[] areas = [.. scene.Root.GetAllInChildren<AreaClouds>().ToArray()
            .Select(clouds => clouds.Node.Add(new AreaSign(clouds.Node.Add(new UnlockIsland(clouds)), signs)))];
        scene.Add(new Node("Next goal") { Components = { new GoalArrow(areas, signs) } });
        island.Entries.Add(UnlockIsland.Tag, place => place.Get<UnlockIsland>()!.UnlockIslandClick());
        PirateEntries.AddTo(scene, hub, island);
        DefenceEntries.AddTo(scene, hub, island);
        QuestControllerNew.IsResultUnderWay = static () => FightDelivery.IsUnderWay;
        UnfinishedDuel.TellOn(hub);
        (hub.OpenArena, hub.OpenFriendlyFight) = (() => ClickedOnArena(hub), FriendlyFights.Prepare);
        hub.SettleInvitation = word => (Homecoming.IsLeadingOn
            || (hub.WindowOf<GarrisonPanel>() is not null && FightLaunch.Current.Type == FightTypeEnum.FriendlyFight)) && FriendlyFights.Settle(word);
        hub.Screen.Buttons.Offer(10, "Swords", Vars.read_lok("fight_battle"), ButtonKind.Fight,
            () => ClickedOnArena(hub), isMain: true, isOpen: static () => IsArenaOpen);
    }

    /// <summary>They come first: until then the player has lessons, not opponents.</summary>
    private static bool HasBeatenPirates => PlayerData.GetValueForID(TokenIds.TokenPirateFought) > 0;

    /// <summary>Quick battles and duels are for whoever has linked an account. Generals and Commander's battles take guests as well.</summary>
    internal static bool IsGuest => PlayerData.GetSignedIn() < 1;

    private static bool IsArenaOpen => HasBeatenPirates && IsHallReady;

    private static bool IsHallReady =>
        BuildingsController.spawnedBuildings.Any(static building => building is { Id: BuildingIds.Headquarters, FinishedLevels: >= 2 });

    public static void ClickedOnArena(UIController hub)
    {
        if (!IsHallReady)
        {
            hub.MissingLockOn(3);
            return;
        }
        if (!HasBeatenPirates)
        {
            RefusalPanel.Tell(Vars.read_lok($"task_{QuestIds.Pirates}_text_finish"));
            return;
        }
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Arena Island");
        hub.Show<ArenaPanel>();
    }

    /// <summary>Against another player, or the computer. Guests link their account first, which leads back here.</summary>
    public static void ButtonEnterGarrisonArena(UIController hub, ArenaType kind)
    {
        if (Vars.blockArena)
        {
            Refusal.Raise(Refusal.Closed);
            return;
        }
        if (IsGuest)
        {
            hub.ShowLoginInGame(ReasonToLink);
            LoginInGame.askedForPvpLogin = true;
            BuyPvParenaToken();
            return;
        }
        FightOver.CurrentArenaType = kind;
        if (kind == ArenaType.Standard)
        {
            BuyPvParenaToken();
            if (MedalWarning.IsDue)
            {
                hub.Show<MedalWarning>();
                return;
            }
        }
        else
        {
            UnifiedAnalyticsHelper.TrySendEvent("Click On The Bots Fight Button");
        }
        FriendlyFights.Last = null;
        FightLaunch.Begin(FightTypeEnum.Arena, 0);
        GarrisonPanel.Prepare();
    }

    /// <summary>Against the next general.</summary>
    public static void ButtonEnterGarrisonAgaintNPC(UIController hub)
    {
        int general = FightOver.GetFightAgainstGeneralId();
        if (general > FightIds.SecondGeneral && PlayerData.GetValueForID(BuildingIds.Headquarters) <= SmallHall)
        {
            hub.MissingLockOn(27);
            return;
        }
        FightOver.CurrentArenaType = ArenaType.NPCFight;
        FightLaunch.Begin(FightTypeEnum.Arena, general);
        GarrisonPanel.Prepare();
    }

    /// <summary>A fight with a definition of its own.</summary>
    public static void PredefinedFight(int fight)
    {
        FightLaunch.Begin(FightIds.TypeOf(fight) ?? FightTypeEnum.Arena, fight);
        if (fight == FightIds.FirstGuidedFight)
            ReportBug.SendTutorialManual("e1");
        // In lessons the general deals the cards: there is nothing to choose.
        if (Vars.tutorialMode && fight is FightIds.FirstGuidedFight or FightIds.Pirates)
            PhSelectFight.BeginFight();
        else
            GarrisonPanel.Prepare();
    }

    /// <summary>Tells quests that the player has found the arena.</summary>
    private static void BuyPvParenaToken()
    {
        QuestVisits.Remember(TokenIds.TokenFriendlyFight);
    }
}
