namespace Velmor.Rules.Daily;

public static class FilmRules
{
    /// <summary>The length of each film that is shown for a reward.</summary>
    public const int Seconds = 5;

    /// <summary>Films that bring an hourglass.</summary>
    public const int MostADay = 30;
}
