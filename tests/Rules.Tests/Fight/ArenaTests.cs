/*
 * Runs every arena in ArenaNames.All through two checks. The first looks at the map alone: the
 * opponent's drop area and both gates must be open ground. The second plays a fight on it with
 * TestFight and looks at the units once a second. Both get their map from Load, which reads the
 * real content folder, so a changed arena file can fail them.
 */
using System.Numerics;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class ArenaTests
{
    public static TheoryData<string> Names => [.. ArenaNames.All];

    [Theory]
    [MemberData(nameof(Names))]
    public void Places_that_the_rules_use_can_be_stood_on(string name)
    {
        var arena = Load(name);
        var area = arena.OpponentArea;
        for (float x = area.MinX; x <= area.MaxX; x += 0.25f)
        {
            for (float z = area.MinZ; z <= area.MaxZ; z += 0.25f)
                Assert.True(arena.Ways.IsOpen(new(x, z)), $"The opponent may drop at {x}, {z}, where nobody can stand.");
        }
        Assert.True(arena.Ways.IsOpen(arena.LeftGate.At) && arena.Ways.IsOpen(arena.RightGate.At));
    }

    /// <summary>
    /// Two crowds that cannot fight each other meet on the bridges. Everybody must get through to the gate, keep off
    /// water and rocks, and not stand in one heap.
    /// </summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void Crowds_pass_each_other_and_reach_the_gates(string name)
    {
        // With a billion hit points neither gate can fall within the 40 seconds, so the fight goes
        // on for the whole watch.
        var fight = new TestFight(new() { LeftGateHp = 1e9f, RightGateHp = 1e9f },
            [Soldier(change: unit => { unit.numberofunits = 3; unit.attackrange = 1.5f; Walks()(unit); unit.ignore_ground = true; })], arena: Load(name));
        var ways = fight.Battle.Arena.Ways;
        // The sides start as mirror images: side 0 at (-12, -5) to (-9, 4), side 1 at (12, 5) to
        // (9, -4).
        for (int i = 0; i < 4; i++)
        {
            fight.Put(0, -12 + i, i * 3 - 5);
            fight.Put(1, 12 - i, 5 - i * 3);
        }
        float closest = 0;
        int looks = 0;
        for (int second = 0; second < 40; second++)
        {
            fight.Run(1);
            foreach (var unit in fight.Battle.Units)
            {
                Assert.True(ways.IsOpen(unit.Ground), $"{unit.SpawnId} stands at {unit.Ground} after {second} s.");
                float nearest = float.MaxValue;
                foreach (var other in fight.Battle.Units)
                {
                    if (other != unit)
                        nearest = MathF.Min(nearest, Vector2.Distance(unit.Ground, other.Ground));
                }
                // Each unit adds the distance to its nearest neighbour, once a second. A unit
                // alone would add float.MaxValue, so at least two must be on the field.
                closest += nearest;
                looks++;
            }
        }
        // These crowds cannot fight each other, so a started attack shows that the unit came
        // through to a gate.
        Assert.All(fight.Battle.Units.ToArray(), unit =>
            Assert.True(fight.Of(FightEventKind.AttackStarted, unit.SpawnId).Any(), $"{unit.SpawnId} of side {unit.Side} waits at {unit.Ground}."));
        Assert.True(closest / looks > 0.55f, $"Units stand {closest / looks:0.00} apart on average.");
    }

    private static Arena Load(string name)
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        // Climbs from the build output to the folder that holds the solution; without one, the
        // climb ends in a NullReferenceException.
        while (!File.Exists(Path.Combine(folder!.FullName, "Velmor.slnx")))
            folder = folder.Parent;
        return Arena.Load(Path.Combine(folder.FullName, "content", "arenas"), name);
    }
}
