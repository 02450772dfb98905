using Velmor.Engine.Scenes;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>Runs the fight on the machine of one of its players, and the computer's part where there is nobody else.</summary>
public sealed class LaneHost(LaneSession session, Arena arena) : Component
{
    /// <summary>Seconds that a frame makes up for at most. Through the rest of a longer one, nobody moved, but the clock ran.</summary>
    private const float LongestFrame = 1;

    private const float PatienceWithGuest = 25;

    private readonly NetworkServer _server = session.Server!;
    private readonly LaneClock _clock = new(isShared: !session.SinglePlayer);
    private readonly HashSet<(int, NetworkActionE)> _decks = [];
    private ComputerPlayer? _computer;
    private float _time;
    private float _waited;
    private bool _hasStarted;

    /// <summary>Developers can have the enemy's gate as strong as a boss.</summary>
    public static bool HasBossGate { get; set; }

    public MatchController Match { get; private set; } = null!;

    static LaneHost() => GameLoop.OnReset(static () => HasBossGate = false);

    /// <summary>Before the player's own screen, which hears of it in the same frame.</summary>
    public override int Order => -20;

    protected override void OnCreated()
    {
        Match = new(
            new()
            {
                FightId = session.FightId,
                Arena = arena,
                Unit = session.Unit,
                Level = session.LevelOf,
                HasBossGate = HasBossGate,
                Spell = kind => Model.Vars.MetaSpellsD.GetValueOrDefault(kind),
                Fight = Model.Vars.MetaFightD.GetValueOrDefault(session.FightId),
                Defenders = session.ComputerUnits,
                CustomEnemies = session.CustomEnemies,
                HasGuest = !session.SinglePlayer,
                ComputerStrength = Model.PlayerData.Diffictuly,
                LongestPause = ComputerPlayer.PauseAgainst(Model.PlayerData.PlayerLevel),
                EnergyTime = Model.Vars.IncreaseEnergyTime,
                MostEnergy = session.MostEnergy,
                Seed = (ulong)Random.Shared.NextInt64(),
            },
            _server);
        if (session.Computer is { } line)
        {
            _computer = new(Match, session.ComputerUnits, session.ComputerSpells, line.SendReliable);
            _computer.Introduce(avatar: 0);
        }
    }

    protected override void OnFrame()
    {
        float passed = _clock.Next();
        _server.PollEvents();
        if (session.IsCutOff)
            return;
        foreach (var (side, action) in _server.GetActions())
        {
            Match.Apply(side, action);
            if (action.ActionType is NetworkActionE.PlayerUnits or NetworkActionE.PlayerSpells)
                _decks.Add((side, action.ActionType));
        }

        bool isComplete = _decks.Count == 4 || (_computer != null && _decks.Count(d => d.Item1 == 0) == 2);
        if (!_hasStarted && isComplete)
        {
            _hasStarted = true;
            Match.Start();
        }

        // Somebody who left, or who came without ever being ready.
        _waited += Match.IsCounting ? 0 : passed;
        if (!_server.IsRemoteConnected || _waited > PatienceWithGuest)
            Match.Leave(1);
        Match.Pass(MathF.Max(0, passed - LongestFrame));
        _time += MathF.Min(passed, LongestFrame);
        for (; _time >= MatchController.Step; _time -= MatchController.Step)
        {
            Match.StepOnce();
            _computer?.Step(MatchController.Step);
        }

        _server.Flush();
        // What the host tells the computer is of no use to it: it looks at the field.
        session.Computer?.PollEvents();
        session.Computer?.GetActions();
    }
}
