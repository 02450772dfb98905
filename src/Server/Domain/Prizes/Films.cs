namespace Velmor.Server.Domain;

/// <summary>How many films the player was paid for on a day.</summary>
public sealed record FilmDay(int Day, int Watched);

/// <summary>
/// Short films, each worth an hourglass. Only the client can say that one was watched to its end, so a day has only so many.
/// </summary>
public static class Films
{
    public const int MostADay = 30;

    private const int SecondsToFetch = 60;

    /// <summary>Opens the claim that the client is about to redeem, if it asks for what films bring.</summary>
    public static void Watched(Turn turn, int item)
    {
        int today = turn.Now / 86400;
        int watched = turn.Player.Films is { } films && films.Day == today ? films.Watched : 0;
        if (item is not (3102 or 3103) || watched == MostADay || Claims.Owed(turn, item) > 0)
            return;
        turn.Player.Films = new FilmDay(today, watched + 1);
        Claims.Open(turn, "film", item, 1, SecondsToFetch);
    }
}
