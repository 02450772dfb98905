using Velmor.Rules.Entities;

namespace Velmor.Rules.Village;

/// <summary>Hourglasses: items that shorten running work.</summary>
public static class SpeedUps
{
    public const int OfShortFilm = 3102;

    private const int OfLongFilm = 3103;

    private const int LongWorkSeconds = 16 * 60;

    public static IReadOnlyList<(int Item, int Minutes)> All { get; } =
        [(EntityIds.Hourglass, 1), (OfShortFilm, 5), (OfLongFilm, 10), (3104, 30), (3105, 60), (3106, 120), (3107, 180)];

    /// <summary>0 for an item that speeds nothing up.</summary>
    public static int MinutesOf(int item) => All.FirstOrDefault(speedUp => speedUp.Item == item).Minutes;

    /// <summary>What a film brings: the longer the work, the more it is worth.</summary>
    public static int ForFilm(int secondsLeft) => secondsLeft >= LongWorkSeconds ? OfLongFilm : OfShortFilm;

    public static bool IsForFilm(int item) => item is OfShortFilm or OfLongFilm;
}
