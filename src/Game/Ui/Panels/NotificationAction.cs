using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>When to call the player for each kind of work: never, once, for what is running now, or always.</summary>
public sealed class NotificationAction : Panel
{
    private static readonly (string Picture, string Title, string Wish)[] s_kinds =
    [
        ("1001", "txtNoticeBuild", Vars.prefBuildNotif),
        ("1006", "txtNoticeUpgrade", Vars.prefUpgradeNotif),
        ("201", "txtNoticeProduce", Vars.prefProduceNotif),
        ("6101", "txtNoticeUnits", Vars.prefUnitNotif),
        ("1015", "txtNoticeResearch", Vars.prefResearchNotif),
        ("Ship", "txtNoticeTrade", Vars.prefTraderNotif),
    ];

    private static readonly string[] s_answers = ["btnNever", "btnOnce", "btnAlways"];

    static NotificationAction() => GameLoop.OnReset(() => Left = null);

    public NotificationAction() : base(Vars.read_lok("txtNotices"))
    {
        Width = 620;
        Closed = static () => Left?.Invoke();
        var rows = new Box(BoxLook.Inset) { Padding = (14, 8), Gap = 4 };
        foreach (var (picture, title, wish) in s_kinds)
            rows.Add(new Row { Gap = 12, Children = { new Icon(picture, 48), new Label(Vars.read_lok(title), Theme.Heading) { Grow = 1 }, Answers(wish) } });
        Add(rows);
        Add(new Label(Vars.read_lok("txtNoticesHint"), Theme.Small) { TextAlign = Align.Center, Wraps = true });
    }

    /// <summary>The player has looked through his wishes and is done.</summary>
    public static event Action? Left;

    private static Row Answers(string wish)
    {
        var row = new Row { Gap = 6, Name = wish };
        for (int answer = 0; answer < s_answers.Length; answer++)
        {
            int chosen = answer;
            row.Add(new Button(Vars.read_lok(s_answers[answer]))
            {
                Name = s_answers[answer],
                FontSize = 14,
                MinHeight = 36,
                Width = 94,
                Clicked = () =>
                {
                    StoredSettings.Set(wish, chosen);
                    Mark(row, chosen);
                },
            });
        }
        Mark(row, StoredSettings.GetInt(wish));
        return row;
    }

    private static void Mark(Row row, int chosen)
    {
        foreach (var (answer, button) in row.Children.OfType<Button>().Index())
            button.Kind = answer == chosen ? ButtonKind.Chosen : ButtonKind.Quiet;
    }
}
