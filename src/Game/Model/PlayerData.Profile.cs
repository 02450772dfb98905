using System.Text.Json;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Model;

/// <summary>Identity, levels, recipes, techs, quests, fights and skills.</summary>
public static partial class PlayerData
{
    /// <summary>Applies the profile of the last record.</summary>
    public static void SetPlayerDataNew()
    {
        LogTime("SET PLAYER DATA NEW");
        var user = LoadBulkUserDataNew.bulkData!.user;
        SetIdentity(user.id, user.uuid, user.username, user.level, user.skill_points, user.rubies, user.xp);
        SetProgress(user.recipes.Values, user.tech.Values, user.quest.Values, user.fight.Values, user.skills.Values);
        ToggleTutorialMode();
        Applied?.Invoke(nameof(SetPlayerDataNew));
    }

    /// <summary>Loads the profile alone, without the village.</summary>
    /// <exception cref="JsonException">The answer is no profile; nothing has changed.</exception>
    public static async Task SetPlayerDataAsyncNew()
    {
        string answer = await GetUserData() ?? "";
        var user = GameJson.Read<TempPlayerData>(answer);
        SetIdentity(user.id, user.uuid, user.username, user.level, user.skill_points, user.rubies, user.xp);
        GameEntityStorage.Instance.Add(
            new GameEntity(EntityIds.PlayerLevel, LoadBulkUserDataNew.bulkData?.user.level ?? user.level));
        LoadAllRecipesTechSkillsNew(answer);
    }

    /// <summary>Loads recipes, techs, quests, fights and skills alone.</summary>
    /// <exception cref="JsonException">The answer is no profile; nothing has changed.</exception>
    public static async Task SyncPlayerDataShort(string source)
    {
        LogTime($"SYNC PLAYER DATA SHORT {source} ");
        LoadAllRecipesTechSkillsNew(await GetUserData() ?? "");
    }

    public static Task<string?> GetUserData() => HttpClient.GetUser();

    /// <summary>Applies recipes, techs, quests, fights and skills of a profile.</summary>
    public static void LoadAllRecipesTechSkillsNew(string userRecord)
    {
        LogTime("LOAD ALL RECIPES TECH ");
        using var document = JsonDocument.Parse(userRecord);
        var user = document.RootElement;
        SetProgress(
            ValuesOf<BulkUserRecipe>(user, "recipes"), ValuesOf<BulkUserTech>(user, "tech"),
            ValuesOf<BulkUserQuests>(user, "quest"), ValuesOf<BulkUserFights>(user, "fight"),
            ValuesOf<BulkUserSkills>(user, "skills"));
        Applied?.Invoke(nameof(LoadAllRecipesTechSkillsNew));
    }

    /// <summary>The tutorials last until the pirate was fought.</summary>
    public static void ToggleTutorialMode() => Vars.tutorialMode = GetValueForID(Vars.TokenPirateFought) < 1;

    private static void SetIdentity(int id, string uuid, string name, int level, int skillPoints, int rubies, int xp)
    {
        PlayerID = id;
        PlayerUUID = uuid;
        PlayerName = name;
        PlayerLevel = level;
        PlayerSkillPoints = skillPoints;
        PlayerExperience = xp;
        var storage = GameEntityStorage.Instance;
        storage.Add(new GameEntity(EntityIds.SkillPoints, skillPoints));
        storage.Add(new GameEntity(rubinID, rubies));
        storage.Add(new GameEntity(exp, xp));
    }

    private static void SetProgress(
        IEnumerable<BulkUserRecipe> recipes, IEnumerable<BulkUserTech> techs, IEnumerable<BulkUserQuests> quests,
        IEnumerable<BulkUserFights> fights, IEnumerable<BulkUserSkills> skills)
    {
        var storage = GameEntityStorage.Instance;
        foreach (var recipe in recipes)
            storage.Add(new RecipeItem(recipe.id));
        foreach (var tech in techs)
            storage.Add(new TechItem(tech.id, tech.level));
        foreach (var quest in quests)
            storage.Add(new QuestItem(quest.id, QuestRecords.AmountOf(quest.status)));
        foreach (var fight in fights)
            storage.Add(new FightItem(fight.id, fight.amount));
        foreach (var skill in skills)
        {
            storage.Add(new GameEntity(skill.id, skill.level));
            UserSkills[skill.id] = new UserSkill(skill.id, skill.name, skill.level, skill.points);
        }
    }

    /// <summary>The values of a member that may be a list or a map, all read before any is used.</summary>
    private static List<T> ValuesOf<T>(JsonElement record, string member)
    {
        if (!record.TryGetProperty(member, out var values))
            return [];
        return values.ValueKind switch
        {
            JsonValueKind.Array => [.. values.EnumerateArray().Select(GameJson.Read<T>)],
            JsonValueKind.Object => [.. values.EnumerateObject().Select(value => GameJson.Read<T>(value.Value))],
            _ => [],
        };
    }

    private sealed class TempPlayerData
    {
        public required int id { get; set; }
        public string uuid { get; set; } = "";
        public int level { get; set; }
        public int skill_points { get; set; }
        public int xp { get; set; }
        public int rubies { get; set; }
        public string username { get; set; } = "";
    }
}
