using System.Numerics;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Zurazar;

namespace Velmor.Rules.LaneFight;

/// <summary>A side's gate. When it falls the side has lost.</summary>
public sealed class BaseGate : ITarget
{
    /// <summary>The unit number by which orders and messages name a gate.</summary>
    public const int UnitId = 1000;

    public const float StartHP = 1000;

    private readonly MatchController _match;
    private readonly GateSite _site;

    internal BaseGate(MatchController match, int side, GateSite site) => (_match, PlayerID, _site) = (match, side, site);

    public int PlayerID { get; }

    public float HP { get; private set; } = StartHP;

    /// <summary>As strong as whoever leads the enemy in a fight for an area.</summary>
    public void BossFightvalues()
    {
        int boss = _match.Setup.FightId switch
        {
            FightIds.FirstGuidedFight or FightIds.MeadowFight or FightIds.LastOfCoast => (int)CardTypeE.MeatballDevilVehicle,
            9506 => (int)CardTypeE.CookieSquadGatlingHotFire,
            9509 or FightIds.LastOfBuffet => (int)CardTypeE.SaltyBomber,
            _ => 0,
        };
        if (_match.Setup.Unit(boss) is { } leader)
            HP = leader.Maxhp;
    }

    public Vector2 Ground => _site.At;

    public bool IsGone => HP <= 0;

    public Vector2 SeenFrom(Vector2 place) => _site.SeenFrom(place);

    internal void TakeDamage(float damage)
    {
        if (IsGone || _match.IsOver)
            return;
        HP -= damage;
        _match.Sides[1 - PlayerID].DamageDealt += damage;
        _match.Broadcast(NetworkActionE.Health, new() { PlayerID = PlayerID, UnitID = UnitId, UnitHealth = HP });
        if (IsGone)
            _match.End(PlayerID);
    }
}
