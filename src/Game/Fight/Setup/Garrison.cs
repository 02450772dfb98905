using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>The units and the spell that the player takes into the next fight. It outlives scenes until the fight is over.</summary>
public static class Garrison
{
    public const int UnitSlots = DeckRules.MostUnits;

    /// <summary>With so many kinds, the player chooses; with fewer, all of them come along.</summary>
    public const int KindsToChoose = 9;

    private const int MostForgotten = 3;

    static Garrison()
    {
        Clear();
        GameLoop.OnReset(Clear);
    }

    /// <summary>0 is an empty place.</summary>
    public static int[] selectedUnits { get; private set; } = [];

    /// <summary>Fights take the first one.</summary>
    public static int[] selectedSpells { get; private set; } = [];

    /// <summary>Units that the player has researched.</summary>
    public static List<int> GarrisonAvailableUnitIds => [.. UnitController.PlayersUnits.Where(UnitController.IsResearched)];

    /// <summary>Units that the player may find yet.</summary>
    public static List<int> LockedUnitIds => [.. UnitController.PlayersUnits.Where(static unit => !UnitController.IsResearched(unit))];

    public static List<int> AvailableSpells => [.. Vars.MetaSpellsD.Keys.Order().Where(spell => PlayerData.GetValueForID(spell) > 0)];

    public static bool CanChoose => GarrisonAvailableUnitIds.Count >= KindsToChoose;

    /// <summary>Whoever has not learnt to cook spells takes the first one.</summary>
    public static bool CanChooseSpell => PlayerData.GetValueForID(QuestIds.questForSpellCraft) > 0;

    /// <summary>Enough units for a fight.</summary>
    public static bool AllUnitsSellected
    {
        get
        {
            int count = selectedUnits.Count(unit => unit != 0);
            return count == UnitSlots || (!CanChoose && count > 0);
        }
    }

    /// <summary>So many places are empty that the player has hardly forgotten just one.</summary>
    public static bool IsEmpty => CanChoose && selectedUnits.Count(unit => unit == 0) > MostForgotten;

    /// <summary>Fills the empty places with the units of the highest levels.</summary>
    public static void FillUp()
    {
        foreach (int unit in GarrisonAvailableUnitIds.OrderByDescending(UnitController.GetLevelForUnit))
            PickUnit(unit);
    }

    /// <summary>False: the unit is chosen already, unknown, or there is no place left.</summary>
    public static bool PickUnit(int unit)
    {
        int place = Array.IndexOf(selectedUnits, 0);
        if (place < 0 || selectedUnits.Contains(unit) || !GarrisonAvailableUnitIds.Contains(unit))
            return false;
        selectedUnits[place] = unit;
        return true;
    }

    /// <summary>False: all of the player's few units are needed.</summary>
    public static bool UnpickUnit(int unit)
    {
        int place = Array.IndexOf(selectedUnits, unit);
        if (place < 0 || !CanChoose)
            return false;
        selectedUnits[place] = 0;
        return true;
    }

    /// <summary>False: the player has none.</summary>
    public static bool PickSpell(int spell)
    {
        if (PlayerData.GetValueForID(spell) < 1)
            return false;
        selectedSpells[0] = spell;
        return true;
    }

    public static void UnPickSpell() => selectedSpells[0] = 0;

    internal static void Clear() => (selectedUnits, selectedSpells) = (new int[UnitSlots], new int[2]);
}
