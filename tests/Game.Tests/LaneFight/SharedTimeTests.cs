/*
 * Runs one end of a two-player fight in the real scene while the test plays the other end by hand
 * over local lines. A fake clock moves on by a whole frame, but the game loop is stepped by only a
 * tenth of a second, as on a machine that cannot keep up. The tests then check that the fight's
 * end and its early-surrender notice follow the clock and not the number of frames. Every wait
 * goes through one loop that also polls the other end.
 */
using Microsoft.Extensions.Time.Testing;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Gallery;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Players;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.Game.Tests.LaneFight;

/// <summary>Two players share a fight, but not a machine: on one that draws few frames it ends when it does on the other.</summary>
public sealed class SharedTimeTests : IDisposable
{
    /// <summary>What passes between two frames on a slow machine, and how much of it the game goes on by.</summary>
    private const double Slow = 0.2, Counts = 0.1;

    private readonly FakeTimeProvider _clock = new();
    private readonly LocalLines _lines;

    public SharedTimeTests()
    {
        _ = ContentFolder.Game;
        GameLoop.Reset();
        // From here on, time passes on this clock only when a test advances it.
        Time.Clock = _clock;
        FightGallery.UseOwnContent();
        SceneManager.Register(LaneFightScene.Name, LaneFightScene.Build, LaneFightScene.Prepare);
        _lines = new();
        // Both ends must be connected before a test takes one of them for itself.
        Assert.True(GameLoop.StepUntil(_lines.Connect));
    }

    public void Dispose() => GameLoop.Reset();

    [Fact]
    public void The_guest_believes_that_time_is_up()
    {
        using var host = _lines.Server;
        var fight = Enter(null, _lines.Computer);
        host.Send(1, NetworkActionUtil.CreateServerReadyAction());
        Pass(1, fight);
        host.Send(1, NetworkActionUtil.CreateServerReadyAction());
        // At 0.2 s a frame these 183 s take about 915 frames, by which the game itself has gone on
        // only 91.5 s. The guest must still accept the end that the host declares.
        Pass(183, fight);
        // The gate's health is told before the end, so the guest already knows it when it has to
        // name the cause.
        host.Send(1, NetworkActionUtil.CreateHealthAction(1, BaseGate.UnitId, 900));
        host.Send(1, NetworkActionUtil.CreateGameOverAction(1));
        Pass(1, fight);
        Assert.Equal(new FightEnding(FightResult.LOST, EndCause.StrongerGate), fight.Ending);

        // Polling belongs to each frame, because the host's end has no scene of its own to do it.
        void Pass(double seconds, ToldFight fight) => PassUntil(seconds, Slow, () =>
        {
            host.PollEvents();
            return fight.Ending is not null;
        });
    }

    [Theory]
    [InlineData(Slow)]
    [InlineData(0.6)]
    [InlineData(2)]
    public void The_host_keeps_no_guest_waiting_for_the_end(double frame)
    {
        using var guest = _lines.Computer;
        var fight = Enter(_lines.Server, _lines.Client);
        // The guest hands in cards and spells first and says that it is ready last. The arrays
        // hold only default values, as their length alone matters here.
        guest.SendReliable(NetworkActionUtil.CreatePlayerUnitsAction(1, new CardTypeE[LaneSide.Cards]));
        guest.SendReliable(NetworkActionUtil.CreatePlayerSpellsAction(1, new SpellTypeE[LaneSide.Spells]));
        guest.SendReliable(NetworkActionUtil.CreateClientReadyAction(1));
        double passed = PassUntil(400, frame, () =>
        {
            guest.PollEvents();
            return fight.Ending is not null;
        });
        Assert.Equal(new FightEnding(FightResult.DRAW, EndCause.StrongerGate), fight.Ending);
        // The fight lasts about three minutes by the clock. With frames of 2 s that is some 90
        // steps, or 9 s of game time, so counting frames would miss this range by far.
        Assert.InRange(passed, 180, 190);
    }

    /// <summary>The server counts no end that comes before anybody can have won. The question follows while it is open.</summary>
    [Fact]
    public void Who_gives_up_in_the_first_seconds_reads_that_it_counts_for_nobody()
    {
        using var host = _lines.Server;
        var fight = Enter(null, _lines.Computer);
        for (int i = 0; i < 2; i++)
        {
            host.Send(1, NetworkActionUtil.CreateServerReadyAction());
            Pass(1);
        }
        Pass(4);
        // A unit on the field makes the fight count as fought, which is checked before giving up.
        host.Send(1, NetworkActionUtil.CreateUnitSpawnServerAction(0, 1, 1, CardTypeE.OrangeTankette, default));
        Pass(1);
        Assert.True(fight.IsFought);
        PvpEnvironmentControll.instance!.Surrender.btnSurrenderClicked();
        Label[] lines = [UiTest.Find<Label>(Vars.read_lok("fight_surrender_early")), UiTest.Find<Label>(Vars.read_lok("arena_surrender_early"))];
        // Seven seconds after the first ready message the first text is shown, and four seconds
        // later the second. The question stays open meanwhile, so the text must change by itself.
        Assert.Equal([1, 0], lines.Select(static line => line.Opacity));
        Pass(4);
        Assert.Equal([0, 1], lines.Select(static line => line.Opacity));

        void Pass(double seconds) => PassUntil(seconds, Slow, () =>
        {
            // The answer is never yes, so the full time passes.
            host.PollEvents();
            return false;
        });
    }

    /// <summary>
    /// With a server this machine is the host, with null it is the guest. The session is begun
    /// before the scene is loaded, and the fight can be had only once a LaneClient is found in it.
    /// </summary>
    private static ToldFight Enter(NetworkServer? server, NetworkClient client)
    {
        LaneSession.Begin(new()
        {
            FightId = LaneFightKinds.Arena,
            IsTrial = true,
            Server = server,
            Client = client,
            Units = [6104],
            Spells = [],
            OpponentName = "",
            OpponentFace = "0",
        });
        SceneManager.LoadAsync(LaneFightScene.Name);
        Assert.True(GameLoop.StepUntil(static () => SceneManager.FindComponent<LaneClient>() is not null));
        return SceneManager.FindComponent<LaneClient>()!.Fight;
    }

    /// <returns>The seconds that have passed.</returns>
    private double PassUntil(double seconds, double frame, Func<bool> isDone)
    {
        double passed = 0;
        // The condition is asked before each frame, and the time may run over by less than one
        // frame: 3 s in frames of 2 s return 4.
        for (; passed < seconds && !isDone(); passed += frame)
        {
            _clock.Advance(TimeSpan.FromSeconds(frame));
            GameLoop.Step(Counts);
        }
        return passed;
    }
}
