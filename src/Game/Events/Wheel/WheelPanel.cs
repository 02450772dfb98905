/*
 * Lets the player spin the wheel of fortune and hands over what was won. The button and a swipe on
 * the pizza both end in Spin, which starts Play: the server draws first, then the pizza turns to
 * that slice, and at last the prize is fetched. Refresh, run by a Ticker, brings counter, button
 * and waiting time up to date from RewardWheel. The wheel's State must be there before the panel
 * is made; OpenWheel sees to that through Visit.
 */
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;

namespace Velmor.Events;

/// <summary>The wheel of fortune with its spins, and the ways to get more.</summary>
public sealed class WheelPanel : Panel
{
    /// <summary>
    /// Longer than the 0.55 seconds of the pull, which Draw does not wait for.
    /// </summary>
    private const double SecondsToSee = 0.9;

    private readonly RewardWheel _wheel;
    private readonly Pizza _pizza;
    private readonly CounterPill _spins;
    private readonly Button _spin;
    private readonly Button? _film;
    private readonly Label _free = new("", Theme.Body with { Size = 15 }) { TextAlign = Align.Center, Wraps = true };
    /// <summary>
    /// Set from the start of Play to its end; blocks a second spin and hides the film button.
    /// </summary>
    private bool _isBusy;

    /// <param name="film">The offer of a spin for a short film.</param>
    public WheelPanel(RewardWheel wheel, ShopOfferState? film) : base(Vars.read_lok("rewards_panel_8"))
    {
        _wheel = wheel;
        Padding = (20, 34, 24, 20);
        _pizza = new(wheel.State!.slices) { Swiped = Spin, AlignX = Align.Center, AlignY = Align.Center };
        _spins = new CounterPill($"{TokenIds.TokenSpinWheel}", wheel.Spins) { AlignX = Align.Center };
        _spin = new Button(Vars.read_lok("btn_wheel_spin")) { Name = "Spin", MinHeight = 76, FontSize = 30, Clicked = Spin };
        Confirm = _spin;
        // Hung from the top: what comes and goes below the button must not move it.
        var side = new Column { Width = 230, Gap = 14, AlignY = Align.Start, Margin = (0, 160, 0, 0), Children = { _spins, _spin, _free } };
        if (film is not null)
            side.Add(_film = new RewardedAdsButtonNew(film, Vars.read_lok("btn_wheel_video"), TakeSpin) { MinHeight = 56 });
        Add(new Row { Gap = 22, Children = { new Table { _pizza }, side } });
        Add(new Ticker(Refresh));
        Refresh();
    }

    private void Refresh()
    {
        _spins.Amount = _wheel.Spins;
        // Button and swipe hint share one condition, so the arrows never invite to a spin that
        // Spin would turn down.
        _pizza.InvitesSwipe = _spin.Enabled = _wheel.Spins > 0 && !_isBusy;
        if (_film is not null)
            _film.Active = !_isBusy;
        int wait = _wheel.SecondsToFreeSpin;
        _free.Text = wait > 0 ? string.Format(Vars.read_lok("wheel_next"), Countdown.Long(wait)) : "";
        // The free spin is due. Visit returns at once while an earlier call is still asking, so
        // ticks in between send nothing more.
        if (wait == 0)
            _wheel.Visit().LogFailure();
    }

    private void Spin()
    {
        // A swipe gets here without the button, so its state has to be checked too.
        if (_spin.Enabled && !_isBusy)
            Play().LogFailure();
    }

    private async Task Play()
    {
        // The prize is the player's before the wheel rests; who sees it through should see it.
        (_isBusy, CanClose) = (true, false);
        Refresh();
        try
        {
            // Null means that there is nothing to show; the finally block still frees the panel,
            // and the next Refresh the button.
            if (await _wheel.Spin() is not { } draw)
                return;
            await _pizza.Draw(draw.slice);
            GameAudio.Play("wheelspinwin");
            Confetti.Burst(_pizza, new(_pizza.Size.Width / 2, 90));
            await Time.RealDelay(SecondsToSee);
            // The draw names the slice and the place within it, which together give the one item
            // to fetch.
            await _wheel.Fetch(_wheel.State!.slices[draw.slice][draw.place]);
        }
        finally
        {
            (_isBusy, CanClose) = (false, true);
        }
    }

    /// <summary>
    /// Just the picture of a token on its way; the number itself comes from Refresh. The film
    /// button calls this, so _film is set by then.
    /// </summary>
    private void TakeSpin() => Notices.Fly($"{TokenIds.TokenSpinWheel}", new(_film!.ScreenBounds.MidX, _film.ScreenBounds.MidY), _spins.Target, count: 1);

    /// <summary>Dark, with golden light behind the pizza.</summary>
    private sealed class Table : Overlay
    {
        public Table()
        {
            (Width, Height) = (540, 566);
            // Far larger than the table, which clips them. Added here, they lie below the pizza,
            // which comes in after the constructor.
            Add(new Rays(900, Theme.Gold) { AlignX = Align.Center, AlignY = Align.Center, Margin = -110 });
        }

        protected override bool IsPainted => true;

        protected override bool ClipsContent => true;

        protected override void Paint(SKCanvas canvas) => canvas.FillRound(SKRect.Create(Size), 16, Theme.Rgb(0x8A5AA8), Theme.Night);
    }
}
