using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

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
        Time.Scale = 1;
        SceneManager.Load("LoginNew");
    }
}
