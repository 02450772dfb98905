using System.Numerics;
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>A spell in the hand of the player who looks at a fight.</summary>
public interface ISpellCard
{
    /// <summary>Null for none.</summary>
    Spell_Conf? Spell { get; }

    /// <summary>Seconds until the spell can be cast again; 0 or less when it is ready.</summary>
    float SpellCooldown { get; }

    /// <summary>What it costs, where spells are paid with energy.</summary>
    int EnergyPrice => 0;

    CardVerdict JudgeSpell(Vector2 place);

    /// <summary>Whether anybody stands there whom the spell would change. Not every fight refuses to cast it without.</summary>
    bool FindsSomebody(Vector2 place) => JudgeSpell(place) != CardVerdict.NobodyThere;

    void CastSpell(Vector2 place);
}
