/*
 * Fills a grid with small cells, each showing a widget and the coroutine that animates it. Show
 * hangs a Player on the widget, and the Player starts the coroutine once the widget itself has
 * started. The coroutines change properties such as Zoom, Opacity, Offset or Text and yield
 * between steps; most loop without end, while FadeInLate, Type and AddLines finish after one pass.
 * Those that move by frame use the unscaled time. Several rely on the number or order of children
 * that the constructor gives them.
 */
using System.Collections;
using SkiaSharp;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Developer;

/// <summary>Ways to move and to change that no window of the game uses yet, each at work on a tile.</summary>
internal sealed class Motions : Panel
{
    private const float Tile = 84, CellWidth = 186, CellHeight = 150;

    /// <summary>
    /// Five cells of 186 with four gaps of 8 take 962, which fits into the panel's width of 1034.
    /// </summary>
    private readonly Grid _cells = new(5) { Gap = 8, CellWidth = CellWidth, CellHeight = CellHeight };

    public Motions() : base("Motions")
    {
        Width = 1034;
        Add(_cells);
        Show("Grows and settles", Thing(6101), GrowAndSettle);
        Show("Three blinks", Thing(3002), Blink);
        Show("Two colours", Thing(201), Pulse);
        Show("Taking turns", new Overlay { Thing(1005), Thing(1006), Thing(1007) }, TakeTurns);
        Show("Now this, now that", new Overlay { Thing(6122), Thing(6104) }, Swap);
        Show("Waves", new Overlay { Width = Tile, Height = Tile }, SendWaves);
        Show("Late texts", new Column { Text("One of them"), Text("and another") }, FadeInLate);
        Show("Typed", Text("Every letter has its moment, and then it has to wait for the others."), Type);
        Show("Line by line", Text(""), AddLines);
        Show("Fades to black", new Overlay { Thing(1001), new Curtain(), Text("Good night") }, FadeToBlack);
        Show("Rests after a press", new Button("Press", ButtonKind.Act), Rest);
        Show("Turns on itself", Thing(3101), TurnAround);
        Show("Comes after", new Overlay { Small(6110), Small(6101) }, Chase);
        Show("Near and far", new Overlay { Small(1006, 34), Small(1005, 52), Small(1002, 76) }, PassBy);
        Show("Flows", new Stream(), Flow);
    }

    private static ItemTile Thing(int id) => Tiles.Of(id, Tile);

    private static Icon Small(int id, float size = 50) => new($"{id}", size) { AlignX = Align.Center, AlignY = Align.Center };

    private static Label Text(string text) => new(text, Theme.Body with { Size = 15 }) { Wraps = true, TextAlign = Align.Center };

    /// <summary>
    /// The type parameter lets each coroutine take the exact widget it needs, such as a Label or a
    /// Button, without a cast. The widget gets 118 of the cell's 150 in height, and the remaining
    /// 32 are for the name below.
    /// </summary>
    private void Show<T>(string name, T shown, Func<T, IEnumerator> play) where T : Widget
    {
        (shown.AlignX, shown.AlignY) = (Align.Center, Align.Center);
        shown.Add(new Player(() => play(shown)));
        _cells.Add(new Column
        {
            Children = { new Overlay { Height = CellHeight - 32, Children = { shown } }, new Label(name, Theme.Small) { TextAlign = Align.Center } },
        });
    }

    /// <summary>Brings a value closer to its goal, the slower the closer it is.</summary>
    private static float Nearer(float value, float goal, float share) => value + (goal - value) * Math.Clamp(share, 0, 1);

    private static IEnumerator GrowAndSettle(Widget thing)
    {
        const float Small = 0.1f, Hold = 1.2f, Back = 0.18f;
        while (true)
        {
            // Zoom follows t from 0.1 upwards, 0.55 after half a second. Nearer clamps the share
            // at 1, so full size is reached after one second and held for the last 0.2.
            for (float t = 0; t < Hold; t += Time.UnscaledDelta)
            {
                thing.Zoom = Nearer(Small, 1, t);
                yield return null;
            }
            // Time counts half here, so the 0.18 take 0.36 seconds. The zoom sinks from 1 to about
            // 1 - 0.9 * 0.18 = 0.84 and rests there for two seconds before the next round begins
            // at 0.1.
            for (float t = 0; t < Back; t += Time.UnscaledDelta / 2)
            {
                thing.Zoom = Nearer(1, Small, t);
                yield return null;
            }
            yield return Wait.RealSeconds(2);
        }
    }

