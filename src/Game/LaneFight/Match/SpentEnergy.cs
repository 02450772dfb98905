using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;

namespace Velmor.LaneFight;

/// <summary>Shows over units that have just come what their card has cost: also the enemy's, whose energy nobody sees.</summary>
public sealed class SpentEnergy(ToldFight fight, FightDisplay display) : Component
{
    private double _shownAt;
    private int _shownKind;

    protected override void OnStarted() => fight.Happened += Tell;

    private void Tell(in FightEvent happened)
    {
        if (happened.Kind != FightEventKind.UnitReady || fight.Find(happened.Unit) is not { Stats: { Energy: > 0 } stats } unit)
            return;
        // The units of a card come together, and have cost once.
        bool isShown = stats.Kind == _shownKind && fight.Now - _shownAt < 1;
        (_shownAt, _shownKind) = (fight.Now, stats.Kind);
        if (isShown)
            return;
        var price = new Price(stats.Energy) { Pin = display.ToInterface(display.Field.ToScene(new(unit.Position.X, unit.Position.Z))) };
        UiRoot.OfOrder(0).Add(price);
        Motion.Run(price, 1, t => (price.Offset, price.Opacity) = (new SKPoint(0, -70 * t), MathF.Min(1, (1 - t) * 3)), price.Destroy);
    }

    private sealed class Price : Widget
    {
        private const float Radius = 15;

        private readonly int _energy;

        public Price(int energy)
        {
            _energy = energy;
            Width = Height = 2 * Radius;
        }

        protected override bool IsPainted => true;

        protected override float Bleed => 4;

        protected override void Paint(SKCanvas canvas) => canvas.EnergyGem(Radius, Radius, Radius, _energy);
    }
}
