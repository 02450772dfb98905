using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Ui;
using Velmor.World;

namespace Velmor.Tutorials;

/// <summary>
/// Shows on the island what the next lesson is about: raiders around the meadow, or a pirate ship. Until the lessons are
/// over it also hides what a beginner has no use for yet.
/// </summary>
public sealed class SceneOverrideTutorialPrefight : Component
{
    private const int SecondFight = 2, PirateFight = 3, TestFight = 10;

    private readonly Siege? _siege = Siege.Around(AreaIds.SpiceMeadow);
    private readonly Node _ship = PirateShip.Create();

    static SceneOverrideTutorialPrefight() => GameLoop.OnReset(() => instance = null);

    public static SceneOverrideTutorialPrefight? instance { get => field.IfExists(); private set; }

    /// <summary>Widgets that wait for the end of the lessons.</summary>
    public List<Node> HideObjects { get; } = [];

    /// <summary>What the raiders have surrounded.</summary>
    internal GuideTarget? Besieged => IslandTargets.Area(AreaIds.SpiceMeadow)?.Target;

    /// <summary>The player's state has changed: looks again what there is to show.</summary>
    public void CheckTutorialConditions() => Run(Check());

    public void ShowTut2()
    {
        if (Vars.tutorialFight != TestFight)
            Vars.tutorialFight = SecondFight;
        _siege?.Begin();
    }

    public void UnlockTut2() => _siege?.OpenWay();

    public void ShowPirateShip() => _ship.Active = true;

    public void HidePirateShip() => _ship.Active = false;

    protected override void OnCreated()
    {
        instance = this;
        Node.AddChild(_ship);
        if (_siege is not null)
            Node.AddChild(_siege.Node);
        // An early press must not find what is about to hide.
        ShowKnown();
    }

    protected override void OnShown() => QuestControllerNew.Finished += Look;

    protected override void OnStarted() => CheckTutorialConditions();

    protected override void OnHidden() => QuestControllerNew.Finished -= Look;

    protected override void OnFrame() => ShowKnown();

    private void ShowKnown()
    {
        foreach (var widget in HideObjects)
            widget.Active = !Vars.tutorialMode;
    }

    private void Look(LiveQuest finished) => CheckTutorialConditions();

    private IEnumerator Check()
    {
        yield return new WaitForUIPanelDisappear();
        yield return Wait.While(static () => PlayerData.IsSyncing);
        yield return Wait.Seconds(0.5);
        if (PlayerData.GetValueForID(AreaIds.SpiceMeadow) > 0)
        {
            if (PlayerData.GetValueForID(FightIds.MeadowFight) < 1)
                ShowTut2();
            else
                UnlockTut2();
        }
        bool arePiratesHere = IsCollected(QuestIds.FirstRecruits) && !IsCollected(QuestIds.Pirates) && PlayerData.GetValueForID(TokenIds.TokenPirateFought) < 1;
        if (arePiratesHere)
        {
            Vars.tutorialFight = PirateFight;
            ShowPirateShip();
        }
        else
        {
            HidePirateShip();
        }
    }

    private static bool IsCollected(int quest) => QuestControllerNew.GetQuestStatus(quest) == QuestStatusE.collected;
}
