using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Market;

/// <summary>One request of a merchant.</summary>
internal sealed class NPCTradeElement : Box
{
    private const float CardWidth = 400, Border = 10, Gaps = 8, Arrow = 26, LargestTile = 58;

    /// <param name="place">Among the requests of the visit, from 1.</param>
    /// <param name="isFirst">The one that the guide points at.</param>
    public NPCTradeElement(NpcTraderT request, int place, bool isFirst, Action trade)
    {
        Name = $"Request {request.id}";
        (Width, Padding, Gap) = (CardWidth, Border, 6);
        var missing = request.request.FirstOrDefault(static item => !IsHeld(item));
        Add(new Row
        {
            Gap = 8,
            Children =
            {
                new Label(Vars.read_lok($"txtTraderPackage{place}"), Theme.Heading with { Size = 16 })
                {
                    Grow = 1,
                    AlignY = Align.Center,
                },
                new Button(Vars.read_lok("harbour_deal"), ButtonKind.Trade)
                {
                    Name = isFirst ? GuideNames.Trade : $"Trade {request.id}",
                    MinWidth = 112,
                    Grey = missing is not null,
                    Clicked = () =>
                    {
                        if (missing is null)
                            trade();
                        else
                        {
                            GameAudio.Play("trade_refused");
                            Refusal.Raise(new("txtReminderMissing_6", missing.id) { Needed = missing.amount });
                        }
                    },
                },
            },
        });
        // All that is promised shows, however much it is.
        int tiles = request.request.Length + request.reward.Length;
        float size = Math.Min(LargestTile, MathF.Floor((CardWidth - 2 * Border - Arrow - Gaps * tiles) / tiles));
        var goods = new Row { Gap = Gaps, Height = LargestTile };
        foreach (var item in request.request)
            goods.Add(Asked(item, size));
        goods.Add(new Icon("forward", Arrow) { Color = Theme.SoftBrown, AlignY = Align.Center });
        foreach (var item in request.reward)
            goods.Add(Tiles.Explained(item.id, size, item.amount.Grouped()));
        Add(goods);
    }

    public static bool IsMet(NpcTraderT request) => request.request.All(IsHeld);

    private static bool IsHeld(Item item) => PlayerData.GetValueForID(item.id) >= item.amount;

    /// <summary>With a mark when there is enough; else with how much there is.</summary>
    private static ItemTile Asked(Item item, float size)
    {
        bool isHeld = IsHeld(item);
        var tile = Tiles.Explained(item.id, size,
            isHeld ? item.amount.Grouped() : $"{PlayerData.GetValueForID(item.id).Grouped()}/{item.amount.Grouped()}");
        tile.Add(new CheckMark(isHeld, 22) { Floats = true, AlignX = Align.Start, AlignY = Align.Start, Margin = -5 });
        return tile;
    }
}
