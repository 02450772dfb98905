namespace Velmor.Engine;

/// <summary>Where the milliseconds of a frame went, to name what holds the game up.</summary>
internal readonly record struct FrameTimes(double Game, double TidyingUp, double World, double Interface, double Pictures)
{
    public double Total => Game + TidyingUp + World + Interface + Pictures;

    public override string ToString() => string.Join(", ", new (string Name, double Time)[]
    {
        ("game", Game), ("tidying up", TidyingUp), ("world", World), ("interface", Interface), ("pictures", Pictures),
    }.Where(part => part.Time >= 1).OrderByDescending(part => part.Time).Select(part => $"{part.Name} {part.Time:F0}"));
}
