/*
 * Sets up a battle from a few unit and spell settings, advances it step by step and keeps the
 * events it reports. The constructor builds definitions and arena, listens to the battle and
 * starts it. A test then places units with Put, lets time pass with Run, and reads the units
 * themselves or the recorded events through Of. The battle takes no step between calls to Run, so
 * orders and hits given there fall in the same moment.
 */
using System.Numerics;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.Tests.Fight;

/// <summary>A fight on open ground whose units a test makes up, with everything that happened in it.</summary>
internal sealed class TestFight
{
    public const float Step = Battle.StepTime;

    public TestFight(FightSetup? setup = null, Unit_Conf[]? units = null,
        Spell_Conf[]? spells = null, Arena? arena = null, ulong seed = 1, bool isRunning = true)
    {
        // Units and spells are keyed by id, so two with the same id make ToDictionary throw.
        var definitions = new FightDefinitions(
            (units ?? [Soldier()]).ToDictionary(unit => unit.id), (spells ?? []).ToDictionary(spell => spell.id), new Dictionary<int, Fight_Conf>());
        Battle = new(definitions, arena ?? Open(), setup ?? new(), seed);
        // Listening begins before StartMatch, so that Events also holds whatever the start
        // reports.
        Battle.Happened += (in FightEvent happened) => Events.Add(happened);
        if (isRunning)
            Battle.StartMatch();
    }

    public Battle Battle { get; }
    public List<FightEvent> Events { get; } = [];

    /// <summary>A unit that stands and strikes for 10 once a second at a reach of 2.</summary>
    public static Unit_Conf Soldier(int id = 6104, Action<Unit_Conf>? change = null)
    {
        var unit = new Unit_Conf
        {
            id = id,
            maxhp = 100,
            lvl_maxhp = 200,
            damage = 10,
            lvl_damage = 10,
            attackrange = 2,
            lvl_attackrange = 2,
            attackspeed = 1,
            lvl_attackspeed = 1,
            projectilespeed = 100,
            energy = 1,
            maxlevel = 10,
            numberofunits = 1,
            lvl_numberofunits = 1,
        };
        // Runs last, so a test can override any of the values above, the id included.
        change?.Invoke(unit);
        return unit;
    }

    public static Action<Unit_Conf> Walks(float speed = 2) => unit => unit.movespeed = unit.lvl_movespeed = speed;

    public static Arena Open(params Obstacle[] obstacles)
    {
        // With way -1 the places are mirrored: -6, 1, 6 and 10 become 6, -1, -6 and -10.
        static DropLines Drops(int way) => new([At(-6 * way), At(1 * way), At(6 * way)], At(10 * way), 0);
        static Line At(float x) => new(new(x, -8), new(x, 8));
        return new()
        {
            Name = "Open",
            Theme = "test",
            HalfLength = 20,
            HalfDepth = 8,
            CameraLeft = -20,
            CameraRight = 20,
            LeftGate = new(new(-18, 0), 4, ""),
            RightGate = new(new(18, 0), 4, ""),
            LeftDrops = Drops(1),
            RightDrops = Drops(-1),
            OpponentArea = new(2, 18, -6, 6),
            Obstacles = obstacles,
        };
    }

    public FightUnit Put(int side, float x, float z = 0, int kind = 6104, int level = 0) =>
        Battle.Spawn(side, kind, level, new Vector2(x, z));

    public TestFight Run(double seconds)
    {
        // Rounded, because a step time multiplied back may come out just under 1, and a bare cast
        // would then run no step.
        for (int step = 0; step < (int)Math.Round(seconds * Battle.StepsPerSecond); step++)
            Battle.Step();
        return this;
    }

    /// <summary>
    /// Unit 0 stands for any unit. The query is lazy and reads Events only when enumerated.
    /// </summary>
    public IEnumerable<FightEvent> Of(FightEventKind kind, int unit = 0) =>
        Events.Where(happened => happened.Kind == kind && (unit == 0 || happened.Unit == unit));
}
