using System.Collections;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Picking;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Tutorials;

/// <summary>What the helper explains, and when.</summary>
public sealed partial class MiniNPCcharacter
{
    private const int Lucy = 0, General = 1, Samuel = 2;
    private const float RemarkSeconds = 6;

    /// <summary>Longer than clouds take to go.</summary>
    private const double CloudSeconds = 30;

    private const string ThirdShown = "sc3_shown", TraderShown = "sts_shown", FarewellShown = "farewell_shown";

    /// <summary>Quests that show one building each: where it stands, what is said, and the token that marks the visit.</summary>
    private static readonly Dictionary<int, (int Slot, string Text, int Token)> s_tours = new()
    {
        [10473] = (SlotIds.Headquarters, "txt_mininpc_s1_hq", 3407),
        [10470] = (SlotIds.MainStorage, "txt_mininpc_s1_storage", 3404),
        [10471] = (SlotIds.Garrison, "txt_mininpc_s1_garrison", 3406),
        [10472] = (SlotIds.Barracks, "txt_mininpc_s1_barracks", 3405),
    };

    /// <summary>Welcomes a new player.</summary>
    public void StartScenario0() => Begin(Welcome());

    /// <summary>Lucy and the general introduce themselves, and the siege of the meadow.</summary>
    public void StartScenario0b() => Begin(Introduce());

    /// <summary>Shows a building, or for the first of these quests how gold comes in.</summary>
    public void StartScenario1(int qId) => Begin(s_tours.TryGetValue(qId, out var tour) ? Show(tour.Slot, tour.Text, tour.Token) : ShowBank());

    /// <summary>The buttons that order more at once. Said above the open window, whose guide points at them.</summary>
    public void StartScenario2()
    {
        string text = Vars.read_lok("txt_mininpc_s2_plus_t0");
        Notices.Show(text, Pictures.KeyOf(Character.Lucy), RemarkSeconds);
        Speech.Say(Character.Lucy, text);
    }

    /// <summary>From now on the player chooses among several quests.</summary>
    public void StartScenario3() => Begin(ExplainBubbles());

    public void StartScenarioChest() => Begin(WhenCalm(
        (Lucy, "txt_minipc_schest_01", null), (Lucy, "txt_minipc_schest_02", GuideNames.Chests), (Lucy, "txt_minipc_schest_03", GuideNames.FirstChest)));

    public void StartScenarioNextDailyTask() => Begin(WhenCalm(
        (Lucy, "txt_minipc_sdailytask_01", null), (Lucy, "txt_minipc_sdailytask_02", GuideNames.DailyMenu), (Lucy, "txt_minipc_sdailytask_03", null)));

    public void StartScenarioTraderSam()
    {
        // He says who he is: his first quest need not have him say it once more.
        QuestControllerNew.Introduce(QuestIds.questForAiTraderSam);
        Begin(MeetSamuel());
    }

    /// <summary>Explains, once, what a quest has opened.</summary>
    public void AutoStartScenario(int questId, string prefs)
    {
        if (scenarioRunning || QuestControllerNew.GetQuestStatus(questId) != QuestStatusE.collected || StoredSettings.GetInt(prefs) == 1)
            return;
        StoredSettings.Set(prefs, 1);
        if (prefs == ThirdShown)
            StartScenario3();
        else
            StartScenarioTraderSam();
    }

    private IEnumerator LookForNews()
    {
        // At once, though the helper speaks up only when it is calm: no quest leads the player away from what she has to say.
        // Even a wait that is over already would let the quests go first.
        if (PlayerData.IsSyncing)
            yield return Wait.While(static () => PlayerData.IsSyncing);
        AutoStartScenario(QuestIds.QuestList, ThirdShown);
        AutoStartScenario(QuestIds.SamuelComes, TraderShown);
        if (QuestControllerNew.GetQuestStatus(QuestIds.LastLand) == QuestStatusE.collected && StoredSettings.GetInt(FarewellShown) != 1)
            Begin(SayFarewell());
    }

    /// <summary>The story's last words. Whoever closes the program in between hears them all another time.</summary>
    private IEnumerator SayFarewell()
    {
        // They speak of the clear sky: the last clouds go first. Whoever takes his reward before that is not led away meanwhile.
        double latest = Time.RealNow + CloudSeconds;
        while (!IsSkyClear())
        {
            // They stay while a window is open.
            if (hub.panelIsOnScreen)
                latest = Time.RealNow + CloudSeconds;
            else if (Time.RealNow > latest)
                yield break;
            yield return null;
        }
        yield return WhenCalm(
            (General, "farewell_general", null), (Samuel, "farewell_samuel", null), (Lucy, "farewell_sky", null), (Lucy, "farewell_plate", null));
        StoredSettings.Set(FarewellShown, 1);
        // The last word is left alone for a moment: the next quest has time.
        hub.Narrator.IsHeld = false;
        yield return Wait.RealSeconds(TapSeconds);
        island.block = false;
        yield return Wait.Seconds(RemarkSeconds);

        static bool IsSkyClear() => Areas.Plots[AreaIds.MidnightBuffet].All(static plot => PlayerData.GetValueForID(plot) > 0);
    }

    private IEnumerator Welcome()
    {
        Lock();
        // Nobody is welcomed twice, not even whoever closed the program before the server had heard of it.
        if (QuestControllerNew.Introduce(QuestIds.Welcome))
            yield return NpcStepC(Lucy, $"task_{QuestIds.Welcome}_dialogBoxText");
        yield return QuestControllerNew.BuyToken(3402);
    }

