using System.Globalization;
using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>The figures of a fight on three pages: the player's totals, who dealt most damage, and who took most.</summary>
public sealed class MatchStats : Panel
{
    private const int Ranked = 3, Pages = 3;

    private readonly IFight _fight;
    private readonly float _seconds;
    private readonly Overlay _page = new() { Height = 300 };
    private readonly Label _title = new("", Theme.Heading with { Size = 21 }) { TextAlign = Align.Center };
    private int _shown;

    /// <param name="seconds">How long the fight has lasted.</param>
    public MatchStats(IFight fight, float seconds) : base(Vars.read_lok("stats_title"))
    {
        (_fight, _seconds) = (fight, seconds);
        Width = 560;
        Add(_title);
        Add(_page);
        Add(new Row
        {
            Pack = Align.Center,
            Children =
            {
                new IconButton("back", 48, ButtonKind.Lead) { Name = "Previous", Clicked = () => Show(_shown + Pages - 1) },
                new IconButton("forward", 48, ButtonKind.Lead) { Name = "Next", Clicked = () => Show(_shown + 1) },
            },
        });
        Show(0);
        // The pictures of the later pages are made while the first is read.
        foreach (var (unit, isOwn) in Leaders(fight, static unit => unit.DamageDealt).Concat(Leaders(fight, static unit => unit.DamageTaken)))
            Icon.Find?.Invoke(PictureOf(unit, isOwn));
    }

    /// <summary>"01:15"; whole hours are not shown.</summary>
    internal static string LengthText(float seconds) => TimeSpan.FromSeconds(MathF.Abs(seconds)).ToString(@"mm\:ss", CultureInfo.InvariantCulture);

    /// <summary>Those of both sides with the highest figure.</summary>
    internal static (KindStatistics Unit, bool IsOwn)[] Leaders(IFight fight, Func<KindStatistics, float> figure) =>
        [.. new[] { 0, 1 }.SelectMany(side => fight.Statistics(side).Select(unit => (unit, side == fight.OwnSide)))
            .OrderByDescending(entry => figure(entry.unit)).Take(Ranked)];

    private static string PictureOf(KindStatistics unit, bool isOwn) => isOwn ? $"{unit.Kind}" : Art.Pictures.KeyOfEnemy(unit.Kind);

    /// <summary>With the face of the side that the unit fought for: the figures' colour is not all that tells.</summary>
    private Overlay Portrait(KindStatistics unit, bool isOwn)
    {
        var portrait = new Overlay { Children = { new Icon(PictureOf(unit, isOwn), 72) } };
        if (PvpEnvironmentControll.instance is { } fight)
        {
            string face = fight.FaceOf(isOwn ? _fight.OwnSide : 1 - _fight.OwnSide);
            portrait.Add(new Face(face, 32) { AlignX = Align.Start, AlignY = Align.End, Margin = (-6, 0, 0, -2) });
        }
        return portrait;
    }

    private void Show(int page)
    {
        _shown = page % Pages;
        _title.Text = Vars.read_lok($"stats_page_{_shown}");
        _page.DestroyChildren();
        _page.Add(_shown switch
        {
            0 => Totals(),
            1 => Ranking(static unit => unit.DamageDealt, Theme.Orange),
            _ => Ranking(static unit => unit.DamageTaken, Theme.Slate),
        });
    }

    /// <summary>Of the player's troops alone: gates deal nothing, and what they have taken shows above the field.</summary>
    private Column Totals()
    {
        KindStatistics[] own = [.. _fight.Statistics(_fight.OwnSide)];
        return new()
        {
            Gap = 8,
            AlignY = Align.Center,
            Children =
            {
                Fact("stats_length", LengthText(_seconds)),
                Fact("stats_dealt", ((int)own.Sum(static unit => unit.DamageDealt)).Grouped()),
                Fact("stats_taken", ((int)own.Sum(static unit => unit.DamageTaken)).Grouped()),
                Fact("stats_spawned", own.Sum(static unit => unit.TimesSpawned).Grouped()),
                Fact("stats_died", own.Sum(static unit => unit.TimesDied).Grouped()),
            },
        };
    }

    private static Box Fact(string text, string figure) => new(BoxLook.Inset)
    {
        Padding = (18, 11),
        Children =
        {
            new Row
            {
                Children =
                {
                    new Label(Vars.read_lok(text), Theme.Body with { Size = 17 }) { Grow = 1 },
                    new Label(figure, Theme.Heading with { Size = 20 }),
                },
            },
        },
    };

    private Column Ranking(Func<KindStatistics, float> figure, SKColor color)
    {
        var leaders = Leaders(_fight, figure);
        float most = MathF.Max(1, leaders.Select(entry => figure(entry.Unit)).FirstOrDefault());
        var column = new Column { Gap = 10, AlignY = Align.Center };
        foreach (var (unit, isOwn) in leaders)
        {
            var digits = Theme.Heading with { Size = 21, Color = isOwn ? Theme.Gained : Theme.Missing };
            column.Add(new Box
            {
                Padding = (14, 6, 18, 6),
                Children =
                {
                    new Row
                    {
                        Gap = 14,
                        Children =
                        {
                            Portrait(unit, isOwn),
                            new Column
                            {
                                Grow = 1,
                                Gap = 5,
                                Children =
                                {
                                    new Row
                                    {
                                        Children =
                                        {
                                            new Label(EntityNames.Of(unit.Kind), Theme.Heading) { Grow = 1 },
                                            new Label(((int)figure(unit)).Grouped(), digits),
                                        },
                                    },
                                    new ProgressBar(figure(unit) / most, color) { Height = 14 },
                                },
                            },
                        },
                    },
                },
            });
        }
        return column;
    }
}
