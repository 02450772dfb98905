namespace Zurazar;

/// <summary>The spot on the field that gives energy to who holds it.</summary>
public sealed partial class EnergyBooster
{
    public enum States
    {
        Error = 0,
        inactive = 1,
        disabled = 2,
        idle = 3,
        p1Captured = 4,
        p2Captured = 5,
    }
}
