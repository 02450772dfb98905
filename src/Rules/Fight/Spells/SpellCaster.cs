/*
 * Plans and casts the spell of the computer's plan, over and over. Step waits for a moment held in
 * _castAt, picks a unit through ChooseTarget and casts at its place on the ground; Hurry brings
 * that moment forward.
 */
using Zurazar;

namespace Velmor.Rules.Fight;

/// <summary>Casts the computer's spell again and again on the unit that it suits best.</summary>
internal sealed class SpellCaster(Battle battle, int side, OpponentPlan plan)
{
    /// <summary>
    /// Null means that no cast is planned; the next Step then plans one.
    /// </summary>
    private double? _castAt;
    /// <summary>
    /// Keeps a missing spell from being reported at each step.
    /// </summary>
    private bool _failed;

    public void Step()
    {
        if (plan.SpellId is 0 or -1 || _failed)
            return;
        if (battle.Definitions.Spell(plan.SpellId) is not { } spell)
        {
            _failed = true;
            battle.Setup.Report($"FAILED TO LOAD SPELL, ID {plan.SpellId}");
            return;
        }
        // Set once per cast, so cooldown and reaction are not added anew at each step.
        _castAt ??= battle.Now + spell.cooldown + ComputerOpponent.Reaction(battle, plan);
        if (!battle.IsDue(_castAt.Value))
            return;
        // Cleared before the search, so finding no target also costs a whole new wait.
        _castAt = null;
        if (ChooseTarget(spell.friend ? side : 1 - side) is { } target)
            battle.CastFreely(plan.SpellId, side, target.Ground);
    }

    /// <summary>
    /// Time 0 has passed already, and being set it stops Step from planning a later one.
    /// </summary>
    public void Hurry() => _castAt = 0;

    private FightUnit? ChooseTarget(int targetSide)
    {
        List<FightUnit> candidates = [];
        foreach (var unit in battle.Units)
        {
            if (unit.Side == targetSide && unit.IsAlive)
                candidates.Add(unit);
        }
        // The ranges rest on the numeric order of SpellTypeE. Units that cannot walk are left out
        // where the spell acts on movement.
        IEnumerable<FightUnit> ranked = (SpellTypeE)plan.SpellId switch
        {
            >= SpellTypeE.Smoke and <= SpellTypeE.Regeneration => candidates.OrderByDescending(unit => unit.Hp),
            SpellTypeE.Slow or SpellTypeE.Root or SpellTypeE.SpeedUp => candidates.Where(CanWalk).OrderBy(unit => unit.Position.X),
            SpellTypeE.Stun or SpellTypeE.Fear => candidates.Where(CanWalk).OrderByDescending(unit => unit.Position.X),
            >= SpellTypeE.Burst and <= SpellTypeE.Poison => candidates.OrderBy(unit => unit.Hp),
            _ => candidates,
        };
        var best = ranked.ToList();
        return best.Count == 0 ? null : best[battle.Random.Below(Math.Min(best.Count - 1, plan.SpellPrecision))];
    }

    private static bool CanWalk(FightUnit unit) => unit.Stats.MoveSpeed > 0;
}
