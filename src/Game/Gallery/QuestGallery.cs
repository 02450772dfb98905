/*
 * Registers one scene for each entry of a page table and shows the quest interface with the player
 * at a chosen place in the quest chain. Register hands each entry's delegate to HomeGallery.Build,
 * and the delegate calls Show, directly or through ShowHall. Show fills the shared Vars.MetaQuestD
 * and GameEntityStorage, then refreshes PlayerQuests, and adds HomeQuests last, so the interface
 * is made when the state is complete. Pages that act on quest bubbles search the screen for them
 * after a delay.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Gallery;

/// <summary>What a player sees of quests at several points of the game: "Quests Hint", "Quests Board" and so on.</summary>
public static class QuestGallery
{
    /// <summary>
    /// Show counts up from this id, so the orders need consecutive ids: orders: 5 adds 10110 to
    /// 10115.
    /// </summary>
    private const int FirstOrder = 10110;

    /// <summary>
    /// Hint None passes orders: -1, with which the loop in Show doesn't run even once, so neither a
    /// started quest nor an order is added.
    /// </summary>
    private static readonly (string Name, Action<UIController> Open)[] s_pages =
    [
        ("Hint", hub => Show(hub, collected: 30)),
        ("Hint Done", hub => Show(hub, collected: 30, done: 1)),
        ("Hint None", hub => Show(hub, collected: 30, running: 0, orders: -1)),
        ("Bubbles", hub => Show(hub, collected: 70, done: 1)),
        ("Bubble Open", hub =>
        {
            Show(hub, collected: 70);
            // The bubbles are looked up when the delayed call runs, not when it is queued. Index 1
            // needs at least two of them on the screen.
            hub.InvokeLater(() => Bubbles(hub)[1].Toggle(), 0.3);
        }),
        ("List", hub =>
        {
            Show(hub, collected: 70, running: 12, done: 2);
            hub.Show<QuestPanel>();
        }),
        ("Board", hub => ShowHall(hub, page: 0)),
        ("Shelf", hub => ShowHall(hub, page: 1)),
        ("Reward", hub =>
        {
            Show(hub, collected: 70);
            hub.InvokeLater(() =>
            {
                RewardsGoBtn.instance!.collectBtn = Bubbles(hub)[0];
                RewardsGoBtn.instance.MakeRewards([new(3001, 120), new(3003, 25), new(3102, 1)], questlist: true);
            }, 0.3);
        }),
    ];

    public static void Register()
    {
        foreach (var (name, open) in s_pages)
            SceneManager.Register($"Quests {name}", scene => HomeGallery.Build(scene, open));
    }

    private static SmallQuestPrefab[] Bubbles(UIController hub) => [.. hub.Screen.SelfAndDescendants().OfType<SmallQuestPrefab>()];

    private static void ShowHall(UIController hub, int page)
    {
        Show(hub, collected: 80, orders: 5);
        new Panel(EntityNames.Of(1001))
        {
            AlignX = Align.End,
            LeavesView = true,
            Width = 700,
            Height = 564,
            Children =
            {
                new Tabs
                {
                    { Vars.read_lok("tabOrders"), "Book", new OrderBoard() },
                    { Vars.read_lok("tabAchievements"), "Shield", new HQAchievements() },
                },
            },
        }.Open();
        // The panel has to be open by now, as the tabs are searched for in the layer of the
        // modals. Single throws unless exactly one Tabs is found there.
        UiRoot.OfOrder(Modals.LayerOrder).SelfAndDescendants().OfType<Tabs>().Single().Selected = page;
    }

    /// <summary>Has the player stand at a place in the chain.</summary>
    private static void Show(UIController hub, int collected, int running = 4, int done = 0, int orders = 0)
    {
        // TryAdd keeps a definition that is already there, so showing a second page neither throws
        // nor replaces quests.
        foreach (var quest in GameJson.Read<QuestMetaNew[]>(Engine.GameResources.Text("definitions/quests.json") ?? "[]"))
            Vars.MetaQuestD.TryAdd(quest.id, quest);
        // Orders and silent quests are left out before counting, so collected and running refer to
        // places in the visible chain alone.
        var chain = Vars.MetaQuestD.Values.Where(static quest => quest is { is_order: false, silent: false })
            .OrderBy(static quest => quest.order_index).ToArray();
        foreach (var quest in chain.Take(collected))
            GameEntityStorage.Instance.Add(new QuestItem(quest.id, QuestRecords.CollectedAmount));
        // With collected: 30 and running: 4, the first 30 quests are collected and the 31st to
        // 34th are started.
        foreach (var quest in chain.Skip(collected).Take(running))
            GameEntityStorage.Instance.Add(new QuestItem(quest.id, QuestRecords.StartedAmount));
        // The filter comes before Take, so done counts just those running quests that have a state
        // to reach. ToArray works out all needs before the first item is added to the storage.
        var goals = chain.Skip(collected).Take(running).Where(static quest => quest.stop_requirements.state is not null).Take(done);
        foreach (var need in goals.SelectMany(PlayerQuests.GoalOf).ToArray())
            GameEntityStorage.Instance.AddUnknowItem(need.Id, need.Amount);
        GameEntityStorage.Instance.AddUnknowItem(BuildingIds.Headquarters, 9);
        // The bound is inclusive: orders: 5 gives five collected orders and a sixth that is
        // started, and orders: 0 gives a single started one.
        for (var i = 0; i <= orders; i++)
            GameEntityStorage.Instance.Add(new QuestItem(FirstOrder + i, i < orders ? QuestRecords.CollectedAmount : QuestRecords.StartedAmount));
        PlayerQuests.Refresh();
        hub.Screen.Add(new HomeQuests(hub));
    }
}
