using Velmor.Rules.Entities;
using Velmor.Rules.Fight;

namespace Velmor.Server.Domain;

/// <summary>The first fight in lanes, which shows how they go. It pays once, and for its end.</summary>
internal static class LaneLesson
{
    public static void Finish(Turn turn, FightResult result)
    {
        if (result != FightResult.WON || turn.Amount(TokenIds.TokenLaneLesson) > 0)
            throw new Refusal("the lesson pays once, and for its end");
        turn.Player.Items[TokenIds.TokenLaneLesson] = 1;
    }
}
