/*
 * Copies a user's profile from the server into the player's properties and the entity storage. The
 * full synchronisation calls it after Apply has cleared and refilled the storage; the short one
 * calls it alone, so entities absent from the profile stay held.
 */
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Model;

/// <summary>Identity, levels, recipes, techs, quests, fights and skills.</summary>
public static partial class PlayerData
{
    /// <summary>The tutorials last until the pirate was fought.</summary>
    public static void ToggleTutorialMode() => Vars.tutorialMode = GetValueForID(TokenIds.TokenPirateFought) < 1;

    private static void SetPlayerDataNew(BulkUser user)
    {
        LogTime("SET PLAYER DATA NEW");
        PlayerID = user.id;
        PlayerName = user.username;
        PlayerLevel = user.level;
        PlayerSkillPoints = user.skill_points;
        var storage = GameEntityStorage.Instance;
        storage.Add(new GameEntity(EntityIds.SkillPoints, user.skill_points));
        storage.Add(new GameEntity(rubinID, user.rubies));
        storage.Add(new GameEntity(exp, user.xp));
        foreach (var recipe in user.recipes.Values)
            storage.Add(new RecipeItem(recipe.id));
        foreach (var tech in user.tech.Values)
            storage.Add(new TechItem(tech.id, tech.level));
        // The status becomes an amount, which PlayerQuests.StatusOf later compares with
        // StartedAmount and CollectedAmount.
        foreach (var quest in user.quest.Values)
            storage.Add(new QuestItem(quest.id, QuestRecords.AmountOf(quest.status)));
        foreach (var fight in user.fight.Values)
            storage.Add(new FightItem(fight.id, fight.amount));
        foreach (var skill in user.skills.Values)
        {
            // The level is kept twice: PlayerHoldings reads skills from UserSkills, not from the
            // storage.
            storage.Add(new GameEntity(skill.id, skill.level));
            UserSkills[skill.id] = new UserSkill(skill.id, skill.name, skill.level, skill.points);
        }
        // Reads the pirate token from the storage, so Apply must have stored the record's items
        // first.
        ToggleTutorialMode();
    }
}
