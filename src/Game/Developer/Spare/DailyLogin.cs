using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>A present for each day in a row, of which the game only shows what it would be.</summary>
internal sealed class DailyLogin : Panel
{
    private const int Days = 7, GoldADay = 100, DaySeconds = 86400;

    /// <param name="day">Today, counted from 1.</param>
    public DailyLogin(int day) : base(Vars.read_lok("rewards_panel_5"))
    {
        UnifiedAnalyticsHelper.TrySendEvent("First_Login_Prize_t");
        var cards = new Row { Gap = 10, Pack = Align.Center };
        for (int each = 1; each <= Days; each++)
            cards.Add(Card(each, isFetched: each < day, isToday: each == day));
        Add(cards);
        Add(Confirm = new Button(Vars.read_lok("btnCollect")) { Name = "Fetch", AlignX = Align.Center, MinWidth = 180, Clicked = () => Fetch(day) });
    }

    private static ItemTile Card(int day, bool isFetched, bool isToday)
    {
        var card = new ItemTile($"{PlayerData.goldID}", size: 92) { Name = $"Day {day}", Count = $"{day * GoldADay}", IsSelected = isToday };
        if (isFetched)
            card.Add(new CheckMark(true, 34) { Floats = true, AlignX = Align.End, AlignY = Align.Start });
        return card;
    }

    private void Fetch(int day)
    {
        Close();
        if (UIController.uic is not { } hub)
            return;
        hub.SetNewCards("", [new GameEntity(PlayerData.goldID, day * GoldADay)], pWait: false);
        UIController.SendNotificationAndroid("Daily prize!", Vars.read_lok("daily_login_3"), DaySeconds, UIController.NotificationKind.Daily);
    }
}
