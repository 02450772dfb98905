using System.Numerics;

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

    int MostEnergy { get; }

    /// <summary>Seconds gathered towards the next point.</summary>
    float EnergyTimer { get; }

    /// <summary>One place for each spell that the player may bring.</summary>
    IReadOnlyList<ISpellCard> Spells { get; }

    /// <summary>The unit that a slot would bring; null when it is empty.</summary>
    UnitStats? Card(int slot);

    /// <summary>What is to be expected of a card dropped there, as far as this side of the fight can tell.</summary>
    CardVerdict Judge(int slot, Vector2 place);

    /// <summary>Drops a card on the field.</summary>
    void Play(int slot, Vector2 place);
}
