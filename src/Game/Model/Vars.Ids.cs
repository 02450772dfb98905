/*
 * Fixes quest ids, a counter id and text keys as compile-time constants; nothing here checks them
 * against the loaded definitions.
 */
namespace Velmor.Model;

/// <summary>Quests and counters that the game knows by id, and text keys.</summary>
public static partial class Vars
{
    /// <summary>
    /// For a quest id missing from MetaQuestD, PlayerQuests.StatusOf logs an error and returns
    /// none.
    /// </summary>
    public const int questForSpellCraft = 10055;
    public const int questForAiTraderSam = 10016;
    public const int questForAiTraderMike = 10044;
    public const int questForAiTraderKarlos = 10060;
    public const int questForBosFight3_2 = 10037;
    public const int questRobTheShip = 10106;
    public const int CounterPowerPoints = 11016;

    public const string bnameext = "txtBuildName_";
    public const string FightGeneralText = "txtGeneralFight";
    public const string UndergroundOneAIName = "custom_fight_title_9601";
    public const string UndergroundTwoAIName = "custom_fight_title_9801";
}
