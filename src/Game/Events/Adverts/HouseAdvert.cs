using SkiaSharp;
using Velmor.Engine.Services;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Events;

/// <summary>A short film about something from our own kitchens. It counts down, and whoever has seen enough may go.</summary>
internal sealed class HouseAdvert : Overlay
{
    /// <summary>What the films are about: they are numbered in this order.</summary>
    private static readonly int[] s_products = [203, 201, 6011, 3102, 6005, 6101];

    /// <summary>The punch line comes when one has begun to wonder.</summary>
    private const float Punch = 2;

    private readonly IAdverts _adverts;
    private readonly Label _countdown = new("", Theme.Large) { TextAlign = Align.Center, AlignY = Align.Center };

    /// <param name="number">Which film; they begin again after the last.</param>
    public HouseAdvert(IAdverts adverts, int number)
    {
        _adverts = adverts;
        number %= s_products.Length;
        (AlignX, AlignY, Solid) = (Align.Stretch, Align.Stretch, true);
        int product = s_products[number];
        var picture = new Icon($"{product}", 290) { AlignX = Align.Start, AlignY = Align.Center, Margin = (54, 0, 0, 0) };
        var line = new Label(Vars.read_lok($"advert_{number}_line"), Theme.Large with { Size = 25, Color = Theme.Rgb(0xFFF1C0) })
        {
            Wraps = true,
            TextAlign = Align.Center,
            Opacity = 0,
        };
        var film = new Film(Tiles.ColorOf(product))
        {
            AlignX = Align.Center,
            AlignY = Align.Center,
            Children =
            {
                new Rays(430, Theme.White) { AlignX = Align.Start, AlignY = Align.Center, Margin = (-16, -60, 0, -60), Opacity = 0.55f },
                picture,
                new Column
                {
                    AlignX = Align.End,
                    AlignY = Align.Center,
                    Width = 400,
                    Margin = (0, 0, 34, 0),
                    Gap = 18,
                    Children =
                    {
                        new Label(Vars.read_lok($"advert_{number}_title"), Theme.Large with { Size = 42 }) { Wraps = true, TextAlign = Align.Center },
                        line,
                    },
                },
            },
        };
        Add(film);
        Add(new Clock(_countdown) { AlignX = Align.Center, AlignY = Align.Center, Margin = (0, 0, 790, 400) });
        Add(new Button(Vars.read_lok("advert_skip"), ButtonKind.Quiet)
        {
            Name = "Skip",
            AlignX = Align.Center,
            AlignY = Align.Center,
            Margin = (0, 500, 0, 0),
            MinWidth = 260,
            Clicked = adverts.Abort,
        });
        Motion.Run(picture, 0.7f, t => (picture.Zoom, picture.Turn) = (t, (1 - t) * -200), ease: Eases.Back);
        Motion.Run(line, 0.35f, t => (line.Opacity, line.Zoom) = (MathF.Min(1, t * 2), 1.6f - 0.6f * t), () => picture.Bounce(0.12f), Eases.Back, delay: Punch);
        Motion.Run(this, _ =>
        {
            _countdown.Text = $"{Math.Max(1, (int)MathF.Ceiling((1 - _adverts.Progress) * 5))}";
            return true;
        });
    }

    protected override bool IsPainted => true;

    protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 0, Theme.Night.WithAlpha(205));

    /// <summary>The picture between the holes of a film strip.</summary>
    private sealed class Film : Overlay
    {
        private const float Strip = 40;

        private readonly SKColor _color;

        public Film(SKColor color)
        {
            _color = color;
            (Width, Height) = (860, 420);
        }

        protected override bool IsPainted => true;

        protected override bool ClipsContent => true;

        protected override float Bleed => 30;

        protected override void Paint(SKCanvas canvas)
        {
            var area = SKRect.Create(Size);
            canvas.Shadow(area, 16, 22, 200, 8);
            canvas.Fill(area, 16, Theme.Ink);
            canvas.FillRound(new SKRect(8, Strip, area.Right - 8, area.Bottom - Strip), 8, _color.Lighter(0.4f), _color.Darker(0.62f));
            const float Hole = 26, Step = 46;
            float ends = ((area.Width - Hole) % Step + Step) / 2;
            for (float x = ends; x < area.Right - ends; x += Step)
            {
                canvas.Fill(SKRect.Create(x, 9, Hole, 22), 5, Theme.Cream);
                canvas.Fill(SKRect.Create(x, area.Bottom - 31, Hole, 22), 5, Theme.Cream);
            }
        }
    }

    /// <summary>Seconds that are left, in a coin on the corner.</summary>
    private sealed class Clock : Overlay
    {
        public Clock(Widget seconds)
        {
            Width = Height = 62;
            Add(seconds);
        }

        protected override bool IsPainted => true;

        protected override float Bleed => 8;

        protected override void Paint(SKCanvas canvas)
        {
            var area = SKRect.Create(Size);
            canvas.Shadow(area, 31, 6);
            canvas.Fill(area, 31, Theme.Ink);
            canvas.Fill(area.Grow(-4), 27, Theme.Rgb(0xFFD864), Theme.Rgb(0xF09A24));
        }
    }
}
