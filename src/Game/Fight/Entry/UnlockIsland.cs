using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Picking;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Reports;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>An area under clouds. Its key is bought, its fights are won, and the last one opens it.</summary>
public sealed class UnlockIsland(AreaClouds clouds) : Component
{
    public const string Tag = "UnlockIsland";

    /// <summary>Seconds for the player to arrive before the clouds go.</summary>
    private const double Arrival = 5;

    private const int IslandFight = 5;

    private readonly Node _unlocking = new("Unlocking") { Active = false };
    private BoxCollider? _touch;
    private int[]? _fights;
    private QuestMetaNew? _keyQuest;

    /// <summary>The fight from which the player comes home; its area opens before the player's eyes.</summary>
    public static int lastFightId
    {
        get => FightLaunch.Current.FightId;
        set => FightLaunch.Current.FightId = value;
    }

    public int keyId => clouds.Area.Key;

    /// <summary>The area's fights in their order.</summary>
    public IReadOnlyList<int> FightsID => _fights ??=
        [.. Vars.MetaFightD.Values.Where(fight => fight.fight_requirements.island_key == keyId).Select(fight => fight.id).Order()];

    /// <summary>The one that opens the area.</summary>
    public int fightID => FightsID.LastOrDefault();

    public int Price => ItemHelper.GetItemById(keyId)?.price ?? 0;

    public bool HasKey => PlayerData.GetValueForID(keyId) > 0;

    public bool locked => clouds.Locked;

    public bool IsKeyForSale => KeyQuest is not { } quest || QuestControllerNew.GetQuestStatus(quest.id) == QuestStatusE.active;

    /// <summary>What the player must have reached before the key is for sale.</summary>
    internal IEnumerable<Requirement> NeedsOfKey => KeyQuest is not { } quest ? [] : QuestGoals.ToStart(quest)
        .Where(static need => need.Id == EntityIds.PlayerLevel || EntityKinds.Of(need.Id) == ItemTypeE.BUILDING)
        .Select(static need => new Requirement(need.Id, need.Amount));

    /// <summary>The quest that asked for the key has to be collected before the fights begin.</summary>
    public bool WaitsForQuest => KeyQuest is { } quest && QuestControllerNew.GetQuestStatus(quest.id) != QuestStatusE.collected;

    /// <summary>The next fight to win; 0 when all are.</summary>
    public int NextFight => FightsID.FirstOrDefault(fight => PlayerData.GetValueForID(fight) < 1);

    private bool IsClosed => Vars.blockIsland && keyId == AreaIds.PickleDeep;

    /// <summary>The quest that asks for the key. While no quests are played, nothing waits for them.</summary>
    private QuestMetaNew? KeyQuest => !QuestControllerNew.controller.Exists() ? null
        : _keyQuest ??= Vars.MetaQuestD.Values.FirstOrDefault(quest => quest.stop_requirements.state?.items.Any(item => item.id == keyId) == true);

    /// <summary>Opens the area that a won fight belongs to, if it is the last one. Who was faster than the story hears when it pays.</summary>
    public static void Open(int fight)
    {
        var quest = Vars.MetaQuestD.GetValueOrDefault(QuestControllerNew.GetQuestIdByFigthId(fight));
        if (QuestConditions.Awaited(quest) is not (0, 0))
            UIController.uic?.InfofinishOn(Vars.read_lok($"task_{quest!.id}_title"), QuestConditions.Delay(quest, "won_early"), fight);
        if (AreaOf(fight) is { locked: true } area && area.fightID == fight)
            area.Run(area.Unlock());
    }

    public static UnlockIsland? AreaOf(int fight) =>
        SceneManager.FindByTag(Tag).Select(node => node.Get<UnlockIsland>()).FirstOrDefault(area => area?.FightsID.Contains(fight) == true);

    /// <summary>What the fight wants first: each thing with the level that it takes.</summary>
    public static List<GameEntity> DoIhaveRequrement(int fight)
    {
        var needs = FightsDataHelper.GetFightByID(fight)?.fight_requirements ?? new();
        return
        [
            .. needs.fights.Where(need => PlayerData.GetValueForID(need.id) < 1).Select(need => new GameEntity(need.id, need.level)),
            .. needs.buildings.Where(need => PlayerData.GetValueForID(need.id) < need.level).Select(need => new GameEntity(need.id, need.level)),
        ];
    }

