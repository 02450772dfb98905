/*
 * Shows one statue with its picture, name and description, and below them either a mark that it
 * stands or a button with its price. Which of the two is decided once, in the constructor, so a
 * purchase does not change the card itself. BuyStatue reports through Bought instead, and whoever
 * made the card can then build it anew.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Island;

/// <summary>A statue and its price.</summary>
internal sealed class StatueBuy : Box
{
    private readonly ItemObject _statue;

    public StatueBuy(ItemObject statue)
    {
        _statue = statue;
        (Padding, Gap) = ((8, 12), 8);
        bool isOwned = PlayerData.GetValueForID(statue.id) > 0;
        Add(new Icon($"{statue.id}", 146) { AlignX = Align.Center, Opacity = isOwned ? 0.5f : 1 });
        Add(new Label(EntityNames.Of(statue.id), Theme.Heading with { Size = 18 }) { TextAlign = Align.Center, Wraps = true, MaxLines = 2 });
        Add(new Label(Vars.read_lok($"about_{statue.id}"), Theme.Small with { Size = 14 }) { TextAlign = Align.Center, Wraps = true });
        Add(new Spacer());
        if (isOwned)
        {
            Add(new Row
            {
                Gap = 5,
                Pack = Align.Center,
                Children =
                {
                    new CheckMark(true, 26),
                    new Label(Vars.read_lok("treasures_stands"), Theme.Body with { Size = 14 }) { Wraps = true, AlignY = Align.Center },
                },
            });
            return;
        }
        // This settles the look of the button. BuyStatue compares shards and price again, as the
        // count may have changed since the card was built.
        bool isAffordable = PlayerData.GetValueForID(EntityIds.ChocolateShards) >= statue.price;
        Add(new Button("")
        {
            Name = $"Statue {statue.id}",
            Buys = statue.name,
            Price = statue.price,
            PriceIcon = $"{EntityIds.ChocolateShards}",
            IsAffordable = isAffordable,
            Grey = !isAffordable,
            MinHeight = 54,
            FontSize = 20,
            Clicked = () => OneAtATime.Of("statue").DoInTurn(BuyStatue).LogFailure(),
        });
    }

    /// <summary>The shards are spent, and the statue stands.</summary>
    public Action? Bought { get; init; }

    /// <summary>The server takes the shards and gives the statue in one step.</summary>
    private async Task BuyStatue()
    {
        // Ordered already, in a window that was closed before the answer came.
        if (PlayerData.GetValueForID(_statue.id) > 0)
        {
            // The card may have been destroyed while the order was waiting, and then there is no
            // window left to tell.
            if (this.Exists())
                Bought?.Invoke();
            return;
        }
        if (PlayerData.GetValueForID(EntityIds.ChocolateShards) < _statue.price)
        {
            Refusal.Raise(new("treasures_short", EntityIds.ChocolateShards) { Needed = _statue.price });
            return;
        }
        // The answer is kept until after the sync, so the player's data is refreshed on a refusal
        // too. The message or the reward then appears over up-to-date counts.
        bool isRefused = (await HttpClient.BuyToken(_statue.id, 1)).IsRefusal();
        await PlayerData.SyncEntitesWithServerData("statue");
        if (isRefused)
            Refusal.Raise(Refusal.Server);
        else
            UIController.AtHome(_ => RewardPanelLogic.MakeRewards(
                Vars.read_lok("treasures_unveiled"), [new GameEntity(_statue.id, 1)], RewardPanelLogic.panelType.discovery));
        // Bought is raised after a refusal as well. A listener must therefore read the player's
        // data and not take the call as proof that the statue was bought. The card is checked
        // again, since it may have gone during the two awaits.
        if (this.Exists())
            Bought?.Invoke();
    }
}
