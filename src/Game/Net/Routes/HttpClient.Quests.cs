namespace Zurazar;

/// <summary>Quests, achievements, daily events, prizes and chests.</summary>
public static partial class HttpClient
{
    public static Task<string?> QuestStart(int pId) => Post("api/user/quest_start", new { action = "start", id = pId });

    public static Task<string?> QuestProgress(int pId, int pValue)
        => Post("api/user/quest_progress", new { action = "progress", id = pId, value = pValue });

    public static Task<string?> QuestEnd(int pId) => Post("api/user/quest_end", new { action = "end", id = pId });

    /// <summary>The server expects the word "end" here too.</summary>
    public static Task<string?> QuestsReset() => Post("api/user/quest_reset", new { action = "end", id = 0 });

    public static Task<string?> DailyEventStart(int pId) => Post("api/user/daily_event_start", new { action = "start", id = pId });

    public static Task<string?> DailyEventEnd(int pId) => Post("api/user/daily_event_end", new { action = "end", id = pId });

    /// <summary>True asks for the daily reward of signing in, false for the balloon's.</summary>
    public static Task<string?> GetUserPrize(bool pLogin) => Get("api/user/prize?login=" + (pLogin ? "true" : "false"));

    /// <summary>The wheel of fortune, with what was won and not fetched.</summary>
    public static Task<string?> GetWheel() => Get("api/user/wheel");

    /// <summary>The same, after a free spin that was due.</summary>
    public static Task<string?> VisitWheel() => Post("api/user/wheel/visit", new { });

    /// <summary>Pays with a spin; the answer tells where the wheel stops.</summary>
    public static Task<string?> SpinWheel() => Post("api/user/wheel/spin", new { });

    public static Task<string?> OpenChest(int pId, int pValue) => Post("api/user/chest", new { action = "open", id = pId, value = pValue });
}
