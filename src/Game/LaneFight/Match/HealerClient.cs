using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>
/// Shows what healers leave on the field. The host does not tell of it, but everybody knows when and where it drops one,
/// and it is gone once somebody next to it feels better, or worse.
/// </summary>
public sealed class HealerClient(ToldFight fight, FightDisplay display) : Component
{
    private const float Reach = 1.5f, Size = 0.9f;

    private readonly Dictionary<int, float> _since = [];
    private readonly List<(Node Node, Vector3 Place, bool Confuses)> _packs = [];

    protected override void OnStarted() => fight.Happened += Tell;

    protected override void OnFrame()
    {
        if (fight.Phase == BattlePhase.Over)
            return;
        foreach (var healer in display.Units.Values.Where(static unit => unit is { isAlive: true, Unit.IsReady: true }))
        {
            bool confuses = healer.unitId == Healer.ConfuseMageID;
            if (!confuses && healer.Unit.Stats.Special != UnitSpecial.Healer)
                continue;
            float since = _since.GetValueOrDefault(healer.spawnedId) + Time.Delta;
            _since[healer.spawnedId] = since > Healer.HealerPickupCreateTime ? 0 : since;
            if (since > Healer.HealerPickupCreateTime)
                Drop(healer, confuses);
        }
    }

    private void Drop(phUnitVisual healer, bool confuses)
    {
        var here = healer.Unit.Position;
        var place = display.Units.Values.Where(unit => unit != healer && unit.playerId == healer.playerId != confuses)
            .Select(static unit => unit.Unit.Position).Where(there => Vector3.Distance(there, here) <= 2 * healer.Unit.Stats.Attack.Range)
            .DefaultIfEmpty(here).MaxBy(there => Vector3.Distance(there, here));
        var node = ModelCatalogue.Get((int)(confuses ? SpellTypeE.Confuse : SpellTypeE.Heal)).CreateNode("Pack");
        (node.Position, node.Scale) = (display.Field.ToScene(new(place.X, place.Z)), new(Size));
        Node.AddChild(node);
        _packs.Add((node, node.Position, confuses));
        healer.Attack(isClose: true);
    }

    private void Tell(in FightEvent happened)
    {
        bool heals = happened is { Kind: FightEventKind.UnitHit, Amount: < 0 },
            confuses = happened is { Kind: FightEventKind.EffectShown, Id: (int)SpellTypeE.Confuse };
        if (!(heals || confuses) || !display.Units.TryGetValue(happened.Unit, out var unit))
            return;
        int taken = _packs.FindIndex(pack => pack.Confuses == confuses && Vector3.Distance(pack.Place, unit.Node.Position) < Reach);
        if (taken < 0)
            return;
        Node.AddChild(Effects.Cheer(_packs[taken].Place, 1));
        _packs[taken].Node.Destroy();
        _packs.RemoveAt(taken);
    }
}
