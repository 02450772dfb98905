using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Island;

/// <summary>The statues that a sculptor makes for chocolate shards. They stand by the shore for good.</summary>
internal sealed class StatuesPage : Column
{
    private readonly CounterPill _shards = new($"{EntityIds.ChocolateShards}", PlayerData.GetValueForID(EntityIds.ChocolateShards));
    private readonly Row _statues = new() { Grow = 1, Gap = 12, Pack = Align.Center };

    static StatuesPage() => GameLoop.OnReset(() => Opened = null);

    public StatuesPage()
    {
        Gap = 10;
        Add(new Row
        {
            Gap = 16,
            Children =
            {
                _shards,
                new Label(Vars.read_lok("treasures_carve"), Theme.Body with { Size = 16 }) { Wraps = true, Grow = 1, AlignY = Align.Center },
            },
        });
        Add(_statues);
        Fill();
    }

    /// <summary>The player looks at the statues.</summary>
    public static event Action? Opened;

    protected override void Switched()
    {
        base.Switched();
        if (Active)
            Opened?.Invoke();
    }

    private void Fill()
    {
        _shards.Amount = PlayerData.GetValueForID(EntityIds.ChocolateShards);
        _statues.DestroyChildren();
        foreach (var statue in Vars.MetaItemsAllD.Values
            .Where(static item => (ItemTypeE)item.type_id == ItemTypeE.TOKEN && item.price > 0).OrderBy(static item => item.price))
            _statues.Add(new StatueBuy(statue) { Bought = Fill, Grow = 1, AlignY = Align.Stretch });
    }
}
