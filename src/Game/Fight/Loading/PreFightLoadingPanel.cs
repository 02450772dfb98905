using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Tells about the coming fight while its scene loads, and stays until the player is ready.</summary>
public sealed class PreFightLoadingPanel : Overlay
{
    /// <summary>The fight id that stands for the way to the world map.</summary>
    public const int WorldMap = 1;

    private const float Duration = 3, ButtonAfterLoad = 2, LandingAfterLoad = 0.3f, SlideSeconds = 0.5f;

    /// <summary>The numbers of the texts about a fight against General Green, and against pirates.</summary>
    private const int Generals = 4, Pirates = 20;

    /// <summary>The first fights of their kind have texts of their own.</summary>
    private static readonly int[] s_introduced = [FightIds.FirstGuidedFight, 9503, 9601, 9801];

    private readonly Label _small = new("", Theme.Bright with { Size = 24, Color = Theme.Rgb(0xFFE08A) });
    private readonly Label _big = new("", Theme.Large with { Size = 58 });
    private readonly Label _help = new("", Theme.Heading with { Size = 21 }) { Wraps = true };
    /// <summary>From the row of picture and text to the screen's edge and a little beyond.</summary>
    private const float LowerEdge = 70;

    private readonly Icon _face = new("", 400);
    private readonly ProgressBar _bar = new(0, Theme.Gold) { Height = 24 };
    private readonly Button _close;

    /// <summary>Where the airship takes the player; nothing on the way to a fight.</summary>
    private string? _destination;
    private SceneLoad? _load;
    private float _timer;
    private float _loadedFor;

    static PreFightLoadingPanel() => GameLoop.OnReset(() => TappedToContinue = true);

    public PreFightLoadingPanel()
    {
        Solid = true;
        _close = new Button(Vars.read_lok("fight_ready"), ButtonKind.Fight)
        {
            Name = "Close",
            FontSize = 25,
            MinWidth = 240,
            MinHeight = 62,
            AlignX = Align.Start,
            Clicked = DisablePanel,
        };
        var rays = new Rays(980, Theme.Rgb(0xFFB85A)) { AlignX = Align.Center, AlignY = Align.Center, Opacity = 0.7f };
        var box = new Box { Padding = (20, 16) };
        box.Add(_help);
        Add(new Row
        {
            Gap = 30,
            MaxWidth = 1240,
            Margin = (60, 40),
            Children =
            {
                new Overlay { Width = 440, Children = { rays, _face } },
                new Column
                {
                    Grow = 1,
                    Gap = 14,
                    Children = { _small, _big, box, _bar, new Overlay { Height = 66, Children = { _close } } },
                },
            },
        });
        _face.AlignX = Align.Center;
    }

    /// <summary>False from the moment at which the panel opens until the player closes it.</summary>
    public static bool TappedToContinue { get; private set; } = true;

    /// <summary>-1 when no fight is loading.</summary>
    public int FightId { get; private set; } = -1;

    protected override bool IsPainted => true;

    /// <summary>The number of a fight's texts.</summary>
    public static int IDconvertor(int fightId) => fightId switch
    {
        9501 => 1,
        9503 => 2,
        9504 => 3,
        >= 9401 and <= 9449 => Generals,
        FightIds.Village => 5,
        FightIds.Ship => 6,
        FightIds.Pirates => Pirates,
        >= 9701 and <= 9799 => 7,
        >= 9601 and <= 9699 => 8,
        >= 9801 and <= 9899 => 9,
        9505 => 10,
        9506 => 11,
        9502 => 12,
        >= 9507 and <= 9513 => fightId - 9507 + 13,
        _ => 0,
    };

    /// <summary>Whom the player will meet; villages, ships and islands of others have no leader of their own.</summary>
    private static int FaceOf(int number, int fightId) => number switch
    {
        5 => 6110,
        6 => 6104,
        7 => 6128,
        _ => OpponentLook.LeaderOf(fightId),
    };

    public void Open(FightTypeEnum type, int fightId)
    {
        if (fightId == WorldMap)
        {
            Fly("WorldMap", "map_flight");
            return;
        }
        _destination = null;
        if (s_introduced.Contains(fightId))
        {
            _small.Text = Vars.read_lok($"custom_little_title_{fightId}");
            _big.Text = Vars.read_lok($"custom_fight_title_{fightId}");
            _help.Text = Vars.read_lok($"custom_fight_desc_{fightId}");
            _face.Key = Pictures.KeyOfEnemy(OpponentLook.LeaderOf(fightId), isLarge: true);
        }
        else
        {
            Announce(type, fightId, IDconvertor(fightId));
        }
        Begin(fightId);
        // The blade of the button that led here strikes first.
        Motion.Run(this, 0.4f, static _ => { }, static () => GameAudio.Play("fxReadyFightArena"), name: "fanfare");
    }

