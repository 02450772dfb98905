namespace Velmor.Rules.Quests;

/// <summary>The words with which the server records a quest, and the amounts with which a player holds them.</summary>
public static class QuestRecords
{
    public const string Started = "started";
    public const string Collected = "collected";

    public const int CollectedAmount = 4;
    public const int StartedAmount = 2;

    public static int AmountOf(string status) => status switch
    {
        Collected => CollectedAmount,
        Started => StartedAmount,
        _ => 0,
    };
}
