using System.Numerics;
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>The cards of the player who looks at a fight.</summary>
public interface IHand
{
    /// <summary>How many cards lie in it at most.</summary>
    int Slots { get; }

    /// <summary>The card that comes next; null when none waits.</summary>
    UnitStats? Next { get; }

    /// <summary>Whole points. Units that make others may drive it below 0.</summary>
    int Energy { get; }

    /// <summary>Seconds gathered towards the next point.</summary>
    float EnergyTimer { get; }

    /// <summary>The player's spell; null for none.</summary>
    Spell_Conf? Spell { get; }

    /// <summary>Seconds until the spell can be cast again; 0 or less when it is ready.</summary>
    float SpellCooldown { get; }

    /// <summary>The unit that a slot would bring; null when it is empty.</summary>
    UnitStats? Card(int slot);

    /// <summary>What is to be expected of a card dropped there, as far as this side of the fight can tell.</summary>
    CardVerdict Judge(int slot, Vector2 place);

    CardVerdict JudgeSpell(Vector2 place);

    /// <summary>Drops a card on the field.</summary>
    void Play(int slot, Vector2 place);

    void CastSpell(Vector2 place);
}
