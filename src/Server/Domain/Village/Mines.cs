using Velmor.Rules.Village;

namespace Velmor.Server.Domain;

/// <summary>Three fights below the island are rewarded with a mine each, which the player builds for nothing.</summary>
public static class Mines
{
    /// <summary>Takes the right to a mine, if there is one left.</summary>
    public static void Claim(Turn turn)
    {
        int fight = MineRules.Fights.FirstOrDefault(fight => turn.Amount(fight) > 0 && !turn.Player.Mines.Contains(fight));
        if (fight == 0)
            throw new Refusal("no fight was won for another mine");
        turn.Player.Mines.Add(fight);
    }
}
