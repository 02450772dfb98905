/*
 * Pins down the order in which scenes, components, routines and delayed calls run. Probes write
 * each call they get into one shared log; a test steps the game loop by hand and compares what
 * Taken returns. Load registers a scene with the given nodes and takes the step that brings it up,
 * so components are created and shown by then, but start only with the next step. Constructor and
 * Dispose reset the loop, as its state belongs to the process.
 */
using System.Collections;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Tests.Scenes;

public sealed class SceneLayerTests : IDisposable
{
    private readonly List<string> _log = [];

    public SceneLayerTests() => GameLoop.Reset();

    public void Dispose() => GameLoop.Reset();

    /// <summary>
    /// Logs every callback under its own name. A test can hang an action on creation or on the
    /// frame.
    /// </summary>
    private sealed class Probe(string name, List<string> log) : Component
    {
        public Action<Probe>? WhenCreated, WhenFrame;
        public int Rank;

        public override int Order => Rank;

        protected internal override void OnCreated() => Note("created", WhenCreated);
        protected internal override void OnShown() => Note("shown");
        protected internal override void OnStarted() => Note("started");
        protected internal override void OnFrame() => Note("frame", WhenFrame);
        protected internal override void OnLateFrame() => Note("late");
        protected internal override void OnHidden() => Note("hidden");
        protected internal override void OnDestroyed() => Note("destroyed");

        /// <summary>
        /// Logs once when it begins and once after each wait, so the number of "resumes" tells how
        /// many waits have ended.
        /// </summary>
        public IEnumerator Steps(params object?[] waits)
        {
            log.Add($"{name} begins");
            foreach (var wait in waits)
            {
                yield return wait;
                log.Add($"{name} resumes");
            }
        }

        /// <summary>
        /// Writes before it calls the action, so the entry is there even if the action throws.
        /// </summary>
        private void Note(string what, Action<Probe>? then = null)
        {
            log.Add($"{name} {what}");
            then?.Invoke(this);
        }
    }

    private Probe New(string name) => new(name, _log);

    /// <summary>
    /// Registered in small letters and loaded in capitals: the case of a scene's name does not
    /// matter.
    /// </summary>
    private void Load(params Node[] nodes)
    {
        SceneManager.Register("test", scene => Array.ForEach(nodes, scene.Root.Children.Add));
        SceneManager.Load("TEST");
        GameLoop.Step();
    }

    /// <summary>
    /// Also empties the log, so the next call returns only what happened since.
    /// </summary>
    private string Taken()
    {
        var text = string.Join(", ", _log);
        _log.Clear();
        return text;
    }

    [Fact]
    public void A_scene_creates_all_then_shows_all_then_tells_then_starts()
    {
        SceneManager.Loaded += (_, _) => _log.Add("loaded");
        Load(
            new Node("a") { Components = { New("a") }, Children = { new Node("b") { Components = { New("b") } } } },
            new Node("c") { Active = false, Components = { New("c") } });
        // The inactive node c is missing here. It is created only when it becomes active, which
        // happens further down.
        Assert.Equal("a created, b created, a shown, b shown, loaded", Taken());

        GameLoop.Step();
        Assert.Equal("a started, b started, a frame, b frame, a late, b late", Taken());

        SceneManager.Roots.Last().FindChild("c")!.Active = true;
        Assert.Equal("c created, c shown", Taken());
    }

    [Fact]
    public void Hiding_stops_routines_disabling_does_not()
    {
        var probe = New("a");
        Load(new Node("a") { Components = { probe } });
        GameLoop.Step();
        _log.Clear();

        // A routine runs up to its first wait at once, without a step.
        probe.Run(probe.Steps(null, null, null));
        Assert.Equal("a begins", Taken());
        probe.Enabled = false;
        GameLoop.Step();
        // Disabled, the probe gets no frame, but its routine goes on by one wait.
        Assert.Equal("a hidden, a resumes", Taken());
        probe.Enabled = true;
        // The routine has two waits left. Hiding the node ends it, so no further "resumes"
        // appears, not even once the node is active again.
        probe.Node.Active = false;
        GameLoop.Step();
        probe.Node.Active = true;
        GameLoop.Step();
        Assert.Equal("a shown, a hidden, a shown, a frame, a late", Taken());
    }

    [Fact]
    public void What_removes_itself_while_created_is_never_shown()
    {
        var probe = New("a");
        // The node goes while it is being created, so neither "shown" nor "started" may follow,
        // only "destroyed".
        probe.WhenCreated = p => p.Node.Destroy();
        Load(new Node("a") { Components = { probe } });
        GameLoop.Step();
        Assert.Equal("a created, a destroyed", Taken());
        Assert.False(probe.Exists());
        Assert.False(probe.Node.Exists());
    }

    [Fact]
    public void The_destroyed_lives_until_the_end_of_its_frame()
    {
        var probe = New("a");
        var seen = false;
        var watcher = New("b");
        Load(new Node("a") { Components = { probe } }, new Node("b") { Components = { watcher } });
        GameLoop.Step();
        probe.WhenFrame = p => p.Node.Destroy();
        // Node a has its frame before b, so b looks after a was destroyed but within the same
        // frame.
        watcher.WhenFrame = _ => seen = probe.Exists();
        GameLoop.Step();
        Assert.True(seen);
        Assert.False(probe.Exists());
    }

