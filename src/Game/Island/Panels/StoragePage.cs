using Velmor.Engine.Ui;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>Everything in the main storage, and how much room is left.</summary>
internal sealed class StoragePage(Building storage) : PanelPage(storage)
{
    protected override void Fill()
    {
        foreach (var old in Children.OfType<Widget>().ToArray())
            old.Destroy();
        long held = Store.Held(BuildingIds.MainStorage), room = new UpgradeRequirements(Building).Capacity?.Now ?? 0;
        float share = held / (float)Math.Max(1, room);
        var goods = new Grid(6) { Gap = 8 };
        foreach (var item in GameEntityStorage.Instance.Get().Where(IsGood).OrderByDescending(item => item.Amount))
        {
            goods.Add(Tiles.NamedAndExplained(item.ID, 82, Theme.Small, item.Amount.Grouped()));
        }
        Add(new ProgressBar(share, share > 0.9f ? Theme.Red : Theme.Green) { Height = 28, Text = $"{held.Grouped()} / {room.Grouped()}" });
        Add(new ScrollView { Children = { goods } });
    }

    private static bool IsGood(GameEntity held) => held.Amount > 0 && StoreRules.IsStored(held.ID);
}
