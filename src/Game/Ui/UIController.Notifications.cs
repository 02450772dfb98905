using Velmor.Engine.Services;

namespace Velmor.Ui;

/// <summary>Notices for the moment when something is finished, also after the game was closed.</summary>
public partial class UIController
{
    private readonly Dictionary<NotificationKind, int> _notifications = [];

    public enum NotificationKind { Build = 1, Produce, Upgrade, Research, Trader, Balon, Daily, Unit, Trade, Wheel }

    /// <summary>Id of the last notice of a kind; 0 when there was none since the island opened.</summary>
    public int IdentifierOf(NotificationKind kind) => _notifications.GetValueOrDefault(kind);

    /// <param name="pTime">Seconds from now.</param>
    public void SendNotificationAndroid(string pTitle, string pText, int pTime, NotificationKind pType)
    {
        int id = LocalNotifications.Schedule(pTitle, pText, TimeSpan.FromSeconds(Math.Max(0, pTime)), pType == NotificationKind.Balon ? "icon_g" : "icon_pp");
        _notifications[pType] = id;
    }

    /// <summary>What was finished early needs no notice; an id that is not due any more is ignored.</summary>
    public void CancelAndroidNotification(int pIdChannel) => LocalNotifications.Cancel(pIdChannel);
}
