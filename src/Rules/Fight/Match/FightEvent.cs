using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>Something that happened in a fight. <see cref="FightEventKind"/> says which members a kind fills.</summary>
public readonly record struct FightEvent(
    FightEventKind Kind,
    int Side = 0,
    int Unit = 0,
    int Id = 0,
    float Amount = 0,
    float Fraction = 0,
    Vector3 Point = default,
    Shot Shot = default,
    bool Flag = false,
    CardVerdict Verdict = default);

public delegate void FightEventHandler(in FightEvent happened);
