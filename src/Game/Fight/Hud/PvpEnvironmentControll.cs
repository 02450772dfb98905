using System.Collections;
using System.Globalization;
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>The interface of a fight: gates and clock above, cards and energy below, and what leads in and out.</summary>
public sealed class PvpEnvironmentControll(FightDisplay display, PvPCameraDragControll view, UiRoot screen) : Component
{
    private const float SlowFor = 1.1f, SlowTime = 0.3f;
    private const float LastSeconds = 30;

    private readonly GateSign[] _gates = new GateSign[2];
    private readonly EnergyBar _energy = new();
    private readonly Label _clock = new("", Theme.Large with { Size = 29 }) { AlignX = Align.Center, TextAlign = Align.Center };
    private readonly Label _call = new("", new TextLook(92, Theme.White, Theme.Shade))
    {
        AlignX = Align.Center,
        AlignY = Align.Center,
        Margin = (0, 0, 0, 150),
        TextAlign = Align.Center,
    };
    private readonly List<phSpellCardMover> _spells = [];
    private Box _tray = null!;
    private Box _clockPlate = null!;
    private IFight _fight = null!;
    private int _shownSecond = -1;
    private int _shownCount = -1;
    private bool _isShown;

    /// <summary>When the fight began, and how long it has lasted.</summary>
    private double _began, _lasted;

    static PvpEnvironmentControll() => GameLoop.OnReset(() => instance = null);

    public static PvpEnvironmentControll? instance { get => field.IfExists(); private set; }

    public Ph_SinglePlayerDeckHandler Hand { get; private set; } = null!;

    public btnSurrender Surrender { get; private set; } = null!;

    public EnergyBar Energy => _energy;

    /// <summary>Gates above, cards below; a lesson begins without them.</summary>
    public bool IsShown => _isShown;

    public UiRoot Screen => screen;

    /// <summary>Writes the seconds that are left.</summary>
    public Func<float, string> Clock { get; set; } = ClockText;

    /// <summary>The key of what is called out when the fight begins, and for how long.</summary>
    public (string Text, float Seconds) StartCall { get; set; } = ("fight_go", 1.1f);

    /// <summary>Seconds of the player's time between the end and the panel that tells it.</summary>
    public float EndShows { get; set; } = 2;

    /// <summary>Three, two, one, before that.</summary>
    public bool CountsDown { get; set; } = true;

    public phSpellCardMover? Spell(int place) => _spells.ElementAtOrDefault(place);

    /// <summary>Key of the picture of whoever fights on a side.</summary>
    public string FaceOf(int side) => _gates[side].Face;

    /// <summary>Null until the fight has ended and its result shows.</summary>
    public EndPanel? EndGamePanel { get; private set; }

    /// <summary>What the fight brings, as soon as whoever decides it has told; null where nothing is counted.</summary>
    public Task<List<GameEntity>>? Gains { get; set; }

    /// <summary>For scripts, which lead only battles that are played here; null in others.</summary>
    public DropZones? Player0Zones => (_fight as Battle)?.Side(0).Zones;

    /// <summary>There is something to lose.</summary>
    public bool IsFighting => _fight is { Phase: not BattlePhase.Over };

    public override int Order => 15;

    public void Show(IFight shown, OpponentLook opponent)
    {
        _fight = shown;
        foreach (int side in new[] { 0, 1 })
        {
            var (name, face) = side == _fight.OwnSide ? new(PlayerData.PlayerName, $"{PlayerData.AvatarId}") : opponent;
            _gates[side] = new(side, side == _fight.OwnSide, name, face, _fight.Gate(side).Full);
        }
        _clockPlate = new Box(BoxLook.Dark) { AlignX = Align.Center, AlignY = Align.Start, Margin = (0, 12, 0, 0), MinWidth = 112, Padding = (14, 4, 14, 6) };
        _clockPlate.Add(_clock);

        var guide = new DropGuide(_fight, display.Field, view);
        display.Node.AddChild(new Node("Drop guide") { Components = { guide } });
        Hand = new(_fight, guide, IsOverHand);
        var cards = new Row { Hand };
        foreach (var card in _fight.Hand.Spells)
        {
            var spell = new phSpellCardMover(_fight, card, view, IsOverHand);
            display.Node.AddChild(spell.Circle);
            cards.Add(spell);
            _spells.Add(spell);
        }

        _tray = new Box(BoxLook.Frame) { AlignX = Align.Center, AlignY = Align.End, Padding = (24, 22, 24, 44), Margin = (0, 0, 0, -34) };
        _tray.Add(cards);
        (_energy.Floats, _energy.Most) = (true, _fight.Hand.MostEnergy);
        (_energy.AlignX, _energy.AlignY, _energy.Margin) = (Align.Center, Align.Start, (0, -22, 0, 0));
        _tray.Add(_energy);

        screen.KeepsDirection = true;
        foreach (Widget part in new Widget[] { _gates[0], _gates[1], _clockPlate, _tray, _call })
            screen.Add(part);
        Surrender = new(_fight) { AlignX = Align.Start, AlignY = Align.End, Margin = 16 };
        screen.Add(Surrender);
        Surrender.Components.Add(new WayOut(Surrender));
        // Until the fight is shown, nothing covers the field.
        SlideAside(1);
        Hand.CreateCards();
        _fight.Happened += Tell;
        // A lesson has no clock, and brings in everything else when it speaks of it.
        _clockPlate.Active = _fight.Phase != BattlePhase.Lesson;
        if (_fight.Phase is BattlePhase.Waiting or BattlePhase.Lesson)
            return;
        ShowInterface();
        Introduce();
    }

