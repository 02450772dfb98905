using System.Collections;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Ui;

/// <summary>Short messages: why something cannot be done, what is ready, what needs a yes.</summary>
public partial class UIController
{
    /// <summary>The lock that says that there is no quest.</summary>
    public const int NoQuest = 22;

    private const double NoticeSeconds = 5;

    private double _noticeLeft;
    private Func<bool>? _isStillNews;

    /// <summary>Tells why something cannot be done, with a way to what is missing.</summary>
    public void Refuse(Refusal refusal)
    {
        // It may well have worked. The island says so once it is back.
        if (refusal == Refusal.Server && HttpClient.IsPressLost)
            return;
        if (refusal == Refusal.Rubies && OpenShop is not null)
            OpenRubiesPanel();
        else
            RefusalPanel.Tell(refusal);
    }

    /// <summary>What the scene itself knows of a lock, such as the work that has to end first.</summary>
    public Func<int, Refusal?>? LockOf { get; set; }

    /// <summary>What opens the next quest, while there is one to come.</summary>
    public Func<Refusal?>? NextQuest { get; set; }

    /// <summary>Something on the island is locked or missing.</summary>
    public void MissingLockOn(int pType)
    {
        if ((LockOf?.Invoke(pType) ?? BetweenQuests(pType)) is { } refusal)
            Refuse(refusal);
        else
            RefusalPanel.Tell(Vars.read_lok($"txtReminderMissing_{pType}"),
                pType is 3 or 27 ? BuildingIds.Headquarters : 0, pType == 12 ? Vars.read_lok("txtReminderMissing_121") : "");
    }

    /// <summary>Whoever has no quest hears what opens the next one. Where no way leads there, he is not left without anything to do.</summary>
    private Refusal? BetweenQuests(int pType)
    {
        if (pType != NoQuest)
            return null;
        var next = NextQuest?.Invoke() ?? new("txtReminderMissing_22");
        return next is { Missing: 0, Hurry: null, Instead: null } && OpenDaily is { } open
            ? next with { Hint = next.Hint.Length > 0 ? next.Hint : "txtReminderMissing_221", Instead = (Vars.read_lok("txtDailyMenu"), open) }
            : next;
    }

    /// <summary>
    /// Tells that something is ready: a line that waits until the island is free and goes by itself. A newer one
    /// takes its place and gives it more time.
    /// </summary>
    /// <param name="picture">Entity whose picture stands beside it.</param>
    /// <param name="leads">Shows the place to whoever presses the line.</param>
    /// <param name="isStillNews">For what the player may see to while the line waits or is read: whether there is still anything to tell.</param>
    public void InfofinishOn(string pName, string pDescription, int picture = 0, Action? leads = null, Func<bool>? isStillNews = null)
    {
        if (_noticeLeft > 0 && Modals.Count == 0)
        {
            _noticeLeft += NoticeSeconds;
            Show();
            return;
        }
        Run(ShowNotice(Show, isStillNews));

        void Show()
        {
            _isStillNews = isStillNews;
            Screen.Notice.Show(pName, pDescription, picture, leads);
        }
    }

    public void CloseInfoFinishP() => _noticeLeft = 0;

    /// <summary>Asks before something that cannot be taken back.</summary>
    public void ConfirmationPanelOn(string pMessage, Action confirmed, Destruction? destruction = null) =>
        Show(() => new ConfirmationPanel(pMessage, confirmed, destruction));

    private IEnumerator ShowNotice(Action show, Func<bool>? isStillNews)
    {
        yield return new WaitForUIPanelDisappear();
        if (isStillNews?.Invoke() == false)
            yield break;
        show();
        if (_noticeLeft > 0)
        {
            // Another one came up while this one waited.
            _noticeLeft += NoticeSeconds;
            yield break;
        }
        _noticeLeft = NoticeSeconds;
        while (_noticeLeft > 0 && _isStillNews?.Invoke() != false)
        {
            yield return null;
            // Behind a window it would be read by half. Its time runs on there, or old news would come back after each window.
            bool isFree = Modals.Count == 0;
            _noticeLeft -= Time.UnscaledDelta;
            Screen.Notice.Opacity = Math.Clamp(Screen.Notice.Opacity + (isFree ? 6 : -6) * Time.UnscaledDelta, 0, 1);
        }
        _noticeLeft = 0;
        Screen.Notice.Hide();
    }
}
