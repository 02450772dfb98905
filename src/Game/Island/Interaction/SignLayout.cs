using SkiaSharp;

namespace Velmor.Island;

/// <summary>Finds places for signs over the island so that none covers another one.</summary>
public static class SignLayout
{
    private const float Gap = 3, Step = 13;

    /// <param name="wanted">Where each sign would like to be, the most important one first.</param>
    /// <param name="isLoose">Signs that rather vanish than stand far from their building.</param>
    /// <param name="kept">For each sign a place that it leaves free.</param>
    /// <returns>For each sign how far it moves, or nothing where there is no room for it.</returns>
    public static SKPoint?[] Arrange(IReadOnlyList<SKRect> wanted, IReadOnlyList<bool> isLoose, IReadOnlyList<SKRect>? kept = null)
    {
        var moves = new SKPoint?[wanted.Count];
        var taken = new List<SKRect>();
        for (int i = 0; i < wanted.Count; i++)
        {
            moves[i] = FindRoom(wanted[i], isLoose[i] ? 2 : 12, taken, kept?[i] ?? default);
            if (moves[i] is not { } move)
                continue;
            var place = wanted[i];
            place.Offset(move);
            taken.Add(place);
        }
        return moves;
    }

    private static SKPoint? FindRoom(SKRect sign, int tries, List<SKRect> taken, SKRect kept)
    {
        // Nearest places first: up, down, and a little to the sides.
        for (int ring = 0; ring <= tries; ring++)
        {
            foreach (var (x, y) in ((float, float)[])[(0, -1), (0, 1), (-1.6f, -0.4f), (1.6f, -0.4f)])
            {
                var move = new SKPoint(x * ring * Step, y * ring * Step);
                var place = sign;
                place.Offset(move);
                place.Inflate(Gap, Gap);
                if (!kept.IntersectsWith(place) && !taken.Exists(other => other.IntersectsWith(place)))
                    return move;
                if (ring == 0)
                    break;
            }
        }
        return null;
    }
}
