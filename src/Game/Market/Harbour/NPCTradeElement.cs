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

    private readonly NpcTraderT _request;
    private readonly Func<int, int> _left;
    private readonly Button _deal = new(Vars.read_lok("harbour_deal"), ButtonKind.Trade) { MinWidth = 112 };

    /// <param name="place">Among the requests of the visit, from 1.</param>
    /// <param name="isFirst">The one that the guide points at.</param>
    /// <param name="left">How much there is of a good that is not promised to another request.</param>
    public NPCTradeElement(NpcTraderT request, int place, bool isFirst, Func<int, int> left, Action trade)
    {
        (_request, _left) = (request, left);
        Name = $"Request {request.id}";
        (Width, Padding, Gap) = (CardWidth, Border, 6);
        _deal.Name = isFirst ? GuideNames.Trade : $"Trade {request.id}";
        _deal.Clicked = () =>
        {
            if (Missing is not { } missing)
            {
                trade();
                return;
            }
            GameAudio.Play("trade_refused");
            Refusal.Raise(new("txtReminderMissing_6", missing.id) { Needed = missing.amount });
        };
        Refresh();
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
                _deal,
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

    private Item? Missing => _request.request.FirstOrDefault(item => _left(item.id) < item.amount);

    /// <summary>Shows whether it can be met while others are under way.</summary>
    public void Refresh() => _deal.Grey = Missing is not null;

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
