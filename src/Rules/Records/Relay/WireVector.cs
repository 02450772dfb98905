namespace Velmor.Rules.Records;

/// <summary>A place as messages carry it.</summary>
public readonly record struct WireVector(float x, float y, float z);
