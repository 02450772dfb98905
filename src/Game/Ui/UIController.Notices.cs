using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>Short messages: why something cannot be done, what is ready, what needs a yes.</summary>
public partial class UIController
{
    private const double NoticeSeconds = 5;

    private double _noticeLeft;

    /// <summary>Tells why something cannot be done, with a way to what is missing.</summary>
    public void Refuse(Refusal refusal) => RefuseWith(Vars.read_lok(refusal.TextKey), refusal.Missing, busy: refusal.Busy);

    /// <summary>Something on the island is locked or missing.</summary>
    public void MissingLockOn(int pType)
    {
        // The way leads to the building that has to grow, or to the work that has to end first.
        WorkKind? work = pType switch { 18 => WorkKind.Upgrade, 19 => WorkKind.Research, 20 => WorkKind.Construction, _ => null };
        string text = $"txtReminderMissing_{pType}";
        if (work is { } kind)
            Refuse(Refusal.While(kind, text));
        else
            RefuseWith(Vars.read_lok(text), pType is 3 or 27 ? EntityIds.Headquarters : 0, pType == 12 ? Vars.read_lok("txtReminderMissing_121") : "");
    }

    public void MissingLockBuilding(string pType) => RefuseWith(Vars.read_lok(pType));

    /// <summary>
    /// Tells that something is ready: a line that waits until the island is free and goes by itself. A newer one
    /// takes its place and gives it more time.
    /// </summary>
    /// <param name="picture">Entity whose picture stands beside it.</param>
    public void InfofinishOn(string pName, string pDescription, int picture = 0)
    {
        if (_noticeLeft > 0)
        {
            _noticeLeft += NoticeSeconds;
            Screen.Notice.Show(pName, pDescription, picture);
            return;
        }
        Run(ShowNotice(pName, pDescription, picture));
    }

    public void CloseInfoFinishP() => _noticeLeft = 0;

    /// <summary>Asks before something that cannot be taken back.</summary>
    public void ConfirmationPanelOn(string pMessage, Action confirmed, Destruction? destruction = null) =>
        Show(() => new ConfirmationPanel(pMessage, confirmed, destruction));

    private void RefuseWith(string text, int missing = 0, string hint = "", Building? busy = null)
    {
        // Who presses again wants to read it now, not one window more.
        WindowOf<RefusalPanel>()?.Close();
        Show(() => new RefusalPanel(text, hint, missing, busy));
    }

    private IEnumerator ShowNotice(string name, string description, int picture)
    {
        yield return new WaitForUIPanelDisappear();
        Screen.Notice.Show(name, description, picture);
        if (_noticeLeft > 0)
        {
            // Another one came up while this one waited.
            _noticeLeft += NoticeSeconds;
            yield break;
        }
        _noticeLeft = NoticeSeconds;
        while (_noticeLeft > 0)
        {
            yield return null;
            _noticeLeft -= Time.UnscaledDelta;
        }
        _noticeLeft = 0;
        Screen.Notice.Hide();
    }
}
