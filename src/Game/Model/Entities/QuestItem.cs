/*
 * Holds a quest's progress and timing as plain settable values and appends them as JSON members to
 * the text its base writes.
 */
namespace Zurazar;

/// <summary>A quest; the amount is its status: 4 collected, 2 started, 0 neither.</summary>
public class QuestItem(int id, int amount = 0) : GameEntity(id, amount)
{
    /// <summary>
    /// Stored apart from the amount: setting one leaves the other as it was.
    /// </summary>
    public int State { get; set; }
    public int[] Progress_count { get; set; } = [];
    public int[] Collected_count { get; set; } = [];
    public int RestDurQuest { get; set; }
    public long PastQuestTime { get; set; }
    public int Timestamp { get; set; }
    public int GameTimer { get; set; }

    /// <summary>
    /// Gives members without enclosing braces; counts 1 and 2 become [1,2], an empty array [], but
    /// a null array throws.
    /// </summary>
    protected override string Members =>
        $"{base.Members},\"state\":{State},\"progress_count\":[{string.Join(',', Progress_count)}]," +
        $"\"collected_count\":[{string.Join(',', Collected_count)}],\"restDurQuest\":{RestDurQuest}," +
        $"\"pastQuestTime\":{PastQuestTime},\"timestamp\":{Timestamp},\"gameTimer\":{GameTimer}";
}
