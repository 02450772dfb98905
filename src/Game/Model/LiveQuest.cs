using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Zurazar;

namespace Velmor.Model;

/// <summary>A quest or an order as it stands now, for whoever shows it. Two that say the same are equal.</summary>
/// <param name="Gained">How much of its first goal the player has, counted from the start of the quest.</param>
/// <param name="Needed">How much that has to become; 1 for what one has or has not, such as a won fight.</param>
public sealed record LiveQuest(QuestMetaNew Definition, QuestStatusE Status, int Gained, int Needed)
{
    public int Id => Definition.id;

    /// <summary>Its place in the game's order of quests.</summary>
    public int Order => Definition.order_index;

    public bool IsDone => Status == QuestStatusE.done;

    public bool IsRunning => Status is QuestStatusE.active or QuestStatusE.inprogres;

    /// <summary>From 0 to 1, and 1 only when the reward waits.</summary>
    public float Progress => Status >= QuestStatusE.done ? 1 : Math.Clamp(Gained / (float)Math.Max(1, Needed), 0, 0.99f);

    /// <summary>The entity that the quest is about: its picture stands beside it, and the way to it is the way to the goal.</summary>
    public int Subject => QuestSubjects.Of(Definition);

    /// <summary>What the player sees coming. Tokens mark deeds or call pirates and are no prize, but for the spins of the wheel.</summary>
    public IReadOnlyList<GameEntity> Reward =>
        [.. QuestGoals.Read(Definition.output).Where(static need => need.Id != EntityIds.PlayerLevel)
            .Where(static need => need.Id == TokenIds.TokenSpinWheel || EntityKinds.Of(need.Id) != ItemTypeE.TOKEN)
            .Select(static need => new GameEntity(need.Id, need.Amount))];
}
