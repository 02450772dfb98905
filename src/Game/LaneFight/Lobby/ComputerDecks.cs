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

    private static readonly SpellTypeE[] s_spells = [SpellTypeE.Heal, SpellTypeE.Stun, SpellTypeE.AttackSpeed, SpellTypeE.Poison];

    /// <summary>On islands somebody may bring the same one twice.</summary>
    private static readonly SpellTypeE[] s_islandSpells = [.. s_spells, SpellTypeE.Fear, SpellTypeE.Confuse];

    /// <param name="spellCount">How many the player brings: in the arena the computer has no more of anything.</param>
    public static (int[] Units, int[] Spells) For(int fight, int spellCount = LaneSide.Spells, bool isEasy = false)
    {
        // Somebody whose troops are known already.
        if (FightLaunch.Current is { EnemyUnits: { Count: > 0 } enemies, EnemySpell: var spell })
            return ([.. enemies.Select(static enemy => enemy.Kind).Take(LaneSide.Cards)], spell > 0 ? [spell] : []);
        if (fight >= FightIds.FirstGeneral && Vars.MetaFightD.GetValueOrDefault(fight) is { } defined)
            return ([.. defined.units.Select(unit => unit.id).Take(LaneSide.Cards)], [.. defined.spells.Select(spell => spell.id).Take(LaneSide.Spells)]);
        if (fight != LaneFightKinds.Arena)
            return (Draw(s_islanders), [.. Random.Shared.GetItems(s_islandSpells, LaneSide.Spells).Select(static spell => (int)spell)]);

        int[] units = isEasy ? Draw(s_easyUnits) : DrawKnown();
        // An easy opponent leaves every second place empty.
        for (int i = 1; isEasy && i < units.Length; i += 2)
            units[i] = 0;
        SpellTypeE[] spells = [.. s_spells];
        Random.Shared.Shuffle(spells);
        return (units, [.. spells.Take(spellCount).Select(static spell => (int)spell)]);
    }

    /// <summary>Kinds that the player knows, too, and none more often than he must have it himself.</summary>
    private static int[] DrawKnown()
    {
        int[] known = [.. s_units.Select(static unit => (int)unit).Where(UnitController.IsResearched)];
        if (known.Length == 0)
            return Draw(s_units);
        Random.Shared.Shuffle(known);
        return LaneSide.Fill(known);
    }

    private static int[] Draw(CardTypeE[] kinds) => [.. Random.Shared.GetItems(kinds, LaneSide.Cards).Select(static unit => (int)unit)];
}
