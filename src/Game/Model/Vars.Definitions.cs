using Velmor.Rules.Definitions;

namespace Velmor.Model;

/// <summary>The game's definitions, by id; filled once by sign-in, then only read.</summary>
public static partial class Vars
{
    /// <summary>All of them have arrived.</summary>
    public static bool HasDefinitions { get; set; }

    public static Dictionary<int, Fight_Conf> MetaFightD { get; } = [];
    public static Dictionary<int, QuestMetaNew> MetaQuestD { get; } = [];
    public static Dictionary<int, Tech_Config> MetaTechD { get; } = [];
    public static Dictionary<int, Recipe> MetaRecipeD { get; } = [];
    public static Dictionary<int, Building_Config> MetaBuildingD { get; } = [];
    public static Dictionary<int, SkillDataProvider.Skill> MetaSkillD { get; } = [];

    /// <summary>By index, not by id.</summary>
    public static Dictionary<int, DailyEventMetaData> MetaDailyEventD { get; } = [];
    public static Dictionary<int, ItemObject> MetaItemsAllD { get; } = [];
    public static Dictionary<int, Unit_Conf> MetaUnitsD { get; } = [];
    public static Dictionary<int, Spell_Conf> MetaSpellsD { get; } = [];

    /// <summary>The buildings that may stand on each slot.</summary>
    public static Dictionary<int, int[]> MetaSlotsD { get; } = [];

    public static List<int> MetaMedalPointsL { get; set; } = [];

    /// <summary>Quest ids in the game's order.</summary>
    public static List<int> MetaOrderIndexL { get; set; } = [];
    public static List<string> MetaTraderSamTime { get; set; } = [];
    public static List<string> MetaTraderCarlosTime { get; set; } = [];

    /// <summary>The experience at which each level starts.</summary>
    public static Dictionary<int, int> MetaLevelXpD { get; set; } = [];

    /// <summary>Forgets all definitions, so that they can be loaded anew.</summary>
    public static void ResetDefinitions()
    {
        MetaFightD.Clear();
        MetaQuestD.Clear();
        MetaTechD.Clear();
        MetaRecipeD.Clear();
        MetaBuildingD.Clear();
        MetaSkillD.Clear();
        MetaDailyEventD.Clear();
        MetaItemsAllD.Clear();
        MetaUnitsD.Clear();
        MetaSpellsD.Clear();
        MetaSlotsD.Clear();
        MetaMedalPointsL = [];
        MetaOrderIndexL = [];
        MetaTraderSamTime = [];
        MetaTraderCarlosTime = [];
        MetaLevelXpD = [];
    }
}