    public void UnlockIslandClick()
    {
        Guide.Current?.Pressed(Node);
        if (UIController.uic is not { } hub || !locked || NextFight == 0)
            return;
        if (IsClosed)
        {
            Refusal.Raise(Refusal.Closed);
            return;
        }
        CameraMover.CM?.GoToDestination(Node.WorldPosition);
        if (!HasKey)
            hub.Show(() => new KeyPanel(this));
        else if (KeyQuest is { } quest && PlayerQuests.Look(quest).IsDone)
            QuestControllerNew.controller!.GoOrCollect(quest.id);
        else if (WaitsForQuest && QuestControllerNew.NextTask is { IsDone: true } reward)
            QuestControllerNew.controller!.GoOrCollect(reward.Id);
        else if (WaitsForQuest)
            RefusalPanel.Tell(QuestControllerNew.NextTask is { } task
                ? string.Format(Vars.read_lok("fight_key_waits"), Vars.read_lok($"task_{task.Id}_text_finish")) : Vars.read_lok("txtReminderMissing_17"));
        else
            OpenFights(hub);
    }

    /// <summary>Whoever has just fought here and wants the next round knows who waits: he only looks at his cards.</summary>
    public void FightOn()
    {
        if (IsClosed || !HasKey || WaitsForQuest || NextFight is not (> 0 and var next) || DoIhaveRequrement(next).Count > 0)
        {
            UnlockIslandClick();
            return;
        }
        Meet(next);
        FightEntries.PredefinedFight(next);
    }

    /// <summary>Notes a fight as begun when the player sees for the first time who waits there.</summary>
    internal static void Meet(int fight)
    {
        if (GameEntityStorage.Instance.Get(fight) is null)
            PlayerData.AddAIFight("SetuPanel, fights ID", fight, 0, IslandFight, false).LogFailure();
    }

    private void OpenFights(UIController hub)
    {
        bool isFirst = NextFight == FightIds.FirstGuidedFight;
        if (isFirst)
        {
            ReportBug.tutorial_udid = $"{Guid.NewGuid()}";
            ReportBug.SendTutorialManual("e0");
        }
        hub.Show(() => new IslandFightsPanel(this) { Closed = isFirst ? static () => ReportBug.SendTutorialManual("1") : null });
    }

    /// <summary>True when the server has sold the key.</summary>
    public async Task<bool> BuyKey()
    {
        if (!IsKeyForSale)
            return Refusal.Raise(new("txtReminderMissing_17"));
        if (Refusal.UnlessGold(Price) is { } poor)
            return Refusal.Raise(poor);
        if ((await HttpClient.BuyToken(keyId, 1)).IsRefusal())
            return Refusal.Raise(Refusal.Server);
        await PlayerData.SyncEntitesWithServerData("Buy island key");
        return HasKey;
    }

    protected override void OnCreated()
    {
        Node.Tag = Tag;
        var size = clouds.Area.Land.Radii;
        _touch = Node.Add(new BoxCollider { Size = new(size.X * 1.7f, 4, size.Y * 1.7f), Centre = new(0, 2, 0) });
        if (fightID == lastFightId || fightID == 0 || PlayerData.GetValueForID(fightID) < 1)
            return;
        clouds.Locked = _touch.Enabled = false;
        // The game may have been closed while the clouds went.
        UnlockSlots().LogFailure();
    }

    protected override void OnStarted()
    {
        Node.AddChild(_unlocking);
        UIController.uic?.AddCover(_unlocking);
    }

    private IEnumerator Unlock()
    {
        _touch!.Enabled = false;
        yield return Wait.Seconds(Arrival);
        yield return new WaitForUIPanelDisappear();
        yield return Wait.Until(static () => Hands.HaveRested(0.5));
        _unlocking.Active = true;
        CameraMover.CM?.GoToDestination(Node.WorldPosition);
        yield return Wait.Seconds(0.5);
        UiRoot.Sound?.Invoke("map_clouds");
        yield return Run(clouds.Open());
        yield return UnlockSlots();
        _unlocking.Active = false;
    }

    private async Task UnlockSlots()
    {
        List<int> missing = [.. clouds.Area.Slots.Where(slot => PlayerData.GetValueForID(slot) < 1)];
        if (missing.Count > 0)
            await PlayerData.UnlockSlots(missing);
    }
}
