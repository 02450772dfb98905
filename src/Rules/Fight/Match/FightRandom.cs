namespace Velmor.Rules.Fight;

/// <summary>
/// A small random source of our own, so that a seed gives the same fight on every machine and runtime version.
/// </summary>
public sealed class FightRandom(ulong seed)
{
    private ulong _state = seed;

    public uint Next()
    {
        _state += 0x9E3779B97F4A7C15;
        ulong mixed = _state;
        mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9;
        mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EB;
        return (uint)((mixed ^ (mixed >> 31)) >> 32);
    }

    /// <summary>A whole number from 0 up to, not including, <paramref name="end"/>; 0 when there is no choice.</summary>
    public int Below(int end) => end <= 1 ? 0 : (int)(((ulong)Next() * (uint)end) >> 32);

    public float Between(float low, float high) => low + (high - low) * (Next() / (float)uint.MaxValue);

    public void Shuffle<T>(IList<T> list)
    {
        for (int last = list.Count - 1; last > 0; last--)
        {
            int other = Below(last + 1);
            (list[last], list[other]) = (list[other], list[last]);
        }
    }
}
