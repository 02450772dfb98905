using SkiaSharp;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Events;

/// <summary>Over the balloon: that it can be touched. Over its empty post: when the next one comes.</summary>
internal sealed class BalloonSign : Component
{
    private readonly BalonLogic _balloon;
    private readonly MapBubble _present = new($"{TokenIds.TokenStarterPack}", 58)
    {
        Name = "Balloon present",
        Count = Vars.read_lok("txtBalon"),
        Active = false,
    };
    private readonly Label _clock = new("", Theme.Bright with { Size = 15 }) { AlignY = Align.Center };
    private readonly Row _wait;

    /// <param name="layer">Below the home screen.</param>
    public BalloonSign(BalonLogic balloon, Widget layer, Action pressed)
    {
        _balloon = balloon;
        _wait = new Row
        {
            Solid = true,
            Gap = 2,
            Pivot = new(0.5f, 1),
            Active = false,
            Clicked = pressed,
            Children = { new Icon($"{TokenIds.TokenOpenBaloon}", 40), _clock },
        };
        _present.Clicked = pressed;
        layer.Add(_present);
        layer.Add(_wait);
    }

    /// <summary>After the camera.</summary>
    public override int Order => 20;

    /// <param name="wait">Seconds until the next balloon; 0 while one is there.</param>
    public void Show(int wait, bool isOpen)
    {
        bool isReady = wait <= 0 && isOpen;
        if (isReady && !_present.Active)
            _present.PopIn();
        (_present.Active, _wait.Active) = (isReady, wait > 0);
        _clock.Text = Countdown.Long(wait);
    }

    /// <summary>While the balloon is in view, all of its sign is.</summary>
    private static SKPoint Inside(SKPoint top)
    {
        const float Left = 70, Right = 120, Top = 140;
        var screen = UiRoot.ScreenSize;
        return top.X < 0 || top.X > screen.Width || top.Y < 0 || top.Y > screen.Height ? top
            : new(Math.Clamp(top.X, Left, screen.Width - Right), MathF.Max(top.Y, Top));
    }

    protected override void OnLateFrame()
    {
        if (Camera.Main is not { } camera)
            return;
        var pixel = camera.WorldToScreen(_balloon.Top);
        _present.Pin = _wait.Pin = Inside(UiRoot.ToUnits(pixel.X, pixel.Y));
    }
}
