namespace Velmor.Rules.Definitions;

/// <summary>Marks what belongs to a record, but not into the content: it follows from other entries, or says nothing to this game.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;
