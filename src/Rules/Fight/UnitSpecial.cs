namespace Velmor.Rules.Fight;

/// <summary>What sets a unit apart. Units without a special of their own are <see cref="MultyUseCard"/>.</summary>
public enum UnitSpecial
{
    MultyUseCard = 0,
    Healer = 1,
    Boss = 2,
    Bomber = 3,
    Kamikaze = 4,
    Spawner = 5,
    TwoRanges = 6,

    /// <summary>Strikes three times and then catches its breath.</summary>
    Burst = 7,

    /// <summary>Grows with every one of its squad that falls.</summary>
    Comrade = 8,
}
