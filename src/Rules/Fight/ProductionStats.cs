namespace Velmor.Rules.Fight;

/// <summary>How a spawner brings further units: it fills for a while, then makes them one after the other.</summary>
public sealed record ProductionStats(
    int Kind, int Count, float Ahead, float Aside, bool Scattered, float FillTime, float FullTime, float EmptyTime);
