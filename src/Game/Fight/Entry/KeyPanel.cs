using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Sells the key to an area under clouds.</summary>
public sealed class KeyPanel : Panel
{
    public KeyPanel(UnlockIsland area) : base(Vars.read_lok($"island_info_title_{area.keyId}"))
    {
        Width = 460;
        var buy = new Button(Vars.read_lok("fight_buy_key"), ButtonKind.Act)
        {
            Name = "Buy key",
            Price = area.Price,
            PriceIcon = $"{PlayerData.goldID}",
            MinHeight = 58,
            MinWidth = 230,
            AlignX = Align.Center,
        };
        buy.Clicked = () => Buy(area, buy).LogFailure();
        var key = Tiles.Explained(area.keyId, 130);
        (key.Color, key.AlignX) = (Theme.Gold, Align.Center);
        Add(key);
        Add(new Label(Vars.read_lok($"island_info_{area.keyId}"), Theme.Heading) { Wraps = true, TextAlign = Align.Center });
        Add(new Label(Vars.read_lok($"island_info_boss_{area.keyId}"), Theme.Body with { Size = 16 }) { Wraps = true, TextAlign = Align.Center });
        var needs = new Column();
        Add(needs);
        Add(buy);
        // Its quest may begin while the player looks on.
        int? told = null;
        Add(new Ticker(Refresh));
        Refresh();

        void Refresh()
        {
            buy.IsAffordable = PlayerData.PlayerGolds >= area.Price;
            needs.Active = buy.Grey = !area.IsKeyForSale;
            var missing = area.NeedsOfKey.FirstOrDefault(static need => !need.IsMet);
            if (told == (missing?.Id ?? 0))
                return;
            told = missing?.Id ?? 0;
            needs.DestroyChildren();
            needs.Add(missing is null ? new NeedRow("Lock", Vars.read_lok("unlock_title_2"), isMet: false) : new NeedRow(missing));
        }
    }

    private async Task Buy(UnlockIsland area, Button buy)
    {
        buy.Enabled = false;
        bool isBought = await area.BuyKey();
        if (!this.Exists())
            return;
        buy.Enabled = true;
        if (!isBought)
            return;
        Close();
        // The quest's reward calls first, if there is one.
        if (area.Exists() && !area.WaitsForQuest)
            area.UnlockIslandClick();
    }
}
