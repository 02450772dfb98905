using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Points a newcomer whom nobody leads to his first goods, or to the button that shows what to do next.</summary>
internal sealed class GoHint : Component
{
    private const int LastReminder = 10150;

    /// <summary>Seconds for which nothing may speak against it. A beginner is not kept waiting.</summary>
    private const double Patience = 2;

    /// <summary>Goods whose first batch is pointed at, and the quest after which the player knows.</summary>
    private static readonly Dictionary<int, int> s_firstProducts = new() { [EntityIds.Gold] = QuestIds.FirstGold, [EntityIds.Wheat] = 10153, [6101] = 10007 };

    private readonly WidgetTarget _button = new(GuideNames.Go);
    private Finger? _finger;
    private double _busyAt;

    /// <summary>After the guide, which has precedence.</summary>
    public override int Order => 35;

    protected override void OnLateFrame()
    {
        var target = IsBusy ? null : FirstProduct() ?? (CanGo && _button.IsInReach ? _button : null);
        // What it shows already may stay while the server is heard.
        if (target is null || PlayerData.IsSyncing && _finger?.Target is null)
            _busyAt = Time.RealNow;
        bool isDue = target is not null && (target != _button || Time.RealNow - _busyAt >= (IsCollected(QuestIds.FirstGold) ? Patience : 0));
        if (isDue && !_finger.Exists())
            _finger = Finger.On(target!);
        if (_finger.Exists())
            _finger.Target = isDue ? target : null;
    }

    private static bool IsBusy => IsCollected(LastReminder) || Guide.Current is not { IsGuiding: false }
        || UIController.uic is not { IsSpeaking: false, panelIsOnScreen: false };

    private static LiveQuest? Shown => QuestControllerNew.NextTask;

    /// <summary>The player has a reward to collect on the home screen: that comes before any other way.</summary>
    public static bool IsRewardFirst => Shown is { IsDone: true };

    /// <summary>
    /// Whether the button brings a reward or leads to something now. What only takes time is not pointed at; nor does whoever
    /// has several quests to choose from need a finger, which would lie on the next one.
    /// </summary>
    private static bool CanGo => !QuestChoice.IsList && (PlayerQuests.All.Any(static quest => quest.IsDone)
        || Shown is { Status: QuestStatusE.active } shown && !QuestControllerNew.IsWaiting(shown) && !QuestControllerNew.IsOnItsWay(shown));

    private static bool IsCollected(int quest) => QuestControllerNew.GetQuestStatus(quest) == QuestStatusE.collected;

    /// <summary>
    /// The sign of a first batch of its kind that waits to be collected. Whoever has taken some knows: a piggy bank, which fills
    /// again at once, would keep the finger from his reward for good.
    /// </summary>
    private static WidgetTarget? FirstProduct() => BuildingsController.spawnedBuildings
        .Where(static building => building.QueueBalance > 0 && s_firstProducts.TryGetValue(building.currentProductID, out int quest)
            && QuestControllerNew.GetQuestStatus(quest) is >= QuestStatusE.active and < QuestStatusE.done)
        .Select(static building => new WidgetTarget(IslandTargets.SignOf(building))).LastOrDefault(static sign => sign.IsInReach);
}