    [Fact]
    public void Errors_stay_where_they_happen()
    {
        var bad = New("a");
        // The probe throws twice, on creation within Load and in the frame of the next step, hence
        // the two messages expected. The other node must still get all its calls.
        bad.WhenCreated = bad.WhenFrame = _ => throw new InvalidOperationException("on purpose");
        var good = New("b");
        var told = new List<string>();
        void Listen(LogLevel level, string text) => told.Add(text);
        Log.Written += Listen;
        Load(new Node("a") { Components = { bad } }, new Node("b") { Components = { good } });
        GameLoop.Step();
        // Taken off before the checks, so a failing check does not leave the listener behind.
        Log.Written -= Listen;
        Assert.EndsWith("a late, b late", Taken());
        Assert.Equal(2, told.Count(t => t.Contains("on purpose")));
    }

    [Fact]
    public void Lower_order_comes_first_and_new_components_start_before_their_first_frame()
    {
        var first = New("first");
        first.Rank = -1;
        var second = New("second");
        // Added in the wrong order on purpose. Starting follows the order of adding, whereas
        // frames follow the rank.
        Load(new Node("x") { Components = { second, first } });
        second.WhenFrame = p =>
        {
            // Cleared first, so only one child is made. It is created and shown within AddChild,
            // before "made", but starts only in the next step.
            p.WhenFrame = null;
            p.Node.AddChild(new Node("new") { Components = { New("new") } });
            _log.Add("made");
        };
        _log.Clear();
        GameLoop.Step();
        Assert.Equal("second started, first started, first frame, second frame, new created, new shown, made, first late, second late", Taken());
        GameLoop.Step();
        Assert.StartsWith("new started, first frame, second frame, new frame", Taken());
    }

    [Fact]
    public void Waits_follow_their_own_clocks()
    {
        var probe = New("a");
        Load(new Node("a") { Components = { probe } });
        // With a scale of 0 game time stands still, so the two seconds of the next step count only
        // for the real clock.
        Time.Scale = 0;
        var game = probe.Run(probe.Steps(Wait.Seconds(1)));
        var real = probe.Run(probe.Steps(Wait.RealSeconds(1)));
        var gate = false;
        // Waits for the gate and then for another routine, as a running routine can itself be
        // waited for.
        var until = probe.Run(probe.Steps(Wait.Until(() => gate), game));
        GameLoop.Step(2);
        Assert.True(real.IsDone);
        Assert.False(game.IsDone);
        Time.Scale = 1;
        gate = true;
        // Half a second is not enough for the wait of one second; the second half completes it.
        GameLoop.Step(0.5);
        Assert.False(game.IsDone);
        GameLoop.Step(0.5);
        Assert.True(game.IsDone);
        // The routine that waits for the other one has ended one step later at the latest.
        GameLoop.Step();
        Assert.True(until.IsDone);
    }

    [Fact]
    public void Awaited_calls_continue_on_the_main_thread_and_outlive_their_node()
    {
        var probe = New("a");
        Load(new Node("a") { Components = { probe } });
        bool? main = null;
        async void Ask()
        {
            // The work ends on a thread of the pool; what follows has to be brought back to the
            // main thread by the loop, although the node is gone by then.
            await Task.Run(() => 1);
            main = MainThread.IsCurrent;
        }
        Ask();
        probe.Node.Destroy();
        Assert.True(GameLoop.StepUntil(() => main is not null));
        Assert.True(main);
    }

    [Fact]
    public void What_was_waited_for_before_a_restart_never_goes_on()
    {
        var (before, after) = (new TaskCompletionSource(), new TaskCompletionSource());
        string heard = "";
        async void Wait(TaskCompletionSource answer, string name)
        {
            await answer.Task;
            heard += name;
        }
        GameLoop.Step();
        Wait(before, "before");
        GameLoop.Reset();
        Wait(after, "after");
        Task.Run(() =>
        {
            before.SetResult();
            after.SetResult();
        });
        // Both answers are set, the old one first. Had it survived the reset, the text would end
        // with "after" as well but begin with "before", which the last check would notice.
        Assert.True(GameLoop.StepUntil(() => heard.EndsWith("after")));
        Assert.Equal("after", heard);
    }

    [Fact]
    public void A_load_returns_first_keeps_what_is_kept_and_sets_time_going()
    {
        var kept = New("kept");
        Load(new Node("keep me") { Components = { kept } }, new Node("other") { Components = { New("other") } });
        SceneManager.Keep(kept.Node);
        Time.Scale = 0;
        SceneManager.Register("next", s => s.Add(new Node("n") { Components = { New("next") } }));
        // Only asks for the load: until the next step the old scene stays the current one.
        var load = SceneManager.Load("next");
        Assert.False(load.IsDone);
        Assert.Equal("test", SceneManager.Current!.Name);
        _log.Clear();
        GameLoop.Step();
        Assert.True(load.IsDone);
        Assert.Equal(1, Time.Scale);
        Assert.True(kept.Exists());
        // The old scene is cleared away before the new one is created. The kept node is not among
        // the destroyed.
        Assert.EndsWith("other hidden, other destroyed, next created, next shown", Taken());
        Assert.Null(SceneManager.Find("other"));
        Assert.NotNull(SceneManager.Find("keep me"));
    }

    [Fact]
    public void Delayed_calls_wait_for_game_time_and_can_be_cancelled()
    {
        var probe = New("a");
        Load(new Node("a") { Components = { probe } });
        _log.Clear();
        probe.InvokeLater("one", () => _log.Add("one"), 1);
        probe.InvokeLater("two", () => _log.Add("two"), 1);
        probe.CancelInvoke("two");
        // Unlike a routine, a delayed call goes on while its node is inactive.
        probe.Node.Active = false;
        // The call is due after 1 second: 0.9 is too early, and 0.2 more makes 1.1.
        GameLoop.Step(0.9);
        Assert.DoesNotContain("one", _log);
        GameLoop.Step(0.2);
        Assert.Contains("one", _log);
        Assert.DoesNotContain("two", _log);
    }
}
