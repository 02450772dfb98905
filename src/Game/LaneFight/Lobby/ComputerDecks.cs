using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>What the computer fights with.</summary>
internal static class ComputerDecks
{
    private static readonly CardTypeE[] s_units =
    [
        CardTypeE.CookieSquadBody, CardTypeE.OrangeCatapult, CardTypeE.IceCreamGiant, CardTypeE.OrangeTankette, CardTypeE.KetchupCannon,
        CardTypeE.ShpaggetiSniper, CardTypeE.SquashGatling, CardTypeE.PumpkinBaloon, CardTypeE.BananaCopt, CardTypeE.Tank,
        CardTypeE.CoCoMan, CardTypeE.MeatBombsHrower, CardTypeE.IcecreamSplatCannon, CardTypeE.ShieldedVehicleSaltGun,
        CardTypeE.IceacreamShielded, CardTypeE.BeanOganjSistem, CardTypeE.Flamethrower, CardTypeE.MeatballTripleRocket, CardTypeE.FlyingGatlingGun,
    ];

    private static readonly CardTypeE[] s_easyUnits =
        [CardTypeE.CookieSquadBody, CardTypeE.OrangeCatapult, CardTypeE.OrangeTankette, CardTypeE.BananaCopt, CardTypeE.Tank, CardTypeE.MeatballTripleRocket];

    /// <summary>Who defends a village or a ship.</summary>
    private static readonly CardTypeE[] s_islanders =
    [
        CardTypeE.IceCreamGiant, CardTypeE.OrangeTankette, CardTypeE.KetchupCannon, CardTypeE.ShpaggetiSniper, CardTypeE.SquashGatling,
        CardTypeE.PumpkinBaloon, CardTypeE.BananaCopt, CardTypeE.Tank, CardTypeE.CoCoMan, CardTypeE.MeatBombsHrower,
    ];

    /// <summary>The computer leaves half of its places empty in an easy arena.</summary>
    private const int EasyCards = LaneSide.Cards / 2;

    private static readonly SpellTypeE[] s_spells = [SpellTypeE.Heal, SpellTypeE.Stun, SpellTypeE.AttackSpeed, SpellTypeE.Poison];

    public static (int[] Units, int[] Spells) For(int fight, bool isEasy = false)
    {
        // Somebody whose troops are known already.
        if (FightLaunch.Current is { EnemyUnits: { Count: > 0 } enemies, EnemySpell: var spell })
            return ([.. enemies.Select(static enemy => enemy.Kind).Take(LaneSide.Cards)], spell > 0 ? [spell] : []);
        if (fight >= FightIds.FirstGeneral && Vars.MetaFightD.GetValueOrDefault(fight) is { } defined)
            return ([.. defined.units.Select(unit => unit.id).Take(LaneSide.Cards)], [.. defined.spells.Select(spell => spell.id).Take(LaneSide.Spells)]);
        CardTypeE[] kinds = isEasy ? s_easyUnits : fight == LaneFightKinds.Arena ? s_units : s_islanders;
        SpellTypeE[] spells = fight == LaneFightKinds.Arena ? [.. s_spells] : [.. s_spells, SpellTypeE.Fear, SpellTypeE.Confuse];
        Random.Shared.Shuffle(spells);
        return ([.. Random.Shared.GetItems(kinds, isEasy ? EasyCards : LaneSide.Cards).Select(unit => (int)unit)],
            [.. spells.Take(LaneSide.Spells).Select(spell => (int)spell)]);
    }
}
