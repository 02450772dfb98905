using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;
using Velmor.Rules.World;
using Velmor.Social;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Tells how the fight ended and who did most for it, and leads out.</summary>
public sealed class EndPanel : Panel
{
    private const int ShownUnits = 4, TileSize = 84;

    private readonly List<(ProgressBar Bar, float Share)> _bars = [];

    private readonly Row _gains = new() { Name = "Gains", Gap = 12, Pack = Align.Center, MinHeight = TileSize };

    private EndPanel(IFight fight, float seconds, Task<List<GameEntity>>? gains) : base(Vars.read_lok(TitleOf(fight.Ending!)))
    {
        var (result, _, stars) = fight.Ending!;
        Name = $"End {result}";
        CanClose = false;
        TitleColor = result switch { FightResult.WON => Theme.Gold, FightResult.DRAW => Theme.Slate, _ => Theme.Red };
        MinWidth = 470;
        Gap = 16;
        if (result == FightResult.WON)
        {
            // Light lies behind the window's title.
            AddChild(new Rays(560, Theme.Rgb(0xFFE58A))
            {
                Floats = true,
                AlignX = Align.Center,
                AlignY = Align.Start,
                Margin = (0, -280, 0, 0),
                Opacity = 0.8f,
            }, 0);
        }
        if (stars > 0)
            Add(StarRow(stars));
        // What is won is a moment late. It finds its place kept, or the buttons below would slip away from a press.
        _gains.Active = gains is not null && fight.Ending is not { Result: FightResult.LOST, Cause: EndCause.Surrender };
        Add(_gains);
        var best = fight.Statistics(fight.OwnSide).Where(entry => entry.DamageDealt >= 1)
            .OrderByDescending(entry => entry.DamageDealt).Take(ShownUnits).ToList();
        string line = (result == FightResult.LOST ? LostFights.Advice(fight) : null) ?? Vars.read_lok(LineOf(fight));
        if (result == FightResult.WON && best.Count > 0)
            line += $" {Vars.read_lok("fight_heroes")}";
        Add(new Label(line, Theme.Heading) { Wraps = true, MaxWidth = 430, TextAlign = Align.Center });
        if (best.Count > 0)
            Add(Heroes(best));
        else if (result == FightResult.LOST)
            Add(Speaker.Of(Character.GeneralGreen).Portrait(110));
        Confirm = new ExitBtn(fight) { Name = "Exit" };
        var ways = new Row { Gap = 14, Pack = Align.Center, Children = { Confirm } };
        AddChild(new Button(Vars.read_lok("stats_title"), ButtonKind.Lead)
        {
            Name = "Statistics",
            AlignX = Align.Center,
            MinHeight = 38,
            FontSize = 15,
            Clicked = () => new MatchStats(fight, seconds).Open(),
        });
        if (Homecoming.LeadsOn(fight))
            ways.Add(new ExitBtn(fight, playsOn: true) { Name = "Again", Icon = "Swords" });
        Add(ways);
        if (FriendlyFights.Last is { } friend && Neighbours.Of(friend.UserId) is null)
        {
            Add(new EmailTimeCheck());
            Add(new RematchCall(friend.UserId));
        }
        if (gains is not null)
            ShowGains(gains).LogFailure();
    }

    /// <param name="seconds">How long the fight has lasted.</param>
    public static EndPanel Show(IFight fight, float seconds, Task<List<GameEntity>>? gains = null)
    {
        var panel = new EndPanel(fight, seconds, gains);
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

    private static string TitleOf(FightEnding ending) => ending switch
    {
        { Result: FightResult.WON } => "fight_won_title",
        { Result: FightResult.DRAW, Cause: EndCause.Silence or EndCause.LineBroke } => "fight_void_title",
        { Result: FightResult.DRAW } => "fight_draw_title",
        _ => "fight_lost_title",
    };

    private static string LineOf(IFight fight) => (fight.Ending!.Result, fight.Ending.Cause) switch
    {
        (FightResult.WON, EndCause.StrongerGate) => "fight_won_time_line",
        (FightResult.WON, EndCause.Surrender) => fight is ToldFight { CountsForNobody: true } ? "lane_won_unfought_line" : "fight_won_surrender_line",
        (FightResult.WON, _) => "fight_won_line",
        (FightResult.DRAW, EndCause.Silence) => "fight_void_line",
        (FightResult.DRAW, EndCause.LineBroke) => "lane_cut_off_line",
        (FightResult.DRAW, _) => "fight_draw_line",
        (_, EndCause.TimeUp) => "fight_lost_time_line",
        (_, EndCause.StrongerGate) => "fight_lost_gate_line",
        (_, EndCause.Silence) => "fight_lost_away_line",
        (_, EndCause.Surrender) => fight.IsSurrenderEarly ? btnSurrender.EarlyLineOf(fight) : "fight_lost_surrender_line",
        // There the energy for cards also pays the spell, and troops go where they are sent.
        _ => fight is ToldFight ? "lane_lost_line" : "fight_lost_line",
    };

    private async Task ShowGains(Task<List<GameEntity>> gains)
    {
        var known = await gains;
        if (!this.Exists())
            return;
        _gains.Active = known.Count > 0;
        foreach (var gain in known)
        {
            string picture = gain.ID == CounterIds.CounterPowerPoints ? Homecoming.Medal : $"{gain.ID}";
            _gains.Add(new ItemTile(picture, Tiles.ColorOf(gain.ID), TileSize) { Count = $"+{gain.Amount.Grouped()}", Tip = EntityNames.Of(gain.ID) });
        }
        _gains.PopIn(0.2f);
    }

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
            var bar = new ProgressBar(0, Theme.Orange) { Height = 20, Grow = 1, Text = ((int)entry.DamageDealt).Grouped() };
            var box = new Box(BoxLook.Inset)
            {
                Width = 100,
                Children =
                {
                    new Icon($"{entry.Kind}", 68) { AlignX = Align.Center },
                    new Row { Gap = 2, Children = { new Icon("Swords", 22) { Margin = (-4, -3, 0, -3) }, bar } },
                },
            };
            row.Add(box);
            box.PopIn(0.25f + i * 0.12f);
            _bars.Add((bar, entry.DamageDealt / most));
        }
        return row;
    }
}
