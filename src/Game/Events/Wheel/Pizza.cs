/*
 * Shows the slices as a wheel, turns it until a given slice lies under the fork, and then pulls
 * that slice out. Draw is the way in: it pushes the last winner back, steps a WheelTurn frame by
 * frame, and calls PullOut once the wheel rests. The pizza does not choose the slice, and a swipe
 * merely calls Swiped. IsTurning keeps drags and the hint away meanwhile; a second Draw must wait
 * until the first is done.
 */
using SkiaSharp;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Rules.Definitions;

namespace Velmor.Events;

/// <summary>The wheel of fortune. It turns under a fork, which ticks over the olives.</summary>
internal sealed class Pizza : Overlay
{
    /// <summary>Degrees between two olives.</summary>
    private const float Olives = 20;

    private const float Radius = 234, Pulled = 34, LongSwipe = 150, SecondsToHint = 1.5f;

    private readonly PizzaSlice[] _parts;
    private readonly CheeseStrings _strings = new(Radius) { Active = false };
    private readonly Overlay _wheel = new() { Width = Radius * 2, Height = Radius * 2, AlignX = Align.Center, AlignY = Align.Center };
    private readonly Fork _fork = new() { AlignX = Align.Center, AlignY = Align.Start };
    private readonly Column _hint = new()
    {
        Gap = -14,
        AlignX = Align.End,
        AlignY = Align.Center,
        Opacity = 0,
        Children = { new Icon("down", 34), new Icon("down", 34), new Icon("down", 34) },
    };
    private PizzaSlice? _won;
    private SKPoint _from;
    private float _haste = 1, _idle;

    /// <param name="slices">What each slice may bring.</param>
    public Pizza(Item[][] slices)
    {
        (Width, Height) = (Radius * 2 + 24, Radius * 2 + 66);
        Solid = KeepsDirection = true;
        // Slice n lies at -n times WheelTurn.Slice, so turning the wheel by n times that angle
        // brings it to the top. The pin holds its tip at the centre.
        _parts = [.. slices.Select(static (things, number) =>
            new PizzaSlice(number, Radius, things) { Pin = new(Radius, Radius), Turn = -number * WheelTurn.Slice })];
        var wheel = new Overlay
        {
            AlignX = Align.Center,
            AlignY = Align.End,
            Width = Radius * 2,
            Height = Radius * 2,
            Children = { new Peel { AlignX = Align.Center, AlignY = Align.Center }, _wheel },
        };
        _strings.Pin = new(Radius, Radius);
        // Added before the slices, so that it lies below them.
        _wheel.Add(_strings);
        foreach (var part in _parts)
            _wheel.Add(part);
        Add(wheel);
        Add(_fork);
        Add(_hint);
        // Hurries the present turn alone, as Draw sets the pace back to 1.
        Clicked = () => _haste = 4;
        // Returning true keeps this running, so the hint is looked after between the turns as
        // well.
        Motion.Run(this, seconds =>
        {
            Hint(seconds);
            return true;
        });
    }

    public bool IsTurning { get; private set; }

    /// <summary>Shows that one can turn it by hand.</summary>
    public bool InvitesSwipe { get; set; }

    /// <summary>A long swipe downwards, as one would turn a real one.</summary>
    public Action? Swiped { get; init; }

    /// <summary>Turns until a slice lies under the fork, and pulls it out. A press makes it hurry.</summary>
    public async Task Draw(int slice)
    {
        PushBack();
        (IsTurning, _haste) = (true, 1);
        var turn = new WheelTurn(slice);
        // Lets Draw wait for the motion below, which completes it in its last frame and then ends
        // by returning false; a second SetResult would throw.
        var rested = new TaskCompletionSource();
        int olive = 0;
        Motion.Run(this, seconds =>
        {
            turn.Step(seconds * _haste);
            _wheel.Turn = turn.Angle % 360;
            // The olives lie 10 degrees to either side of a slice's middle, hence the half step:
            // an angle of -9 gives 0, -10 gives 1 and -30 gives 2.
            int passed = (int)((Olives / 2 - turn.Angle) / Olives);
            // Compares with the last frame's count, so several olives passed in one frame make a
            // single tick.
            if (passed != olive)
            {
                olive = passed;
                _fork.Tick();
                GameAudio.Play("wheel_peg");
            }
            if (!turn.IsOver)
                return true;
            rested.SetResult();
            return false;
        });
        await rested.Task;
        IsTurning = false;
        // The pull is not awaited: Draw is done when it starts.
        PullOut(_parts[slice]);
    }

    protected override bool BeginDrag(SKPoint start, SKPoint movement)
    {
        (_from, _idle) = (start, 0);
        return !IsTurning;
    }

    protected override void EndDrag(SKPoint point)
    {
        // Y grows downwards, so a swipe upwards is negative and does not count. From 100 to 260 is
        // enough, to 250 is not.
        if (point.Y - _from.Y > LongSwipe)
            Swiped?.Invoke();
    }

    /// <summary>Arrows that nobody needs who knows what to do.</summary>
    private void Hint(float seconds)
    {
        _idle = InvitesSwipe && !IsTurning ? _idle + seconds : 0;
        // Hidden for the first 1.5 idle seconds, then fades in over one more.
        _hint.Opacity = Math.Clamp(_idle - SecondsToHint, 0, 1);
        _hint.Offset = new(0, 10 * MathF.Sin(_idle * 4));
    }

    private void PullOut(PizzaSlice slice)
    {
        _won = slice;
        // Above its neighbours.
        _wheel.AddChild(slice);
        (_strings.Active, _strings.Turn) = (true, slice.Turn);
        // The offset is in the turned frame of the wheel, so it has to follow the slice's own
        // turn: 0 gives (0, -34), and -60 gives about (-29, -17).
        var (sin, cos) = MathF.SinCos(slice.Turn * MathF.PI / 180);
        Motion.Run(slice, 0.55f, t =>
        {
            slice.Offset = new(sin * Pulled * t, -cos * Pulled * t);
            slice.Zoom = 1 + 0.08f * t;
            _strings.Length = Pulled * t;
            // The fork makes room for it.
            _fork.Offset = new(0, -Pulled * t);
        }, ease: Eases.Back, name: "pull");
    }

    private void PushBack()
    {
        if (_won is not { } slice)
            return;
        // Stopped before the reset, or a pull still under way would move the slice out again. The
        // name must match the one in PullOut.
        Motion.Stop(slice, "pull");
        (slice.Offset, slice.Zoom, _strings.Active, _won) = (default, 1, false, null);
        _fork.Offset = default;
    }

    /// <summary>The board on which it came out of the oven.</summary>
    private sealed class Peel : Widget
    {
        /// <summary>
        /// 26 wider than the wheel, so a rim of 13 shows all round.
        /// </summary>
        public Peel() => Width = Height = Radius * 2 + 26;

        protected override bool IsPainted => true;

        protected override float Bleed => 24;

        protected override void Paint(SKCanvas canvas)
        {
            var area = SKRect.Create(Size);
            canvas.Shadow(area, Size.Width / 2, 22, 190, 9);
            canvas.Fill(area, Size.Width / 2, Theme.Ink);
            canvas.Fill(area.Grow(-3), Size.Width / 2, Theme.Rgb(0xE3AC6A), Theme.Rgb(0xA9703F));
        }
    }
}
