using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Services;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Ui;

/// <summary>Notices for the moment when something is finished, also after the game was closed.</summary>
public partial class UIController
{
    private const int Never = 0, Once = 1, Always = 2;

    private static readonly string[] s_wishes =
        [Vars.prefBuildNotif, Vars.prefUpgradeNotif, Vars.prefResearchNotif, Vars.prefUnitNotif, Vars.prefProduceNotif, Vars.prefTraderNotif];

    public enum NotificationKind { Build = 1, Produce, Upgrade, Research, Trader, Balon, Daily, Unit, Trade, Wheel }

    /// <summary>Plans a notice. Where the player has a choice, whoever calls this has looked at it.</summary>
    /// <param name="pTime">Seconds from now.</param>
    public static void SendNotificationAndroid(string pTitle, string pText, int pTime, NotificationKind pType) =>
        LocalNotifications.Schedule(pTitle, pText, TimeSpan.FromSeconds(Math.Max(0, pTime)), pType == NotificationKind.Balon ? "icon_g" : "icon_pp");

    /// <summary>Whether the player wants to hear of finished work while looking elsewhere.</summary>
    public static bool TellsFinishedWork
    {
        get => s_wishes.Any(IsWanted);
        set
        {
            foreach (var wish in s_wishes)
                StoredSettings.Set(wish, value ? Always : Never);
        }
    }

    /// <param name="wish">The stored setting of a kind of work.</param>
    public static bool IsWanted(string wish) => StoredSettings.GetInt(wish) != Never;

    /// <summary>Work has ended. Whoever wanted to be called once has been.</summary>
    /// <returns>Whether that was so.</returns>
    public static bool SpendWish(string wish)
    {
        if (StoredSettings.GetInt(wish) != Once)
            return false;
        StoredSettings.Set(wish, Never);
        return true;
    }

    /// <summary>Asks whether the player wants that. The answer can be changed in the options.</summary>
    public void ShowNotificationsQuestionare()
    {
        AudioContorller.PlayBuildingClickSound();
        Show<NotificationPanel>();
    }

    private static void CallPlayer(LocalNotification notice)
    {
        if (GameLoop.IsFocused)
            return;
        UiRoot.Sound?.Invoke("message");
        if (UiRoot.Window is not { } window)
            return;
        window.AskForAttention();
        DesktopNotice.Show(notice.Title, notice.Text);
    }

    /// <summary>What was finished while the player was away, in one line.</summary>
    private void TellMissed()
    {
        var missed = LocalNotifications.TakeMissed();
        if (missed.Count == 1)
            InfofinishOn(missed[0].Title, missed[0].Text, BuildingIds.Headquarters);
        else if (missed.Count > 1)
            InfofinishOn(Vars.read_lok("txtWhileAway"), string.Join(", ", missed.Select(static notice => notice.Title).Distinct()), BuildingIds.Headquarters);
    }
}
