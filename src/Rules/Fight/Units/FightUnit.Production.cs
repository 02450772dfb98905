using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>Units that bring further units.</summary>
public partial class FightUnit
{
    private float fillsFor;
    private bool isProducing;
    private int leftToProduce;
    private double nextProductAt;

    private void StartFilling(ProductionStats production)
    {
        fillsFor = production.FillTime;
        StartCharge(production.FillTime, production.FullTime, production.EmptyTime);
    }

    private void Produce(ProductionStats production)
    {
        if (!isProducing)
        {
            fillsFor -= Battle.StepTime;
            if (fillsFor > -TimerEnd)
                return;
            fillsFor += production.FillTime;
            isProducing = true;
            leftToProduce = production.Count;
            nextProductAt = Battle.Now;
        }
        if (!Battle.IsDue(nextProductAt))
            return;
        if (leftToProduce > 0)
        {
            leftToProduce--;
            nextProductAt += production.EmptyTime / production.Count;
            Battle.Spawn(Side, production.Kind, Stats.Level, PlaceOfProduct(production), Facing);
            return;
        }
        isProducing = false;
        StartCharge(production.FillTime, production.FullTime, production.EmptyTime);
    }

    private Vector2 PlaceOfProduct(ProductionStats production)
    {
        if (production.Scattered)
        {
            var (sin, cos) = MathF.SinCos(Battle.Random.Between(0, MathF.Tau));
            return Ground + new Vector2(cos, sin);
        }
        return Ground + Facing * production.Ahead + new Vector2(Facing.Y, -Facing.X) * production.Aside;
    }
}
