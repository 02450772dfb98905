using System.Numerics;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;

namespace Velmor.LaneFight;

/// <summary>Shows how troops are led, until the player has done it once: whoever has only read of it forgets it in the heat.</summary>
public sealed class FirstOrder(ToldFight fight, FightDisplay display) : Component
{
    private const string Given = "lane_order";

    /// <summary>Seconds for which the two sides must have met: first the player looks at them.</summary>
    private const float Patience = 2;

    /// <summary>And seconds after which he has seen it for this time.</summary>
    private const float Shows = 10;

    private const float Near = 8;

    private Ph_TutorialFingerPointer? _finger;
    private phUnitVisual? _own, _enemy;
    private float _since, _shown;

    protected override void OnStarted()
    {
        if (StoredSettings.GetInt(Given) > 0)
        {
            Enabled = false;
            return;
        }
        var orders = SceneManager.FindComponent<UnitOrders>()!;
        orders.Given += (_, _, _, _) =>
        {
            StoredSettings.Set(Given, 1);
            Enabled = false;
            Rest();
        };
        _finger = Ph_TutorialFingerPointer.Show(() => PlaceOf(_own), () => PlaceOf(_enemy), null,
            () => _since < Patience || orders.IsGiving || Ph_SinglePlayerDeckHandler.playerDraggingCard || phSpellCardMover.isDraggingSpell);
    }

    protected override void OnFrame()
    {
        var troops = display.Units.Values.Where(static unit => unit is { isAlive: true, Unit.IsReady: true }).ToLookup(static unit => unit.IsOwn);
        _own = troops[true].Where(unit => fight.TakesOrders(unit.Unit)).MinBy(unit => Way(unit, display.GateMiddle(1 - fight.OwnSide)));
        _enemy = _own is null ? null : troops[false].Where(unit => fight.IsSeen(unit.Unit)).MinBy(unit => Way(unit, _own.Node.Position));
        bool haveMet = fight.Phase == BattlePhase.Running && _enemy is not null && Way(_enemy, _own!.Node.Position) < Near;
        _since = haveMet ? _since + Time.Delta : 0;
        _shown += _since > Patience ? Time.Delta : 0;
        if (_shown < Shows)
            return;
        Enabled = false;
        Rest();
    }

    protected override void OnDestroyed() => Rest();

    private static float Way(phUnitVisual unit, Vector3 place) => Vector3.Distance(unit.Node.Position, place);

    private SKPoint? PlaceOf(phUnitVisual? unit) => unit is { isAlive: true } ? display.ToInterface(unit.Middle) : null;

    private void Rest()
    {
        if (_finger.Exists())
            _finger.Destroy();
        _finger = null;
    }
}
