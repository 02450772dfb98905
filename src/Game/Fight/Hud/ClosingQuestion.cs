using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Whoever closes the window in the middle of a fight is asked, once.</summary>
public static class ClosingQuestion
{
    private static ConfirmationPanel? s_open;

    static ClosingQuestion() => GameLoop.OnReset(static () => s_open = null);

    /// <param name="close">Closes without a further question.</param>
    public static bool MayClose(Action close)
    {
        if (PvpEnvironmentControll.instance is not { IsFighting: true })
            return true;
        // Whoever clicks twice has not read it yet.
        if (s_open.Exists())
            return !Modals.IsTopNew;
        s_open = new(Vars.read_lok("fight_close"), close);
        s_open.Open();
        return false;
    }
}
