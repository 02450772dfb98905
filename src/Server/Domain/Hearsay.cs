using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using static Velmor.Rules.Entities.TokenIds;

namespace Velmor.Server.Domain;

/// <summary>
/// What a client says that its player has done. Only the client can see what somebody has looked at, and that is believed;
/// whatever the server can know by itself has to be so.
/// </summary>
public static class Hearsay
{
    /// <summary>Refuses a token for something that has not happened.</summary>
    public static void CheckToken(Turn turn, int token, int amount)
    {
        if (DailyTasks.CountsFight(token))
            Claims.Settle(turn, token, amount);
        else if (EntityKinds.Of(token) == ItemTypeE.TOKEN && turn.Amount(token) == 0 && !Happened(turn, token))
            throw new Refusal($"{token} stands for something that has not happened");
    }

    /// <summary>Refuses plots of an area whose fights are not all won.</summary>
    public static void CheckSlots(Turn turn, IEnumerable<int> slots)
    {
        foreach (int slot in slots.Where(slot => !turn.Player.Slots.Contains(slot)))
        {
            int area = Areas.Plots.FirstOrDefault(area => area.Value.Contains(slot)).Key;
            if (area == 0 || turn.Content.Fights.Values.Any(fight => fight.fight_requirements.island_key == area && turn.Amount(fight.id) < 1))
                throw new Refusal($"the way to plot {slot} is not free");
        }
    }

    private static bool Happened(Turn turn, int token) => token switch
    {
        // The server hands these out itself.
        TokenTraderSamuel or TokenTraderCarlos or TokenShowPirate or (>= TokenStarterPack and <= TokenMasterPack) => false,
        TokenTraderMike => Quests.IsCollected(turn, QuestIds.questForBosFight3_2),
        TokenBuyShip => Quests.IsCollected(turn, QuestIds.Harbour),
        TokenEnterName => turn.Player.Name.Length > 0,
        TokenOpenBaloon => turn.Player.NextBalloon > 0,
        TokenPirateFought => turn.Amount(CounterIds.Fights) > 0,
        TokenWorldShip => turn.Amount(CounterIds.ShipsBeaten) > 0,
        TokenWorldIsland or TokenWorldMonster or TokenBeatMonsterPancake => turn.Amount(CounterIds.MonstersBeaten) > 0,
        >= TokenBeatMonster1 and <= TokenBeatMonster5 => turn.Player.MonsterStars >= token - TokenBeatMonsterPancake,
        TokenBuildSecondMill => turn.Player.Buildings.Values.Count(building => building.Id == BuildingIds.Mill) > 1,
        TokenIntroduceRaddish => true,
        // First pieces are noted when they are made.
        _ => ProductTokens.ProductOf(token) == token,
    };
}
