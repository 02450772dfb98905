using Velmor.Rules.Definitions;

namespace Velmor.Model;

/// <summary>Finds spell definitions.</summary>
public static class SpellsDataHelper
{
    public static Spell_Conf? GetSpellByID(int pId) => Vars.MetaSpellsD.GetValueOrDefault(pId);
}
