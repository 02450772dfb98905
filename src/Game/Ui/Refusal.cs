using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Village;
using Velmor.Rules.World;

namespace Velmor.Ui;

/// <summary>Why something cannot be done now.</summary>
/// <param name="TextKey">The notice's text.</param>
/// <param name="Missing">The entity that is missing, so that a notice can lead to it; 0 for none.</param>
public sealed record Refusal(string TextKey, int Missing = 0)
{
    /// <summary>The way leads to the ruby shop.</summary>
    public static readonly Refusal Rubies = new("txtTimersInsuficient", EntityIds.Rubies);

    /// <summary>The notice also says where gold comes from.</summary>
    public static readonly Refusal Gold = new("txtReminderMissing_12", EntityIds.Gold) { Hint = "txtReminderMissing_121" };

    /// <summary>The server said no, or nothing; the island shows its record again.</summary>
    public static readonly Refusal Server = new("txtReportMessageWrong");

    /// <summary>A place that is switched off for everybody for a while.</summary>
    public static readonly Refusal Closed = new("txtClosedForNow");

    static Refusal() => GameLoop.OnReset(() => Raised = null);

    /// <summary>Something that the player wanted cannot be done now. The hub of the present scene listens.</summary>
    public static event Action<Refusal>? Raised;

    /// <summary>Key of a second, smaller text that says what helps; empty for none.</summary>
    public string Hint { get; init; } = "";

    /// <summary>What the notice leads to, where that is not what is missing.</summary>
    public int Way { get; init; }

    /// <summary>The level that the missing building has to reach; 0 where it is not about levels. The notice leads to its upgrade.</summary>
    public int Level { get; init; }

    /// <summary>For work that has to end first: opens the ways to have it sooner.</summary>
    public Action? Hurry { get; init; }

    /// <summary>What there is to do instead: the name of the place, and the way there.</summary>
    public (string Name, Action Go)? Instead { get; init; }

    /// <summary>For what ends by itself: whether it has, so that the notice goes with it.</summary>
    public Func<bool>? IsOver { get; init; }

    /// <summary>How much of what is missing it takes; 0 where that is no matter of amounts.</summary>
    public long Needed { get; init; }

    /// <summary>For what rubies buy on the spot: their price, and what buys it.</summary>
    public (int Rubies, Action Buy)? Offer { get; init; }

    /// <summary>What the text names at its {0}.</summary>
    public object? Named { get; init; }

    /// <summary>Why not, and what the player has beside what it takes.</summary>
    public string Text => Needed > 0
        ? $"{Words} <b>{PlayerData.GetValueForID(Missing).Grouped()}/{Needed.Grouped()}</b>"
        : Words;

    private string Words => Named is null ? Vars.read_lok(TextKey) : string.Format(Vars.read_lok(TextKey), Named);

    /// <summary>Tells the player why not, in whatever scene that is.</summary>
    /// <returns>False, for whoever has to answer.</returns>
    public static bool Raise(Refusal refusal)
    {
        Raised?.Invoke(refusal);
        return false;
    }

    /// <param name="needed">What the way out on the world map costs.</param>
    public static Refusal NoSoup(int needed) => new("map_no_soup", KingSoup.Id) { Needed = needed, Hint = "map_soup_comes" };

    /// <summary>Why a price cannot be paid. Whoever has no room for that much would save up in vain: he is led to a bigger piggy bank.</summary>
    public static Refusal? UnlessGold(long price) => PlayerData.PlayerGolds >= price ? null
        : StoreRules.CapacityOf(PlayerHoldings.Now, Vars.MetaBuildingD, BuildingIds.Bank) >= price ? Gold with { Needed = price }
        : Gold with { Needed = price, Hint = "txtReminderMissing_122", Way = BuildingIds.Bank, Level = (int)PlayerData.GetValueForID(BuildingIds.Bank) + 1 };

    public static Refusal? UnlessRubies(int price) => PlayerData.GetValueForID(EntityIds.Rubies) < price ? Rubies : null;
}