    private static IEnumerator Blink(Widget thing)
    {
        const float Pause = 0.2f;
        thing.Opacity = 0;
        while (true)
        {
            for (int blink = 0; blink < 3; blink++)
            {
                // Each frame covers a part of the remaining distance, so the goal itself is never
                // quite reached and the loop has to stop at a threshold. From 0 to 0.9 takes a
                // little under half a second.
                for (; thing.Opacity < 0.9f; thing.Opacity = Nearer(thing.Opacity, 1, Time.UnscaledDelta * 5))
                    yield return null;
                yield return Wait.RealSeconds(Pause);
                for (; thing.Opacity > 0.1f; thing.Opacity = Nearer(thing.Opacity, 0, Time.UnscaledDelta * 5))
                    yield return null;
                // After the first two blinks the pause is 0.1 seconds, after the third 0.8, which
                // sets the groups of three apart.
                yield return Wait.RealSeconds(blink < 2 ? Pause / 2 : Pause * 4);
            }
        }
    }

    private static IEnumerator Pulse(ItemTile thing)
    {
        // Read once before the loop, because the loop overwrites the tile's colour.
        SKColor from = thing.Color, to = Theme.Red;
        for (float t = 0; ; t += Time.UnscaledDelta)
        {
            // A triangle wave with a period of two seconds: t = 0 gives 0, 0.5 gives 0.5, 1 gives
            // 1, 1.5 gives 0.5 and 2 gives 0 again. The share stays within 0 and 1, so each
            // channel stays between its two ends and fits a byte.
            float share = 1 - MathF.Abs(t % 2 - 1);
            thing.Color = new((byte)Nearer(from.Red, to.Red, share), (byte)Nearer(from.Green, to.Green, share), (byte)Nearer(from.Blue, to.Blue, share));
            yield return null;
        }
    }

    private static IEnumerator TakeTurns(Overlay things) => Alternate(things, static () => 0.8);

    private static IEnumerator Swap(Overlay things) => Alternate(things, static () => 3 + 3 * Random.Shared.NextDouble());

    /// <summary>
    /// Shows one child at a time and hides the others; with three children the turns 0, 1, 2, 3
    /// show places 0, 1, 2, 0. The delay is a function because it is asked anew each turn, which
    /// gives Swap a different wait between 3 and 6 seconds every time.
    /// </summary>
    private static IEnumerator Alternate(Overlay things, Func<double> seconds)
    {
        Widget[] all = [.. things.Children.OfType<Widget>()];
        for (int turn = 0; ; turn++)
        {
            foreach (var (place, thing) in all.Index())
                thing.Opacity = place == turn % all.Length ? 1 : 0;
            yield return Wait.RealSeconds(seconds());
        }
    }

    private static IEnumerator SendWaves(Overlay sea)
    {
        while (true)
        {
            var wave = new Ripple { AlignX = Align.Center, AlignY = Align.Center, Floats = true };
            sea.Add(wave);
            wave.Play();
            yield return Wait.RealSeconds(1);
            // Each ripple goes before the next is added; otherwise the overlay would gain one
            // every second.
            wave.Destroy();
        }
    }

    private static IEnumerator FadeInLate(Column texts)
    {
        Widget[] all = [.. texts.Children.OfType<Widget>()];
        Array.ForEach(all, static text => text.Opacity = 0);
        yield return Wait.RealSeconds(1);
        // The first text can speak for all, since all start at 0 and get the same share each
        // frame. Reaching 0.95 takes about three seconds, and the step after the loop closes the
        // gap that Nearer would leave. At least one child is needed.
        while (all[0].Opacity < 0.95f)
        {
            Array.ForEach(all, static text => text.Opacity = Nearer(text.Opacity, 1, Time.UnscaledDelta));
            yield return null;
        }
        Array.ForEach(all, static text => text.Opacity = 1);
    }

    private static IEnumerator Type(Label text)
    {
        string whole = text.Text;
        // Counts up to and including the length, so the first step shows nothing and the last the
        // whole text. The text was saved beforehand, since the label is cut down at once.
        for (int letters = 0; letters <= whole.Length; letters++)
        {
            text.Text = whole[..letters];
            yield return Wait.RealSeconds(0.01);
        }
    }

    private static IEnumerator AddLines(Label text)
    {
        for (int line = 0; line < 4; line++)
        {
            text.Text += $"{Vars.read_lok($"txtLoading_{line}")}\n";
            yield return Wait.RealSeconds(0.7);
        }
    }

