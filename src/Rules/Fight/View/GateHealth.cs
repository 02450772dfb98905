namespace Velmor.Rules.Fight;

/// <summary>Hit points of a gate, now and at the start.</summary>
public readonly record struct GateHealth(float Left, float Full)
{
    public bool IsWhole => Left >= Full;
}
