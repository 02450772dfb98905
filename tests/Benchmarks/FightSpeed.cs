/*
 * Measures how fast the fight simulation steps and how much memory it allocates, once per arena.
 * Run lets Crowd fill a battle with units of both sides, then calls Play twice: first to settle
 * the fight, then for the measured stretch. The attack counter hangs on the battle's event, so it
 * covers both calls and has to be reset between them.
 */
using System.Diagnostics;
using System.Globalization;
using System.Numerics;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Benchmarks;

/// <summary>Sixty units that walk, fight and cross bridges, far more than any fight brings.</summary>
internal static class FightSpeed
{
    private const int Units = 60;
    private const int Seconds = 300;

    public static void Run()
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        foreach (string name in ArenaNames.All)
        {
            var battle = Crowd(Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), name));
            int attacks = 0;
            battle.Happened += (in FightEvent happened) => attacks += happened.Kind == FightEventKind.AttackStarted ? 1 : 0;
            // Sixty simulated seconds go by unmeasured, so that start-up costs and the first clash
            // stay out of the figures.
            Play(battle, 60);
            attacks = 0;
            // Counts what this thread allocates, and that includes Play's own generator.
            long before = GC.GetAllocatedBytesForCurrentThread();
            var watch = Stopwatch.StartNew();
            Play(battle, Seconds);
            watch.Stop();
            long allocated = GC.GetAllocatedBytesForCurrentThread() - before;
            Console.WriteLine(
                $"{name,-22} {battle.Units.Length} units  {attacks / (float)Seconds,3:0} attacks a second  "
                + $"{Seconds / watch.Elapsed.TotalSeconds,6:0} times real time  {allocated} bytes allocated");
        }
    }

    private static Battle Crowd(Arena arena)
    {
        static Unit_Conf Unit(int id, float range, float speed, float area, bool flies) => new()
        {
            id = id,
            maxlevel = 1,
            numberofunits = 1,
            maxhp = int.MaxValue,
            damage = 5,
            attackspeed = 1,
            projectilespeed = 12,
            attackrange = range,
            movespeed = speed,
            aoe = area,
            flying = flies,
        };
        Unit_Conf[] kinds = [Unit(1, 2, 2, 0, false), Unit(2, 7, 1.5f, 0, false), Unit(3, 5, 1.8f, 2, false), Unit(4, 4, 2.5f, 0, true)];
        var definitions = new FightDefinitions(kinds.ToDictionary(unit => unit.id), new Dictionary<int, Spell_Conf>(), new Dictionary<int, Fight_Conf>());
        // Together with the units' huge hit points, these limits keep the clock and the gates from
        // ending the fight before it is measured.
        var battle = new Battle(definitions, arena, new() { Duration = float.MaxValue, LeftGateHp = float.MaxValue, RightGateHp = float.MaxValue }, 1);
        // Sides alternate and kinds change every two units: i = 5 gives side 1, kind 3, x = 9 and
        // second coordinate 0.
        for (int i = 0; i < Units; i++)
            battle.Spawn(i % 2, 1 + i / 2 % kinds.Length, 0, new((i % 2 == 0 ? -1 : 1) * (4 + i % 8), i % 11 - 5));
        return battle;
    }

    private static void Play(Battle battle, int seconds)
    {
        // The fixed seed gives each call the same sequence of orders, which keeps runs comparable.
        var random = new FightRandom(1);
        for (int step = 0; step < seconds * Battle.StepsPerSecond; step++)
        {
            // Orders keep everybody on the move: a crowd that stands and strikes would be too easy.
            if (step % 10 == 0)
                battle.Units[random.Below(battle.Units.Length)].OrderMove(new Vector2(random.Between(-12, 12), random.Between(-6, 6)));
            battle.Step();
        }
    }
}
