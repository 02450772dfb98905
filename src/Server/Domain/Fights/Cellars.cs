using Velmor.Rules.Underground;

namespace Velmor.Server.Domain;

/// <summary>The chests below the island. Each opens once, for whoever has the stars.</summary>
public static class Cellars
{
    public static void Open(Turn turn, UndergroundSeries series, UndergroundChest chest)
    {
        // Whoever asks again, because an answer was lost, has the contents already.
        if (turn.Amount(chest.Token) > 0)
            return;
        int stars = series.CountStars(turn.Amount);
        if (stars < chest.Stars)
            throw new Refusal($"chest {chest.Token} needs {chest.Stars} stars, not {stars}");
        turn.Player.Items[chest.Token] = 1;
        foreach (var (id, amount) in chest.Contents)
            turn.Grant(id, amount);
    }
}
