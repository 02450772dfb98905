using System.Collections;
using System.Globalization;
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>The interface of a fight: gates and clock above, cards and energy below, and what leads in and out.</summary>
public sealed class PvpEnvironmentControll(FightDisplay display, PvPCameraDragControll view, UiRoot screen) : Component
{
    /// <summary>Seconds of the player's time between the end and the panel that tells it.</summary>
    private const float EndShows = 2;
    private const float SlowFor = 1.1f, SlowTime = 0.3f;
    private const float LastSeconds = 30;

    private readonly GateSign[] gates = new GateSign[2];
    private readonly EnergyBar energy = new();
    private readonly Label clock = new("", Theme.Large with { Size = 29 }) { AlignX = Align.Center, TextAlign = Align.Center };
    private readonly Label call = new("", new TextLook(92, Theme.White, Theme.Shade)) { AlignX = Align.Center, AlignY = Align.Center, Margin = (0, 0, 0, 150), TextAlign = Align.Center };
    private Box tray = null!;
    private btnSurrender surrender = null!;
    private Box clockPlate = null!;
    private IFight fight = null!;
    private int shownSecond = -1;
    private int shownCount = -1;
    private bool isShown;

    static PvpEnvironmentControll() => GameLoop.OnReset(() => instance = null);

    public static PvpEnvironmentControll? instance { get; private set; }

    public Ph_SinglePlayerDeckHandler Hand { get; private set; } = null!;

    /// <summary>Null until the fight has ended and its result shows.</summary>
    public EndPanel? EndGamePanel { get; private set; }

    /// <summary>For scripts, which lead only battles that are played here; null in others.</summary>
    public DropZones? Player0Zones => (fight as Battle)?.Side(0).Zones;

    public override int Order => 15;

    public void Show(IFight shown, OpponentLook opponent)
    {
        fight = shown;
        foreach (int side in new[] { 0, 1 })
        {
            var (name, avatar) = side == fight.OwnSide ? new(PlayerData.PlayerName, PlayerData.AvatarId) : opponent;
            gates[side] = new(side, side == fight.OwnSide, name, avatar, fight.Gate(side).Full);
        }
        clockPlate = new Box(BoxLook.Dark) { AlignX = Align.Center, AlignY = Align.Start, Margin = (0, 12, 0, 0), MinWidth = 112, Padding = (14, 4, 14, 6) };
        clockPlate.Add(clock);

        var guide = new DropGuide(fight, display.Field, view);
        display.Node.AddChild(new Node("Drop guide") { Components = { guide } });
        Hand = new(fight, guide, IsOverHand);
        var spell = new phSpellCardMover(fight, view, IsOverHand);
        display.Node.AddChild(spell.Circle);
        tray = new Box(BoxLook.Frame) { AlignX = Align.Center, AlignY = Align.End, Padding = (24, 22, 24, 44), Margin = (0, 0, 0, -34) };
        tray.Add(new Row { Hand, spell });
        energy.Floats = true;
        (energy.AlignX, energy.AlignY, energy.Margin) = (Align.Center, Align.Start, (0, -15, 0, 0));
        tray.Add(energy);

        screen.KeepsDirection = true;
        foreach (Widget part in new Widget[] { gates[0], gates[1], clockPlate, tray, call })
            screen.Add(part);
        surrender = new(fight) { AlignX = Align.Start, AlignY = Align.End, Margin = 16 };
        screen.Add(surrender);
        // Until the fight is shown, nothing covers the field.
        SlideAside(1);
        Hand.CreateCards();
        fight.Happened += Tell;
        if (fight.Phase == BattlePhase.Waiting)
            return;
        ShowInterface();
        Introduce();
    }

    public void MatchTimerLogic(string text) => clock.Text = text;

    /// <summary>Brings in the interface while the view comes from the enemy's gate.</summary>
    public void ShowInterface()
    {
        if (isShown)
            return;
        isShown = true;
        GameAudio.Play("pvp_panelscoming");
        Motion.Run(screen, 0.6f, t => SlideAside(1 - t), name: "come");
        view.JumpTo(view.RLimit);
        view.target = 0;
    }