    private static IEnumerator FadeToBlack(Overlay scene)
    {
        // Skips the tile, which stays visible beneath. What remains must be the curtain and then
        // the label, in the order the constructor adds them, because the cast below expects the
        // label at index 1.
        Widget[] dark = [.. scene.Children.OfType<Widget>().Skip(1)];
        ((Label)dark[1]).Color = new(255, 217, 38);
        // Opacity rises during the first second, holds at 1 for the next two and drops back to 0
        // when t wraps at 3.
        for (float t = 0; ; t = (t + Time.UnscaledDelta) % 3)
        {
            foreach (var part in dark)
                part.Opacity = MathF.Min(1, t);
            yield return null;
        }
    }

    private static IEnumerator Rest(Button button)
    {
        const double Seconds = 7;
        bool isPressed = false;
        button.Clicked = () => isPressed = true;
        while (true)
        {
            yield return Wait.Until(() => isPressed);
            // Clears the flag together with the button, or the next Until would pass at once
            // without a new press. The button returns only after seven seconds and once no sync is
            // running.
            button.Enabled = isPressed = false;
            yield return Wait.RealSeconds(Seconds);
            yield return Wait.While(static () => PlayerData.IsSyncing);
            button.Enabled = true;
        }
    }

    private static IEnumerator TurnAround(Widget thing)
    {
        while (true)
        {
            // At 150 degrees a second a full turn takes 2.4 seconds; the remainder keeps the angle
            // below 360.
            thing.Turn = (thing.Turn + 150 * Time.UnscaledDelta) % 360;
            yield return null;
        }
    }

    private static IEnumerator Chase(Overlay two)
    {
        const float Speed = 3;
        Widget[] both = [.. two.Children.OfType<Widget>()];
        for (float t = 0; ; t += Time.UnscaledDelta)
        {
            // The leader runs a lying figure of eight, since the height swings twice for each
            // swing in width; one round takes about 6.3 seconds. It moves first, so that the
            // follower aims at its new place. Should a frame last longer than a third of a second,
            // the clamp in Nearer puts the follower on the leader and not beyond.
            both[0].Offset = new(54 * MathF.Cos(t), 24 * MathF.Sin(2 * t));
            float share = Time.UnscaledDelta * Speed;
            both[1].Offset = new(Nearer(both[1].Offset.X, both[0].Offset.X, share), Nearer(both[1].Offset.Y, both[0].Offset.Y, share));
            yield return null;
        }
    }

    /// <summary>As from a ship: what is near moves most.</summary>
    private static IEnumerator PassBy(Overlay view)
    {
        Widget[] layers = [.. view.Children.OfType<Widget>()];
        for (float t = 0; ; t += Time.UnscaledDelta)
        {
            // The children must be listed from far to near: places 0, 1 and 2 swing by 10, 34 and
            // 58 and sit at heights -12, 0 and 12.
            foreach (var (depth, layer) in layers.Index())
                layer.Offset = new(MathF.Sin(t) * (10 + 24 * depth), 12 * depth - 12);
            yield return null;
        }
    }

    private static IEnumerator Flow(Stream water)
    {
        while (true)
        {
            water.Way += 22 * Time.UnscaledDelta;
            // Way is a plain property that does not ask for a repaint itself, so the new position
            // would not show without this.
            water.Invalidate();
            yield return null;
        }
    }

    /// <summary>A pattern that goes on for ever.</summary>
    private sealed class Stream : Widget
    {
        private const float Step = 26;

        public Stream() => (Width, Height) = (CellWidth - 40, CellHeight - 50);

        public float Way { get; set; }

        protected override bool IsPainted => true;

        protected override void Paint(SKCanvas canvas)
        {
            var area = SKRect.Create(Size);
            canvas.Fill(area, 10, Theme.Teal);
            using var line = Engine.Ui.Art.Pen(Theme.White.WithAlpha(120), 5);
            canvas.Save();
            canvas.ClipRect(area);
            // Only the remainder of Way matters, so the pattern repeats every 26: a Way of 30
            // starts at 4 - 26 = -22. Starting one step left and ending one step beyond the right
            // edge leaves no gap for the slanted lines, and the clip cuts off what overhangs.
            for (float x = Way % Step - Step; x < area.Right + Step; x += Step)
                canvas.DrawLine(x, area.Bottom, x + Step, area.Top, line);
            canvas.Restore();
        }
    }

    /// <summary>
    /// Takes a function and not a finished enumerator, so the coroutine is created only when the
    /// component starts.
    /// </summary>
    private sealed class Player(Func<IEnumerator> play) : Component
    {
        protected override void OnStarted() => Run(play());
    }

    private sealed class Curtain : Widget
    {
        public Curtain() => (Width, Height) = (CellWidth - 20, CellHeight - 34);

        protected override bool IsPainted => true;

        protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 8, SKColors.Black);
    }
}
