/*
 * Brings further units in cycles. GetReady calls StartFilling once; from then on FinishStep calls
 * Produce, which counts the filling down, spawns a batch one by one and starts the charge anew.
 * While a batch is under way, _isProducing also keeps Move from walking.
 */
using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>Units that bring further units.</summary>
public partial class FightUnit
{
    private float _fillsFor;
    private bool _isProducing;
    private int _leftToProduce;
    private double _nextProductAt;

    private void StartFilling(ProductionStats production)
    {
        _fillsFor = production.FillTime;
        StartCharge(production.FillTime, production.FullTime, production.EmptyTime);
    }

    private void Produce(ProductionStats production)
    {
        if (!_isProducing)
        {
            _fillsFor -= Battle.StepTime;
            if (_fillsFor > -TimerEnd)
                return;
            // Added, not set, so that what the last step overshot shortens the next filling.
            _fillsFor += production.FillTime;
            _isProducing = true;
            _leftToProduce = production.Count;
            _nextProductAt = Battle.Now;
        }
        if (!Battle.IsDue(_nextProductAt))
            return;
        if (_leftToProduce > 0)
        {
            _leftToProduce--;
            // With an EmptyTime of 3 and a Count of 3, units are due at 0, 1 and 2 seconds, and
            // the batch ends at 3.
            _nextProductAt += production.EmptyTime / production.Count;
            Battle.Spawn(Side, production.Kind, Stats.Level, PlaceOfProduct(production), Facing);
            return;
        }
        _isProducing = false;
        StartCharge(production.FillTime, production.FullTime, production.EmptyTime);
    }

    private Vector2 PlaceOfProduct(ProductionStats production)
    {
        if (production.Scattered)
            return Ground + Compass.Direction(Battle.Random.Between(0, MathF.Tau));
        return Ground + Facing * production.Ahead + new Vector2(Facing.Y, -Facing.X) * production.Aside;
    }
}