    public void SetBotSpriteAndName(int avatarId, string name) => (gates[1 - fight.OwnSide].Avatar, gates[1 - fight.OwnSide].Title) = (avatarId, name);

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
        if (fight is null)
            return;
        energy.SetEnergyUI(fight.Hand.Energy, fight.Hand.EnergyTimer);
        Hand.refreshCardEnergies(fight.Hand.Energy);
        int second = (int)MathF.Floor(fight.TimeLeft);
        if (second != shownSecond && fight.Phase != BattlePhase.Over)
        {
            shownSecond = second;
            MatchTimerLogic(ClockText(fight.TimeLeft));
            if (fight.TimeLeft < LastSeconds)
            {
                clock.Color = Theme.Rgb(0xFF8A70);
                clockPlate.Bounce(0.08f);
                if (fight.TimeLeft < 10)
                    GameAudio.Play("spawn_clock_1");
            }
        }
        if (fight.Phase == BattlePhase.Countdown)
            CountDown();
    }

    private void Introduce() => screen.Add(new VersusBanner(gates[0], gates[1], new ArenaNameSetter(fight.Type)));

    private bool IsOverHand(SKPoint point) => point.Y > tray.ScreenBounds.Top - 6;

    private void SlideAside(float share)
    {
        gates[0].Offset = gates[1].Offset = clockPlate.Offset = new(0, -110 * share);
        tray.Offset = surrender.Offset = new(0, 250 * share);
    }

    private void CountDown()
    {
        int count = (int)MathF.Ceiling(fight.CountdownLeft);
        if (count == shownCount || count > 3)
            return;
        shownCount = count;
        if (count <= 0)
            return;
        GameAudio.Play("spawn_clock_2", 1.6f);
        Call($"{count}", 0.9f);
    }

    private void Call(string text, float seconds)
    {
        call.Text = text;
        Motion.Run(call, seconds, t =>
        {
            call.Zoom = 1 + 0.9f * MathF.Pow(1 - MathF.Min(1, t * 4), 2);
            call.Opacity = Math.Clamp((1 - t) * 4, 0, 1);
        }, ease: Eases.Linear, name: "call");
    }

    private void Tell(in FightEvent happened)
    {
        switch (happened.Kind)
        {
            case FightEventKind.PhaseChanged when happened.Id == (int)BattlePhase.Countdown:
                ShowInterface();
                Introduce();
                break;
            case FightEventKind.PhaseChanged when happened.Id == (int)BattlePhase.Running:
                ShowInterface();
                GameAudio.Play("pvp_startfight");
                Call(Vars.read_lok("fight_go"), 1.1f);
                break;
            case FightEventKind.HandChanged when happened.Side == fight.OwnSide:
                Hand.UpdateCards(happened.Id);
                break;
            case FightEventKind.CardRefused when happened.Side == fight.OwnSide:
                Hand.Refuse(happened.Id, happened.Verdict);
                break;
            case FightEventKind.GateHit:
                gates[happened.Side].ShowHp(fight.Gate(happened.Side).Left);
                gates[happened.Side].TakeHit();
                break;
            case FightEventKind.Ended:
                Run(End(fight.Ending!.Result));
                break;
        }
    }

    private IEnumerator End(FightResult result)
    {
        Modals.CloseAll();
        GameAudio.PlayMusic(null);
        Motion.Run(screen, 0.35f, t => tray.Offset = surrender.Offset = new(0, 250 * t), ease: Eases.In, name: "go");
        if (result != FightResult.DRAW)
        {
            // The moment at which a gate falls deserves to be seen.
            Time.Scale = SlowTime;
            yield return Wait.RealSeconds(SlowFor);
            Time.Scale = 1;
            yield return Wait.RealSeconds(EndShows - SlowFor);
        }
        GameAudio.Play(result == FightResult.WON ? "fight_won" : "fight_lost");
        EndGamePanel = EndPanel.Show(fight);
    }
}
