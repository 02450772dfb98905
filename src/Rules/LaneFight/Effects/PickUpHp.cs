using System.Numerics;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>Lies on the field until somebody who can use it steps on it.</summary>
internal sealed class PickUpHp(MatchController match, UnitObject parent, bool confuses, Vector2 place) : IFieldEffect
{
    private const float HealAmount = 150;
    private const float Reach = 1;
    private const float BetweenLooks = 0.1f;

    private float _untilLook;

    public bool Step(float time)
    {
        _untilLook -= time;
        if (_untilLook > 0)
            return true;
        _untilLook = BetweenLooks;

        bool isTaken = false;
        foreach (var unit in match.Sides[confuses ? 1 - parent.PlayerID : parent.PlayerID].Units)
        {
            bool canUse = confuses ? !unit.IsConfused : unit.Hp < unit.MaxHp;
            if (!unit.IsReady || unit.CardId == MatchController.KamikazeCardID || !canUse || Vector2.Distance(unit.Ground, place) >= Reach)
                continue;
            isTaken = true;
            if (confuses)
                unit.Confuse(match.Setup.Spell((int)SpellTypeE.Confuse)?.duration ?? 0);
            else
                unit.HealUnit(HealAmount);
        }

        return !isTaken;
    }
}
