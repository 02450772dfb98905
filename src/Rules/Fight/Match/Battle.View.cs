/*
 * Offers the battle through IFight with side 0 as the viewer, mostly by forwarding to the battle's
 * own members. Orders go through Own, so an id that is unknown or belongs to the enemy does
 * nothing.
 */
using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>The battle as the player of side 0 sees it.</summary>
public sealed partial class Battle : IFight
{
    private const int Viewer = 0;

    private readonly PlayerHand _hand;

    FightTypeEnum IFight.Type => Setup.Type;

    int IFight.FightId => Setup.FightId;

    int IFight.OwnSide => Viewer;

    IHand IFight.Hand => _hand;

    GateHealth IFight.Gate(int side) => new(Side(side).GateHp, Side(side).GateStartHp);

    IFightUnit? IFight.Find(int spawnId) => Find(spawnId);

    IEnumerable<KindStatistics> IFight.Statistics(int side) => Side(side).Statistics.Values;

    IEnumerable<int> IFight.ExpectedKinds(int side)
    {
        var kinds = side != Viewer && _opponent is not null ? Setup.Opponent!.ComingKinds : Side(side).Deck?.All ?? [];
        // Adds what the expected units produce themselves, one step deep. Level 0 serves only to
        // look up the produced kind.
        return kinds.Concat(kinds.Select(kind => StatsOf(kind, 0).Production?.Kind).OfType<int>()).Distinct();
    }

    void IFight.Move(int spawnId, Vector2 place) => Own(spawnId)?.OrderMove(place);

    void IFight.Attack(int spawnId, int? enemy)
    {
        // No enemy means the gate; an id that Find does not know gives no order at all, rather
        // than falling back to the gate.
        if (enemy is null)
            Own(spawnId)?.OrderAttackOnGate();
        else if (Find(enemy.Value) is { } target)
            Own(spawnId)?.OrderAttack(target);
    }

    void IFight.Surrender() => Surrender(Viewer);

    private FightUnit? Own(int spawnId) => Find(spawnId) is { Side: Viewer } unit ? unit : null;
}
