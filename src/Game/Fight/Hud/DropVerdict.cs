using System.Numerics;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>Whether a card may be dropped somewhere, and if not, why.</summary>
public enum DropVerdict
{
    Fine,
    NotYet,
    NoEnergy,
    TooFar,
    Blocked,
}

public static class Drops
{
    public static DropVerdict Judge(this Battle battle, int slot, Vector2 place)
    {
        if (battle.CardOf(0, slot) is not { } card || !battle.CanPlayCards || battle.Phase == BattlePhase.Over)
            return DropVerdict.NotYet;
        if (!battle.CanDrop(0, slot, place))
        {
            var ways = battle.Arena.Ways;
            bool isOpen = card.Flies ? ways.IsInside(place) : ways.IsOpen(place);
            return isOpen ? DropVerdict.TooFar : DropVerdict.Blocked;
        }
        return card.Energy > battle.Side(0).Energy ? DropVerdict.NoEnergy : DropVerdict.Fine;
    }

    /// <summary>The key of the text that tells the player what is wrong.</summary>
    public static string TextKey(this DropVerdict verdict) => verdict switch
    {
        DropVerdict.NotYet => "fight_drop_wait",
        DropVerdict.NoEnergy => "fight_drop_energy",
        DropVerdict.TooFar => "fight_drop_far",
        _ => "fight_drop_blocked",
    };
}
