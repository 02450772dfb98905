namespace Velmor.Rules.Fight;

/// <summary>
/// How pirates fight. Their training falls behind that of whoever they rob, and they make up for it: the richer the island,
/// the less they think about it, and the last ones bring a soup.
/// </summary>
internal static class PirateCrew
{
    private const int SlowestThought = 2250, QuickerEachLevel = 500, QuickestAtLevel = 9, LongestWhim = 2000, ChickenSoup = 6005;

    public static OpponentPlan Of(FightRequest request, FightRandom random)
    {
        int thought = Math.Clamp((QuickestAtLevel - request.PlayerLevel) * QuickerEachLevel, 0, SlowestThought);
        return new()
        {
            Units = request.TutorialMode ? BotDeck.DrawFor(request.PlayerLevel, random) : request.EnemyUnits,
            SpellId = request.PlayerLevel >= QuickestAtLevel ? ChickenSoup : -1,
            MinReaction = thought,
            MaxReaction = thought + LongestWhim,
        };
    }
}
