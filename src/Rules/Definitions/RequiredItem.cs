using Velmor.Rules.Entities;

namespace Velmor.Rules.Definitions;

/// <summary>One entry of a quest's requirement, collection or reward lists.</summary>
public sealed class RequiredItem
{
    public QuestActionE itemAction { get; set; }
    public ItemTypeE itemType { get; set; }
    public int Id { get; set; }
    public int level { get; set; }
    public int amount { get; set; }
}
