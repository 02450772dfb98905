/*
 * Looks up authored units, spells and fights by id, and keeps the UnitStats worked out for a pair
 * of kind and level, so that later calls skip the derivation.
 */
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>The authored numbers that fights are played with, worked out once for each kind and level.</summary>
public sealed class FightDefinitions(
    IReadOnlyDictionary<int, Unit_Conf> units,
    IReadOnlyDictionary<int, Spell_Conf> spells,
    IReadOnlyDictionary<int, Fight_Conf> fights)
{
    private readonly Dictionary<(int Kind, int Level), UnitStats> _unitsAtLevel = [];

    public UnitStats Unit(int kind, int level)
    {
        if (_unitsAtLevel.TryGetValue((kind, level), out var stats))
            return stats;
        if (!units.TryGetValue(kind, out var definition))
            throw new KeyNotFoundException($"No unit has the id {kind}.");
        return _unitsAtLevel[(kind, level)] = UnitStats.From(definition, level);
    }

    /// <summary>
    /// An unknown id gives null instead of throwing as Unit does; Battle.SetSpell stores that null
    /// to leave a side without a spell.
    /// </summary>
    public Spell_Conf? Spell(int id) => spells.GetValueOrDefault(id);

    public Fight_Conf? Fight(int id) => fights.GetValueOrDefault(id);
}
