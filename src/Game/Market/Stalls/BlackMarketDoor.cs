using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;

namespace Velmor.Market;

/// <summary>In place of the black market, until the player has fought enough to be let in.</summary>
internal sealed class BlackMarketDoor : Column, IMarketPage
{
    public BlackMarketDoor()
    {
        int points = PlayerData.GetValueForID(CounterIds.CounterPowerPoints), needed = MarketRules.BlackMarketPoints(PlayerData.medalPointsRequirement);
        Gap = 22;
        Pack = Align.Center;
        Margin = (130, 0);
        Add(new Icon("Lock", 130) { AlignX = Align.Center });
        Add(Speaker.Of(Character.Mike).Remark(Vars.read_lok("market_black_closed")));
        Add(new ProgressBar(points / (float)Math.Max(1, needed), Theme.Purple) { Height = 30, Text = $"{points.Grouped()} / {needed.Grouped()}" });
        Add(new Button(Vars.read_lok("market_to_battle"), ButtonKind.Fight)
        {
            Icon = "Swords",
            AlignX = Align.Center,
            MinWidth = 240,
            MinHeight = 60,
            FontSize = 20,
            Clicked = static () =>
            {
                Modals.CloseAll();
                Guide.Current?.Lead([new() { Target = new WidgetTarget("Swords") }]);
            },
        });
    }

    public void Refresh()
    {
    }
}
