using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Developer;

/// <summary>The steps of a talent, one by one.</summary>
internal static class SkillTools
{
    private const string Group = "Talents";
    private const int Skill = 4102, Points = 1, Dock = 1;

    public static void Offer()
    {
        Ask("Add a talent", "UserAddSkill", static values => HttpClient.UserAddSkill(values[0], values[1]), ("Talent", Skill), ("Points", Points));
        Ask("Add points", "UserAddSkillPoints", static values => HttpClient.UserAddSkillPoints(values[0], values[1]), ("Talent", Skill), ("Points", Points));
        Ask("Raise its level", "UserSkillLevelUp", static values => HttpClient.UserSkillLevelUp(values[0]), ("Talent", Skill));
        Ask("Apply to a building", "BuildginApplySkill", static values => HttpClient.BuildingApplySkill(values[0]), ("Slot", SlotIds.Bank));
        Ask("Apply to a ship", "ShipApplySkill", static values => HttpClient.ShipApplySkill(values[0]), ("Dock", Dock));
    }

    private static void Ask(string title, string heading, Func<int[], Task<string?>> call, params (string, int)[] fields) =>
        CallTools.Ask(Group, title, heading, call, fields);
}
