/*
 * Guards that a fight can be repeated exactly: the same seed and commands must lead to the same
 * events, down to the last bit of each number. Play stages one crowded fight from a seed, and the
 * tests compare either its event lists or the short hash that Digest makes of them. Whatever
 * changes in Play or Digest, even the order of two writes, also changes the recorded hash, which
 * must then be recorded anew.
 */
using System.Numerics;
using System.Security.Cryptography;
using Velmor.Rules.Definitions;
using Zurazar;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class RepeatTests
{
    [Fact]
    public void Same_seed_and_commands_give_the_same_events()
    {
        var first = Play(7).Events;
        Assert.Equal(first, Play(7).Events);
        // A different seed must give a different fight; otherwise the equality above could hold
        // simply because the seed has no effect.
        Assert.NotEqual(first, Play(8).Events);
        Assert.True(first.Count > 300, $"Only {first.Count} events: the fight shows nothing.");
    }

    /// <summary>
    /// Recorded once. A change of the rules changes it, another processor must not: try with DOTNET_EnableFMA=0,
    /// DOTNET_EnableAVX2=0 and DOTNET_EnableHWIntrinsic=0.
    /// </summary>
    [Fact]
    public void Every_processor_plays_the_same_fight_to_the_last_bit() => Assert.Equal("C36A7E4C58B84DDB", Digest(Play(7)));

    /// <summary>
    /// Brings many rules into one fight, so that a deviation in one of them shows: squads, area
    /// damage, flying units, a spawner, spells, rocks to walk around, and a computer opponent with
    /// the same cards.
    /// </summary>
    private static TestFight Play(ulong seed)
    {
        // Kind 6107 is in no deck and costs no energy; it enters the fight only through 6103.
        var brood = new UnitMetaDataSpawnData { spawnunitid = 6107, numberofunits = 2, timefill = 6, timeempty = 2, randomspawn = true };
        Unit_Conf[] kinds =
        [
            Soldier(6101, unit => { unit.special = "Comrade"; unit.numberofunits = 3; Walks()(unit); }),
            Soldier(6102, unit => { unit.attackrange = 6; unit.aoe = 1; Walks(1.5f)(unit); }),
            Soldier(6103, unit => { unit.spawndata = brood; Walks(3)(unit); }),
            Soldier(6105, unit => { unit.flying = true; Walks()(unit); }),
            Soldier(6107, unit => { unit.energy = 0; Walks(2.3f)(unit); }),
        ];
        var spell = new Spell_Conf { id = (int)SpellTypeE.Burn, value = 5, duration = 3, area = 3, cooldown = 5 };
        int[] cards = [6101, 6102, 6103, 6105];
        var rocks = Open(new("rock", [new(-2, -2.2f), new(1, -3), new(1.7f, 1), new(-1, 2.1f)]), new("rock", [new(6, 3), new(8, 2.9f), new(7.3f, 6)]));
        var fight = new TestFight(new()
        {
            LeftDeck = new(cards, new int[4]),
            LeftSpell = spell.id,
            Opponent = new() { Units = [.. cards.Select(kind => (kind, 0))], SpellId = spell.id },
        }, kinds, [spell], rocks, seed);
        for (int turn = 0; turn < 60; turn++)
        {
            // The slot goes through 0 to 3 and the height through -3 to 3; turn 9 plays slot 1 at
            // 9 % 7 - 3 = -1. Refusals are ignored on purpose: a card that can't be paid or a
            // spell still cooling is refused equally in every run.
            fight.Battle.PlayCard(0, turn % 4, new Vector2(-3, turn % 7 - 3));
            fight.Battle.CastSpell(0, new(0, 0));
            fight.Run(1);
        }
        return fight;
    }

    /// <summary>
    /// Floats are written as their raw bytes, so a difference too small to see in print still
    /// changes the hash. After the events come the units still in the fight at its end.
    /// </summary>
    private static string Digest(TestFight fight)
    {
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        void Write(params ReadOnlySpan<float> numbers)
        {
            foreach (float number in numbers)
                writer.Write(number);
        }
        foreach (var happened in fight.Events)
        {
            writer.Write((int)happened.Kind);
            writer.Write(happened.Unit);
            Write(happened.Amount, happened.Fraction, happened.Point.X, happened.Point.Y, happened.Point.Z, happened.Shot.FlightTime, happened.Shot.Damage);
        }
        foreach (var unit in fight.Battle.Units)
            Write(unit.Hp, unit.Position.X, unit.Position.Y, unit.Position.Z, unit.Facing.X, unit.Facing.Y);
        // BinaryWriter hands numbers to the stream at once, so nothing needs flushing first. The
        // first 8 bytes of the hash give the 16 digits that are compared.
        return Convert.ToHexString(SHA256.HashData(bytes.ToArray()), 0, 8);
    }
}
