using System.Numerics;

namespace Velmor.Rules.LaneFight;

public sealed partial class MatchController
{
    private const float GroupRoom = 0.8f;

    /// <summary>Sends the units of a card to a point, where they stand in a half circle.</summary>
    private void NewCheckpoints(int number, int card, Vector2 point)
    {
        var side = Sides[number];
        FormGroup(side, card, Ways.Nearest(point));
        foreach (var unit in Group(side, card))
        {
            if (unit.MoveSpeed > 0 && OrdersCount(number))
                unit.Logic.OrderMove();
            unit.Bomber?.Recall();
        }
    }

    private void AttackSpecificEnemy(int number, int card, int enemyNumber)
    {
        var side = Sides[number];
        var group = Group(side, card).ToList();
        var enemy = Sides[1 - number].Units.FindLast(u => u.UnitID == enemyNumber);
        ITarget target = enemyNumber != BaseGate.UnitId && enemy != null ? enemy : Sides[1 - number].Gate;
        foreach (var unit in group)
        {
            // A tower that cannot reach it keeps the others from leaving it alone, too.
            if (unit.MoveSpeed <= 0 && unit.Logic.DistanceTo(target) > unit.AttackRange)
                return;
            unit.Logic.UnsetAttackTarget();
            if (OrdersCount(number))
                unit.Logic.OrderAttack();
        }

        foreach (var unit in group)
            unit.Logic.SetAttackTarget(target);
    }

    /// <summary>The computer's units decide for themselves; its orders only say where they gather.</summary>
    private bool OrdersCount(int side) => side == 0 || Setup.HasGuest;

    private static IEnumerable<UnitObject> Group(LaneSide side, int card) => side.Units.Where(u => u.CardId == card);

    /// <summary>
    /// Places a card's units in a half circle that is open towards where they go. Without a centre each makes room from
    /// where it stands: units of one card appear on one spot.
    /// </summary>
    private static void FormGroup(LaneSide side, int card, Vector2? centre)
    {
        var group = Group(side, card).ToList();
        if (group.Count == 0)
            return;

        var way = (centre ?? group[0].Ground) - group[0].Ground;
        float heading = MathF.Atan2(way.X, way.Y);
        int placed = group.Count <= 2 ? group.Count : group.Count - 1;
        int gaps = Math.Max(1, group.Count - 2);
        // Whole degrees: the half circle stays open by what the division leaves.
        float step = 180 / gaps * MathF.PI / 180;
        for (int i = 0; i < group.Count; i++)
        {
            var unit = group[i];
            var offset = group.Count == 1 || i >= placed
                ? Vector2.Zero
                : new Vector2(MathF.Cos(heading + i * step), MathF.Sin(heading + i * step)) * (GroupRoom * gaps);
            unit.Logic.GoTo((centre ?? unit.Ground) + offset);
            if (centre == null)
                unit.Logic.StandBy();
        }
    }
}
