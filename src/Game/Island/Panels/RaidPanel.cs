using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>What raiders have carried off while the player was away.</summary>
public sealed class RaidPanel : Panel
{
    private const int Columns = 5;

    public RaidPanel(IReadOnlyList<BulkStorageData> loot) : base(Vars.read_lok("raid_title"))
    {
        Width = 600;
        Add(new Row
        {
            Gap = 14,
            Children =
            {
                Speaker.Of(Character.Lucy).Portrait(),
                new Label(Vars.read_lok("raid_text"), Theme.Body with { Size = 17 }) { Wraps = true, Grow = 1, AlignY = Align.Center },
            },
        });
        var goods = new Grid { Gap = 10, CellWidth = 92, AlignX = Align.Center };
        foreach (var item in loot)
            goods.Add(Tiles.NamedAndExplained(item.id, 84, Theme.Small, $"-{item.amount.Grouped()}"));
        Add(new Box(BoxLook.Inset) { Padding = 14, Children = { loot.Count > Columns * 2 ? new ScrollView { Height = 260, Children = { goods } } : goods } });
        Add(Confirm = new Button(Vars.read_lok("raid_answer"), ButtonKind.Fight) { AlignX = Align.Center, MinWidth = 200, Clicked = Close });
        UiRoot.Sound?.Invoke("pirate_laugh");
    }
}
