using Velmor.Rules.Definitions;

namespace Velmor.Quests;

/// <summary>An achievement: what it asks for and what it brings.</summary>
/// <param name="title">Key of a text.</param>
/// <param name="text_body">Key of a text.</param>
/// <param name="IsDone">Its reward waits to be claimed.</param>
public sealed record QuestConfig(
    int id, string title, string text_body, RequiredItem[] questRequirements,
    RequiredItem[] itemsId_to_collect, RequiredItem[] itemsId_for_reward, bool IsDone = false);
