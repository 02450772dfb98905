using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Market;

/// <summary>Samuel sells the player a ship.</summary>
internal sealed class BuyShipPanel : Panel
{
    private readonly Icon _ship = new($"{TokenIds.TokenBuyShip}", 230) { AlignX = Align.Center, Margin = (0, -6, 0, 0) };
    private readonly Button _buy;

    public BuyShipPanel() : base(Vars.read_lok("harbour_buy_title"))
    {
        Width = 560;
        _buy = new RubyButton(Vars.read_lok("harbour_buy"), ShipRules.Price)
        {
            Name = GuideNames.BuyShip,
            MinWidth = 260,
            MinHeight = 66,
            FontSize = 21,
            AlignX = Align.Center,
            Clicked = () => Buy().LogFailure(),
        };
        Confirm = _buy;
        Add(_ship);
        Add(Speaker.Of(Character.Samuel).Remark(string.Format(Vars.read_lok("harbour_buy_speech"), ShipRules.RoomOf(0))));
        Add(_buy);
    }

    private static bool IsAffordable => PlayerData.GetValueForID(PlayerData.rubinID) >= ShipRules.Price;

    /// <summary>To whoever can pay for it. The quest goes on without the ship, so that nobody has to spend his rubies on it.</summary>
    public static void Offer()
    {
        QuestVisits.Remember(TokenIds.TokenBuyShip);
        if (IsAffordable)
            UIController.uic?.Show(static () => new BuyShipPanel());
        else
            Refuse();
    }

    private static void Refuse() => Refusal.Raise(new("txtReminderMissing_15", PlayerData.rubinID) { Needed = ShipRules.Price });

    private async Task Buy()
    {
        if (!IsAffordable)
        {
            Refuse();
            return;
        }
        _buy.Enabled = false;
        if (await ShipHandler.CreateShip())
        {
            AudioContorller.PlayTraderBuySound();
            Notices.Show(Vars.read_lok("harbour_bought"), $"{TokenIds.TokenBuyShip}");
            if (_ship.Exists())
                Notices.Celebrate(new(_ship.ScreenBounds.MidX, _ship.ScreenBounds.MidY));
        }
        if (this.Exists())
            Close();
    }
}
