using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Ui;

namespace Velmor.Tutorials;

/// <summary>
/// The helper on the island: says one thing at a time, points at what it is about, and waits until the player has read or
/// done it. A lesson that breaks off, for whatever reason, gives the island back.
/// </summary>
public sealed partial class MiniNPCcharacter(UIController hub, CameraClickOnObject island) : Component
{
    /// <summary>A tap that was meant for the last word must not open a house.</summary>
    private const float TapSeconds = 1;

    private Finger? _finger;

    static MiniNPCcharacter() => GameLoop.OnReset(() => instance = null);

    public static MiniNPCcharacter? instance { get => field.IfExists(); private set; }

    /// <summary>The helper explains something; nothing else begins meanwhile.</summary>
    public bool scenarioRunning { get; private set; }

    /// <summary>Something is being said.</summary>
    public bool npcStarted { get; private set; }

    protected override void OnCreated() => instance = this;

    protected override void OnShown() => QuestControllerNew.Finished += LookForNews;

    protected override void OnStarted() => Run(LookForNews());

    protected override void OnHidden()
    {
        QuestControllerNew.Finished -= LookForNews;
        End();
    }

    private void LookForNews(LiveQuest finished) => Run(LookForNews());

    private void Begin(IEnumerator scenario)
    {
        if (scenarioRunning)
            return;
        scenarioRunning = true;
        Run(Play(scenario));
    }

    private IEnumerator Play(IEnumerator scenario)
    {
        // On its own, so that an error in it still leads to the end.
        yield return Run(scenario);
        End();
        yield return Wait.RealSeconds(TapSeconds);
        if (!scenarioRunning)
            island.block = false;
    }

    private void End()
    {
        Point(null);
        hub.NpcClose();
        hub.Narrator.IsHeld = scenarioRunning = npcStarted = false;
    }

    /// <summary>From now on the player listens.</summary>
    private void Lock()
    {
        Modals.CloseAll();
        island.block = hub.Narrator.IsHeld = true;
    }

    /// <param name="target">What it is about; the camera goes there.</param>
    /// <param name="allowClick">Only a press on the target goes on.</param>
    /// <param name="answered">The player has gone on himself.</param>
    private IEnumerator NpcStepC(int npcId, string txt, GuideTarget? target = null, bool allowClick = false, Action? answered = null)
    {
        npcStarted = true;
        target?.BringIntoView();
        UiRoot.Sound?.Invoke("message");
        hub.Narrator.Say(Speaker.Of(npcId), Vars.read_lok(txt), isLarge: target is null, answered ?? (static () => { }), target, allowClick ? target : null);
        if (target is not null)
            Point(new ShownTarget(target));
        // What is to be pressed may go by itself.
        yield return Wait.Until(() => !hub.Narrator.IsSpeaking || allowClick && target!.Area is null);
        Point(null);
        hub.NpcClose();
        npcStarted = false;
    }

    private void Point(GuideTarget? target)
    {
        if (target is not null && !_finger.Exists())
            _finger = Finger.On(target);
        if (_finger.Exists())
            _finger.Target = target;
    }
}