    private IEnumerator Introduce()
    {
        Lock();
        yield return NpcStepC(Lucy, "txt_mininpc_start3");
        yield return NpcStepC(General, "txt_mininpc_start4");
        yield return ShowAttackOnIsland();
        yield return QuestControllerNew.BuyToken(3403);
    }

    private static IEnumerator ShowAttackOnIsland()
    {
        yield return QuestControllerNew.BuyToken(AreaIds.SpiceMeadow);
        if (SceneOverrideTutorialPrefight.instance is not { } gate)
            yield break;
        gate.Besieged?.BringIntoView();
        gate.ShowTut2();
    }

    /// <summary>The bubble does what is said of it, wherever the player presses.</summary>
    private IEnumerator ExplainBubbles()
    {
        yield return WhenCalm((Lucy, "txt_mininpc_s3_hi", null), (Lucy, "txt_mininpc_s3_look", GuideNames.FirstQuest));
        var bubble = UiRoot.Find(GuideNames.FirstQuest) as SmallQuestPrefab;
        bool hasQuest = bubble is { Id: > 0 };
        yield return NpcStepC(Lucy, "txt_mininpc_s3_open", Named(GuideNames.FirstQuest), answered: hasQuest ? bubble!.Show : null);
        yield return NpcStepC(Lucy, "txt_mininpc_s3_go", Named(GuideNames.Go));
        yield return NpcStepC(Lucy, "txt_mininpc_s3_close", Named(GuideNames.FirstQuest), answered: hasQuest ? bubble!.Hide : null);
        yield return NpcStepC(Lucy, "txt_mininpc_s3_bye");
    }

    /// <summary>A press anywhere ends what he says; one on his ship comes aboard as well, as he asks.</summary>
    private IEnumerator MeetSamuel()
    {
        yield return WhenCalm(
            (Samuel, "txt_mininpc_sam_01", null), (Samuel, "txt_mininpc_sam_02", null), (Samuel, "txt_mininpc_sam_03", null),
            (Samuel, "txt_mininpc_sam_04", null));
        bool comesAboard = false;
        var ship = SceneManager.FindByTag(GuideNames.Samuel).FirstOrDefault();
        yield return NpcStepC(Samuel, "txt_mininpc_sam_05", Named(GuideNames.Samuel),
            answered: () => comesAboard = ship is not null && Pick.AtPixel(Hands.PressedAt)?.Collider.Node == ship);
        if (!comesAboard)
            yield break;
        island.block = false;
        island.HitSorter(ship!);
    }

    private IEnumerator ShowBank()
    {
        Lock();
        yield return NpcStepC(General, "txt_mininpc_s1_general");
        yield return NpcStepC(Lucy, "txt_mininpc_s1_lucy");
        if (BuildingOn(SlotIds.Bank) is { } bank)
        {
            yield return NpcStepC(Lucy, "txt_mininpc_s1_bank", IslandTargets.Building(bank).Target);
            yield return ExplainGo();
            if (bank.QueueBalance > 0 && IslandTargets.Ready(bank).Target is { } coins)
            {
                yield return NpcStepC(Lucy, "txt_mininpc_s2_bank_t1", coins, allowClick: true);
                island.Collect(bank);
            }
        }
        yield return QuestControllerNew.BuyToken(TokenIds.TokenIntroduceRaddish);
    }

    /// <summary>Only who enters a building has visited it.</summary>
    private IEnumerator Show(int slot, string text, int token)
    {
        Lock();
        yield return ExplainGo();
        if (BuildingOn(slot) is { } building)
            yield return NpcStepC(Lucy, text, IslandTargets.Building(building).Target, allowClick: true, () => island.BuildingObj(building));
        yield return QuestControllerNew.BuyToken(token);
    }

    /// <summary>The button is there from the day on which nobody leads the player any more.</summary>
    private IEnumerator ExplainGo()
    {
        if (QuestControllerNew.GetQuestStatus(QuestIds.FirstVictory) == QuestStatusE.collected && Named(GuideNames.Go) is { } go)
            yield return NpcStepC(Lucy, "txt_mininpc_s1_go_t1", go);
    }

    private IEnumerator WhenCalm(params (int Npc, string Text, string? Target)[] lines)
    {
        yield return Wait.Seconds(2);
        yield return Wait.While(static () => PlayerData.IsSyncing);
        yield return Wait.Until(static () =>
            UIController.uic is { panelIsOnScreen: false } && Guide.Current is not { IsGuiding: true } && Hands.HaveRested(1));
        Lock();
        yield return Tell(lines);
    }

    private IEnumerator Tell(params (int Npc, string Text, string? Target)[] lines)
    {
        foreach (var (npc, text, name) in lines)
            yield return NpcStepC(npc, text, name is null ? null : Named(name));
    }

    /// <summary>A button, or a place on the island; whoever speaks goes without it if it is not there.</summary>
    private static GuideTarget? Named(string name) =>
        UiRoot.Find(name) is not null
            ? new WidgetTarget(name)
            : SceneManager.FindByTag(name).Select(static place => IslandTargets.Place(place).Target).FirstOrDefault();

    private static Building? BuildingOn(int slot) => BuildingsController.bcc?.buildingsOnSlots.GetValueOrDefault(slot);
}
