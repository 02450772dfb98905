namespace Velmor.Rules.Daily;

public static class FilmRules
{
    /// <summary>The length of each film that is shown for a reward.</summary>
    public const int Seconds = 5;
}
