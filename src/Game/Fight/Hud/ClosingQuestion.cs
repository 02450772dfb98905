using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Whoever closes the window in the middle of a fight is asked, once.</summary>
public static class ClosingQuestion
{
    /// <summary>Seconds that the question takes to read. Whoever closes the window once more in that time has not seen it.</summary>
    private const double Reading = 1.5;

    private static ConfirmationPanel? s_open;
    private static double s_openedAt;

    static ClosingQuestion() => GameLoop.OnReset(static () => s_open = null);

    /// <param name="close">Closes without a further question.</param>
    public static bool MayClose(Action close)
    {
        if (PvpEnvironmentControll.instance is not { IsFighting: true })
            return true;
        if (s_open is not null && Modals.IsOpen(s_open))
            return Time.RealNow - s_openedAt > Reading;
        s_openedAt = Time.RealNow;
        s_open = new(Vars.read_lok("fight_close"), close);
        s_open.Open();
        return false;
    }
}
