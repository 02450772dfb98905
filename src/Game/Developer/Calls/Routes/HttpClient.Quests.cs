namespace Zurazar;

/// <summary>Calls that only the developer screen makes.</summary>
public static partial class HttpClient
{
    public static Task<string?> GetUserQuest() => Get("api/user/quest");

    /// <summary>The whole quest list as one JSON text; "{}" clears it.</summary>
    public static Task<string?> InsertQuest(string pData) => Post("api/user/insert_quest", new { action = "quest", data = pData });

    /// <summary>Quests are ended one by one; the server refuses one that is handed in.</summary>
    public static Task<string?> InsertQuestSingle(int pId, string pMeta) => Post("api/user/insert_quest_single", new { id = pId, meta = pMeta });

    public static Task<string?> GetAchievementsStatus() => Get("api/user/achievements");

    public static Task<string?> AchievementEnd(int pId) => Post("api/user/achievement_end", new { action = "end", id = pId });

    public static Task<string?> GetUserPrizeChart() => Get("api/user/prize/chart");
}
