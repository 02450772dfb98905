using Velmor.Model;
using Velmor.Rules.Definitions;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>One line of a price, measured against what the player holds at this moment.</summary>
public sealed record Cost(int Id, int Amount)
{
    public int Held => PlayerData.GetValueForID(Id);
    public int Missing => Math.Max(0, Amount - Held);
    public bool IsMet => Missing == 0;

    /// <summary>Why what costs this cannot be had.</summary>
    public Refusal Refuse(string textKey) => new(textKey, Id) { Needed = Amount };

    public static Cost[] Of(IEnumerable<Item> price, int times = 1) =>
        [.. price.Where(item => item.id != 0).Select(item => new Cost(item.id, item.amount * times))];

    public static Cost[] Of(IReadOnlyList<Level_price> steps, int level) => level < steps.Count ? Of(steps[level].items) : [];
}
