using Velmor.Rules.Daily;
using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>How many films the player was paid for on a day.</summary>
public sealed record FilmDay(int Day, int Watched);

/// <summary>
/// Short films, each worth an hourglass or a present of the shop. Only the client can say that one was watched to its end,
/// but nobody watches two at a time, and a day has only so many hourglasses.
/// </summary>
public static class Films
{
    private const int SecondsToFetch = 60;

    /// <summary>On a bad line, what the player has watched is told late, and the next film follows at once.</summary>
    private const int Delay = 5;

    /// <summary>Opens the claim that the client is about to redeem, if it asks for what films bring.</summary>
    public static void Watched(Turn turn, int item)
    {
        int today = turn.Now / 86400;
        int watched = turn.Player.Films is { } films && films.Day == today ? films.Watched : 0;
        if (!SpeedUps.IsForFilm(item) || watched == FilmRules.MostADay || Claims.Owed(turn, item) > 0 || !HasRun(turn))
            return;
        turn.Player.Films = new FilmDay(today, watched + 1);
        Claims.Open(turn, "film", item, 1, SecondsToFetch);
    }

    /// <summary>Whether a whole film fits between the last one and now; then it counts as watched.</summary>
    public static bool HasRun(Turn turn)
    {
        int end = turn.Player.FilmEnd + FilmRules.Seconds;
        if (end > turn.Now)
            return false;
        turn.Player.FilmEnd = Math.Max(end, turn.Now - Delay);
        return true;
    }
}
