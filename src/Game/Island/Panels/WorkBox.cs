using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>Running work with its countdown, and the ways to have it sooner.</summary>
internal sealed class WorkBox : Box
{
    private readonly Building _building;
    private readonly ItemTile _picture = new("", size: 66);
    private readonly Label _title = new("", Theme.Heading);
    private readonly ProgressBar _bar = new() { Height = 24 };
    private readonly RubyButton _finish;

    public WorkBox(Building building) : base(BoxLook.Inset)
    {
        _building = building;
        Padding = 12;
        Gap = 10;
        _finish = new RubyButton(Vars.read_lok("btnFinishNow"))
        {
            Grow = 1,
            Spends = price => building.FinishWork(price).LogFailure(),
            Instead = () => building.Work is { } work ? SpeedUpPanel.InsteadOfRubies(work) : null,
        };
        Add(new Row
        {
            Gap = 12,
            Children = { _picture, new Column { Grow = 1, Gap = 5, AlignY = Align.Center, Children = { _title, _bar } } },
        });
        Add(new Row
        {
            Gap = 10,
            Children =
            {
                new Button(Vars.read_lok("btnSpeedUp"), ButtonKind.Lead)
                {
                    Name = "Speed up",
                    Icon = $"{EntityIds.Hourglass}",
                    IconSize = 38,
                    Grow = 1,
                    AlignY = Align.Stretch,
                    Clicked = () => SpeedUpPanel.OpenFor(building),
                },
                _finish,
            },
        });
        Refresh();
    }

    public void Refresh()
    {
        if (_building.Work is not { } work)
            return;
        _picture.Icon = work.Picture;
        _title.Text = TitleOf(work);
        _bar.Color = WorkColors.Of(work.Kind);
        _bar.Text = work.TimeLeft;
        _bar.Value = work.Progress;
        (_finish.Text, _finish.Rubies) = (FinishTextOf(work), work.RubyPrice);
    }

    /// <summary>Rubies finish one piece, however many were ordered: the button says what it buys.</summary>
    public static string FinishTextOf(RunningWork work) => Vars.read_lok(work.PieceEnd < work.OrderEnd ? "btnFinishOne" : "btnFinishNow");

    public static string TitleOf(RunningWork work) => work.Kind switch
    {
        WorkKind.Construction => Vars.read_lok("timerpanel_build"),
        WorkKind.Upgrade => $"{Vars.read_lok("txtUPGRADETitleUpgrade")} {Vars.read_lok("txtUPGRADETitleToLvl")} {work.Building.CurrentLvl + 1}",
        _ => EntityNames.Of(work.Subject),
    };
}
