using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Social;

namespace Velmor.Fight;

/// <summary>Leaves a decided fight for the island.</summary>
public sealed class ExitBtn : Button
{
    private bool _left;

    public ExitBtn() : base(Vars.read_lok("fight_exit"))
    {
        (FontSize, MinWidth, MinHeight) = (21, 220, 56);
        Clicked = BtnExitClicked;
    }

    public void BtnExitClicked()
    {
        if (_left)
            return;
        _left = true;
        if (Ph_SinglePlayerMatchController.instance?.Battle is { Setup.FightId: FightIds.FirstGuidedFight, Result: FightResult.WON })
            ReportBug.SendTutorialManual("e10");
        Time.Scale = 1;
        SceneManager.Load("LoginNew");
    }
}
