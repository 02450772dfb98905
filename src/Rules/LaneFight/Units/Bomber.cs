using System.Numerics;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>Stands at its place until it has charged, calls a plane, and leaves a bomb.</summary>
internal sealed class Bomber(MatchController match, UnitObject unit)
{
    private const float AtCheckPoint = 0.5f;

    private float _charged;
    private bool? _told;

    public void Step(float time)
    {
        float near = unit.Logic.HasAttackTarget ? unit.AttackRange : AtCheckPoint;
        bool charges = unit.Logic.IsAttacking || Vector2.Distance(unit.Ground, unit.Logic.CheckPoint) <= near;
        Tell(charges);
        _charged = charges ? _charged + time : 0;
        if (_charged <= unit.AttackSpeed)
            return;

        _charged = 0;
        match.Broadcast(NetworkActionE.CallBomber, new()
        {
            PlayerID = unit.PlayerID,
            CardID = (byte)unit.CardId,
            SpawnPosition = MatchController.Position(unit.Ground),
            Range = unit.AttackRange,
        });
        match.Add(new TheBomb(match, unit, this));
    }

    public void Recall() => _charged = 0;

    /// <summary>The bomb is down, and the next charge begins.</summary>
    public void Exploded()
    {
        _told = null;
        Tell(true);
        _charged = 0;
    }

    private void Tell(bool charges)
    {
        if (_told == charges)
            return;
        _told = charges;
        match.Broadcast(
            NetworkActionE.ChargeBomber, new() { PlayerID = unit.PlayerID, CardID = (byte)unit.CardId, Charged = charges });
    }
}
