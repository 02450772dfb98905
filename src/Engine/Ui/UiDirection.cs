using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Which way the game's texts run. Switching it mirrors every layout at once.</summary>
public static class UiDirection
{
    private static bool s_isRightToLeft;

    static UiDirection() => GameLoop.OnReset(() => s_isRightToLeft = false);

    public static bool IsRightToLeft
    {
        get => s_isRightToLeft;
        set
        {
            if (s_isRightToLeft == value)
                return;
            s_isRightToLeft = value;
            UiRoot.RefreshAll();
        }
    }
}
