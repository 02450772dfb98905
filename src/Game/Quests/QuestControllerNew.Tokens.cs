using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Definitions;
using Zurazar;

namespace Velmor.Quests;

/// <summary>Tokens mark deeds that no amount shows; fights know the quests that ask for them.</summary>
public sealed partial class QuestControllerNew
{
    /// <summary>Marks a deed of the player, such as a first visit; quests that wait for it are done.</summary>
    /// <returns>The server's answer.</returns>
    public static async Task<string?> BuyToken(int pId, int pAmount = 1)
    {
        string? answer = await HttpClient.BuyToken(pId, pAmount);
        if (answer.IsRefusal())
            return answer;
        // Held once, however often it is bought.
        GameEntityStorage.Instance.Add(new TokenItem(pId, 1));
        controller?.UpdateStatuses($"Buy Token: {pId}");
        return answer;
    }

    /// <summary>The first quest that asks for a fight, or -1.</summary>
    public static int GetQuestIdByFigthId(int pId) => QuestsOf(pId).FirstOrDefault()?.id ?? -1;

    /// <summary>What the last quest that asks for a fight pays.</summary>
    public static List<GameEntity> GetRewardsByFightId(int pFightId) =>
        QuestsOf(pFightId).LastOrDefault() is { } quest ? [.. PlayerQuests.Look(quest).Reward] : [];

    private static IEnumerable<QuestMetaNew> QuestsOf(int fight) =>
        Vars.MetaQuestD.Values.Where(quest => PlayerQuests.GoalOf(quest).Any(need => need.Id == fight));
}
