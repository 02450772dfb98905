using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Tells how the fight ended and who did most for it, and leads out.</summary>
public sealed class EndPanel : Panel
{
    private const int ShownUnits = 4;

    private readonly List<(ProgressBar Bar, float Share)> _bars = [];

    private EndPanel(IFight fight) : base(Vars.read_lok(TitleOf(fight.Ending!.Result)))
    {
        var (result, _, stars) = fight.Ending;
        Name = $"End {result}";
        CanClose = false;
        TitleColor = result switch { FightResult.WON => Theme.Gold, FightResult.DRAW => Theme.Slate, _ => Theme.Red };
        MinWidth = 470;
        Gap = 16;
        if (result == FightResult.WON)
        {
            // Light lies behind the window's title.
            AddChild(new Rays(560, Theme.Rgb(0xFFE58A)) { Floats = true, AlignX = Align.Center, AlignY = Align.Start, Margin = (0, -280, 0, 0), Opacity = 0.8f }, 0);
        }
        if (stars > 0)
            Add(StarRow(stars));
        Add(new Label(Vars.read_lok(LineOf(result)), Theme.Heading) { Wraps = true, MaxWidth = 430, TextAlign = Align.Center });
        var best = fight.Statistics(fight.OwnSide).OrderByDescending(entry => entry.DamageDealt).Take(ShownUnits).ToList();
        if (best.Count > 0)
            Add(Heroes(best));
        var ways = new Row { Gap = 14, Pack = Align.Center, Children = { new ExitBtn(fight) { Name = "Exit" } } };
        if (Homecoming.LeadsOn(fight.Type))
            ways.Add(new ExitBtn(fight, playsOn: true) { Name = "Again", Icon = "Swords" });
        Add(ways);
    }

    public static EndPanel Show(IFight fight)
    {
        var panel = new EndPanel(fight);
        panel.Open();
        Motion.Run(panel, 0.3f, _ => { }, () =>
        {
            UiRoot.LayOut();
            if (fight.Ending!.Result == FightResult.WON)
                Confetti.Burst(panel, new(panel.Size.Width / 2, 20), 50);
            foreach (var (bar, share) in panel._bars)
                bar.Value = share;
        });
        return panel;
    }

    private static string TitleOf(FightResult result) => result switch
    {
        FightResult.WON => "fight_won_title",
        FightResult.DRAW => "fight_draw_title",
        _ => "fight_lost_title",
    };

    private static string LineOf(FightResult result) => result switch
    {
        FightResult.WON => "fight_won_line",
        FightResult.DRAW => "fight_draw_line",
        _ => "fight_lost_line",
    };

    private static Row StarRow(int stars)
    {
        var row = new Row { Gap = 6, Pack = Align.Center };
        for (var i = 0; i < 3; i++)
        {
            var star = new StarSign(i == 1 ? 84 : 66, i < stars);
            row.Add(star);
            star.PopIn(0.3f + i * 0.2f);
        }
        return row;
    }

    private Row Heroes(List<KindStatistics> best)
    {
        var row = new Row { Gap = 10, Pack = Align.Center };
        float most = MathF.Max(1, best[0].DamageDealt);
        for (var i = 0; i < best.Count; i++)
        {
            var entry = best[i];
            var bar = new ProgressBar(0, Theme.Orange) { Height = 15, Text = ((int)entry.DamageDealt).Grouped() };
            var box = new Box(BoxLook.Inset)
            {
                Width = 100,
                Children = { new Icon($"{entry.Kind}", 68) { AlignX = Align.Center }, bar },
            };
            row.Add(box);
            box.PopIn(0.25f + i * 0.12f);
            _bars.Add((bar, entry.DamageDealt / most));
        }
        return row;
    }
}