    private void Announce(FightTypeEnum type, int fightId, int number)
    {
        _small.Text = Vars.read_lok($"prefight_subtitle_{number}");
        _help.Text = Vars.read_lok(number == Pirates && Vars.tutorialMode ? "prefight_help_lent" : $"prefight_help_{number}");
        (_big.Text, _face.Key) = type switch
        {
            _ when number == Generals => (TitleOf(number), Pictures.KeyOf(Character.GeneralGreen, isFigure: true)),
            _ when number == Pirates => (TitleOf(number), Pictures.KeyOf(Symbol.CocoPirate, isFigure: true)),
            FightTypeEnum.UndergroundOne or FightTypeEnum.UndergroundTwo =>
                (Vars.read_lok($"under_name_{fightId}"), Pictures.KeyOfEnemy(OpponentLook.LeaderOf(fightId), isLarge: true)),
            FightTypeEnum.MonsterFight when FightLaunch.Current is { OpponentAvatar: > 0 and var ruler } =>
                (TitleOf(number), Pictures.KeyOfEnemy(ruler, isLarge: true)),
            // Whom the player has challenged is known already.
            FightTypeEnum.FriendlyFight when FightLaunch.Current is { OpponentName.Length: > 0, OpponentAvatar: > 0 } friend =>
                (friend.OpponentName, Pictures.KeyOfLarge(friend.OpponentAvatar)),
            _ => (TitleOf(number), Pictures.KeyOfEnemy(FaceOf(number, fightId), isLarge: true)),
        };
    }

    /// <summary>The way back from the world map.</summary>
    public void FlyHome() => Fly("Base", "map_return");

    /// <summary>Nobody fights there: the airship lands by itself.</summary>
    private void Fly(string scene, string texts)
    {
        if (Active)
            return;
        _destination = scene;
        _small.Text = Vars.read_lok($"{texts}_subtitle");
        _big.Text = Vars.read_lok($"{texts}_title");
        _help.Text = Vars.read_lok($"{texts}_help");
        _face.Key = Pictures.KeyOf(Symbol.Airship, isFigure: true);
        Begin(WorldMap);
        GameAudio.Play("map_clouds");
        Invalidate();
    }

    private void Begin(int fightId)
    {
        FightId = fightId;
        TappedToContinue = false;
        (_timer, _loadedFor, _load) = (0, 0, null);
        _bar.Value = 0;
        _close.Active = false;
        Active = true;
        // Who is seen from the waist up stands behind the lower edge.
        bool isHalf = _face.Key == Pictures.KeyOf(Character.GeneralGreen, isFigure: true);
        (_face.AlignY, _face.Margin) = isHalf ? (Align.End, (0, 0, 0, -LowerEdge)) : (Align.Center, default(Edges));
        _face.SlideIn(-500, 0, SlideSeconds);
        _big.SlideIn(600, 0, 0.4f);
        Motion.Run(this, Step, "load");
    }

    private static string TitleOf(int number) => Vars.read_lok($"prefight_title_{number}");

    public void DisablePanel()
    {
        if (FightId == FightIds.FirstGuidedFight)
            ReportBug.SendTutorialManual("e3");
        Close();
    }

    /// <returns>False: no fight was on its way.</returns>
    public bool GiveUp()
    {
        if (!Active || _destination is not null)
            return false;
        Close();
        return true;
    }

    private void Close()
    {
        FightId = -1;
        TappedToContinue = true;
        Active = false;
    }

    protected override void Paint(SKCanvas canvas)
    {
        if (_destination is null)
            canvas.Fill(SKRect.Create(Size), 0, Theme.Rgb(0x4A2A6A), Theme.Rgb(0xA8405A), Theme.Rgb(0xF0883C));
        else
            PaintSky(canvas);
    }

    private void PaintSky(SKCanvas canvas)
    {
        canvas.Fill(SKRect.Create(Size), 0, Theme.Rgb(0x2F7FC4), Theme.Rgb(0x6CC0E8), Theme.Rgb(0xFFE2B0));
        using var cloud = new SKPaint { IsAntialias = true };
        for (int bank = 0; bank < 3; bank++)
        {
            cloud.Color = Theme.White.WithAlpha((byte)(70 + bank * 60));
            float height = Size.Height * (0.8f + bank * 0.08f);
            using var shape = new SKPath();
            shape.AddRect(new(0, height, Size.Width, Size.Height));
            for (int i = 0; i < 12; i++)
                shape.AddCircle((i + bank * 0.4f - 1) * Size.Width / 10, height + MathF.Sin(i * 2.3f + bank) * 22, 72 + (i * 7 + bank * 5) % 4 * 14);
            canvas.DrawPath(shape, cloud);
        }
    }

    private bool Step(float seconds)
    {
        if (!Active)
            return false;
        _timer += seconds;
        _bar.Value = _timer / Duration;
        if (_destination is not null && _timer > SlideSeconds)
            _face.Offset = new(0, MathF.Sin((_timer - SlideSeconds) * 2.5f) * 12);
        if (_timer > Duration / 2)
            _load ??= SceneManager.LoadAsync(_destination ?? FightScene.Name);
        if (_load?.IsDone != true)
            return true;
        _loadedFor += seconds;
        if (_loadedFor < (_destination is null ? ButtonAfterLoad : LandingAfterLoad) || _timer < Duration)
            return true;
        if (_destination is not null)
        {
            this.FadeTo(0, done: () =>
            {
                DisablePanel();
                Opacity = 1;
            });
            return false;
        }
        _close.Active = true;
        _close.PopIn();
        return false;
    }
}
