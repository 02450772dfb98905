namespace Velmor.Rules.Quests;

/// <summary>One thing that a quest asks for, or pays: so much of an entity, or a building, tech or skill of that level.</summary>
public readonly record struct QuestNeed(int Id, int Amount);