    public void MatchTimerLogic(string text) => _clock.Text = text;

    /// <summary>Brings in the interface while the view comes from the enemy's gate.</summary>
    public void ShowInterface()
    {
        if (_isShown)
            return;
        _isShown = true;
        GameAudio.Play("pvp_panelscoming");
        Motion.Run(screen, 0.6f, t => SlideAside(1 - t), name: "come");
        if (_fight.Phase == BattlePhase.Lesson)
            return;
        view.JumpTo(view.RLimit);
        view.target = 0;
    }

    /// <summary>For scripts that change a gate without a blow.</summary>
    public void ShowGates()
    {
        foreach (var (side, gate) in _gates.Index())
            gate.ShowHp(_fight.Gate(side).Left);
    }

    public static string ClockText(float seconds)
    {
        int whole = Math.Max(0, (int)MathF.Floor(seconds));
        return string.Create(CultureInfo.InvariantCulture, $"{whole / 60}:{whole % 60:00}");
    }

    protected override void OnCreated() => instance = this;

    protected override void OnDestroyed()
    {
        if (instance == this)
            instance = null;
    }

    protected override void OnFrame()
    {
        if (_fight is null)
            return;
        _energy.SetEnergyUI(_fight.Hand.Energy, _fight.Hand.EnergyTimer);
        Hand.refreshCardEnergies(_fight.Hand.Energy);
        int second = (int)MathF.Floor(_fight.TimeLeft);
        if (second != _shownSecond && _fight.Phase != BattlePhase.Over)
        {
            _shownSecond = second;
            MatchTimerLogic(Clock(_fight.TimeLeft));
            if (_fight.TimeLeft < LastSeconds)
            {
                if (second == (int)LastSeconds - 1)
                    GameAudio.Play("time_low");
                _clock.Color = Theme.Rgb(0xFF8A70);
                _clockPlate.Bounce(0.08f);
                if (_fight.TimeLeft < 10)
                    GameAudio.Play(second % 2 == 0 ? "spawn_clock_1" : "spawn_clock_2");
            }
        }
        if (CountsDown && _fight.Phase == BattlePhase.Countdown)
            CountDown();
    }

    private void Introduce() => screen.Add(new VersusBanner(_gates[0], _gates[1], new ArenaNameSetter(_fight.Type)));

    private bool IsOverHand(SKPoint point) => point.Y > _tray.ScreenBounds.Top - 6;

    private void SlideAside(float share)
    {
        _gates[0].Offset = _gates[1].Offset = _clockPlate.Offset = new(0, -110 * share);
        _tray.Offset = Surrender.Offset = new(0, 250 * share);
    }

    private void CountDown()
    {
        int count = (int)MathF.Ceiling(_fight.CountdownLeft);
        if (count == _shownCount || count > 3)
            return;
        _shownCount = count;
        if (count <= 0)
            return;
        GameAudio.Play("count_beat");
        Call($"{count}", 0.9f);
    }

    private void Call(string text, float seconds)
    {
        _call.Text = text;
        Motion.Run(_call, seconds, t =>
        {
            _call.Zoom = 1 + 0.9f * MathF.Pow(1 - MathF.Min(1, t * 4), 2);
            _call.Opacity = Math.Clamp((1 - t) * 4, 0, 1);
        }, ease: Eases.Linear, name: "call");
    }

    private void Tell(in FightEvent happened)
    {
        switch (happened.Kind)
        {
            case FightEventKind.PhaseChanged when happened.Id == (int)BattlePhase.Countdown:
                _began = _fight.Now;
                ShowInterface();
                Introduce();
                break;
            case FightEventKind.PhaseChanged when happened.Id == (int)BattlePhase.Running:
                ShowInterface();
                GameAudio.Play("pvp_startfight");
                Call(Vars.read_lok(StartCall.Text), StartCall.Seconds);
                break;
            case FightEventKind.HandChanged when happened.Side == _fight.OwnSide:
                Hand.UpdateCards(happened.Id);
                break;
            case FightEventKind.CardRefused when happened.Side == _fight.OwnSide:
                Hand.Refuse(happened.Id, happened.Verdict);
                break;
            case FightEventKind.GateHit:
                _gates[happened.Side].ShowHp(_fight.Gate(happened.Side).Left);
                _gates[happened.Side].TakeHit();
                break;
            case FightEventKind.Ended:
                _lasted = _fight.Now - _began;
                Run(End(_fight.Ending!.Result));
                break;
        }
    }

    private IEnumerator End(FightResult result)
    {
        Modals.CloseAll();
        GameAudio.PlayMusic(null);
        Motion.Run(screen, 0.35f, t => _tray.Offset = Surrender.Offset = new(0, 250 * t), ease: Eases.In, name: "go");
        if (result != FightResult.DRAW)
        {
            // The moment at which a gate falls deserves to be seen.
            float slow = MathF.Min(SlowFor, EndShows);
            Time.Scale = SlowTime;
            yield return Wait.RealSeconds(slow);
            Time.Scale = 1;
            yield return Wait.RealSeconds(EndShows - slow);
        }
        else
        {
            // Whoever else hears of the end says first where the player goes from here.
            yield return null;
        }
        GameAudio.Play(result switch
        {
            FightResult.WON => "fight_won",
            FightResult.DRAW => "fight_draw",
            _ => "fight_lost",
        });
        EndGamePanel = EndPanel.Show(_fight, (float)_lasted, Gains);
    }
}
