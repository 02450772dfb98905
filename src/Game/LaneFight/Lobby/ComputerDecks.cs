using Velmor.Model;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>What the computer fights with.</summary>
internal static class ComputerDecks
{
    private const int FirstDefinedFight = 9401;

    private static readonly CardTypeE[] s_units =
    [
        CardTypeE.CookieSquadBody, CardTypeE.OrangeCatapult, CardTypeE.IceCreamGiant, CardTypeE.OrangeTankette, CardTypeE.KetchupCannon,
        CardTypeE.ShpaggetiSniper, CardTypeE.SquashGatling, CardTypeE.PumpkinBaloon, CardTypeE.BananaCopt, CardTypeE.Tank,
        CardTypeE.CoCoMan, CardTypeE.MeatBombsHrower, CardTypeE.IcecreamSplatCannon, CardTypeE.ShieldedVehicleSaltGun,
        CardTypeE.IceacreamShielded, CardTypeE.BeanOganjSistem, CardTypeE.Flamethrower, CardTypeE.MeatballTripleRocket, CardTypeE.FlyingGatlingGun,
    ];

    private static readonly SpellTypeE[] s_spells = [SpellTypeE.Heal, SpellTypeE.Stun, SpellTypeE.AttackSpeed, SpellTypeE.Poison];

    public static (int[] Units, int[] Spells) For(int fight)
    {
        if (fight >= FirstDefinedFight && Vars.MetaFightD.GetValueOrDefault(fight) is { } defined)
            return ([.. defined.units.Select(unit => unit.id).Take(LaneSide.Cards)], [.. defined.spells.Select(spell => spell.id).Take(LaneSide.Spells)]);
        var units = Random.Shared.GetItems(s_units, LaneSide.Cards);
        Random.Shared.Shuffle(s_spells);
        return ([.. units.Select(unit => (int)unit)], [.. s_spells.Take(LaneSide.Spells).Select(spell => (int)spell)]);
    }
}
