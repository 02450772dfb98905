using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Rules.Fight;
using Velmor.Startup;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Leaves a decided fight for the island.</summary>
public sealed class ExitBtn : Button
{
    private readonly IFight _fight;
    private readonly bool _playsOn;
    private bool _left;

    /// <param name="playsOn">Another fight is to follow as soon as the outcome of this one is home.</param>
    public ExitBtn(IFight fight, bool playsOn = false)
        : base(playsOn ? Homecoming.CallOfNext(fight) : Vars.read_lok(LoginFlow.loadWorldMap ? "fight_exit_sea"
                : StoredSettings.GetInt(Vars.prefOpenPreArena) > 0 ? "fight_exit_arena" : "fight_exit"),
            playsOn ? ButtonKind.Fight : ButtonKind.Lead)
    {
        (_fight, _playsOn) = (fight, playsOn);
        (FontSize, MinWidth, MinHeight) = (21, 220, 56);
        Clicked = BtnExitClicked;
    }

    public void BtnExitClicked()
    {
        if (_left)
            return;
        _left = true;
        if (_fight is { FightId: FightIds.FirstGuidedFight, Ending.Result: FightResult.WON })
            ReportBug.SendTutorialManual("e10");
        UnifiedAnalyticsHelper.SendFirst(Vars.prefFirstExitFBtn, "tutorial_complete", "First_Tutorial_ExitBtn_t");
        Homecoming.PlaysOn = _playsOn;
        Time.Scale = 1;
        SceneManager.Load("LoginNew");
    }
}
