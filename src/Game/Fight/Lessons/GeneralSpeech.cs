using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>
/// The general explains while the fight waits behind him. A tap anywhere completes what he says, the next one goes on.
/// </summary>
internal sealed class GeneralSpeech : Overlay
{
    /// <summary>Above the fight, below windows and fingers.</summary>
    public const int LayerOrder = 300;

    private const float AboveHand = 210, AboveEdge = 36, HintAfter = 2.5f;

    /// <summary>So much of the general's picture lies below the screen: he stands behind its edge.</summary>
    private const float Hidden = 26;

    private readonly Label _hint = new(Vars.read_lok("lesson_go_on"), Theme.Bright)
    {
        AlignX = Align.End,
        AlignY = Align.End,
        Margin = (0, 0, 24, -25),
        Floats = true,
        Opacity = 0,
    };
    private SpeechBubble? _bubble;
    private double _readAt;

    public GeneralSpeech()
    {
        (AlignX, AlignY) = (Align.Stretch, Align.Stretch);
        Solid = true;
        Clicked = () => _bubble?.Click();
        Motion.Run(this, _ =>
        {
            ShowHint();
            return true;
        });
    }

    /// <summary>The player has tapped on the whole text.</summary>
    public bool IsRead { get; private set; }

    protected override bool IsPainted => true;

    public void Say(string text)
    {
        IsRead = false;
        if (_bubble is null)
        {
            _bubble = Speaker.Of(Character.GeneralGreen).Speech(text);
            (_bubble.AlignX, _bubble.AlignY) = (Align.Start, Align.End);
            Place(_bubble);
            _bubble.Next = () => IsRead = true;
            _bubble.Add(_hint);
            Add(_bubble);
            _bubble.SlideIn(-500, 0);
            return;
        }
        Place(_bubble);
        _bubble.Say(text);
        Speech.Say(Character.GeneralGreen, _bubble);
        _bubble.Bounce(0.04f);
    }

    public void Leave()
    {
        Solid = false;
        Clicked = null;
        _bubble?.SlideOut(-700, 0);
        this.FadeTo(0, 0.2f, Destroy);
    }

    protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 0, Theme.Night.WithAlpha(70));

    /// <summary>Low, so that the field stays free, but never on the cards.</summary>
    private static void Place(SpeechBubble bubble)
    {
        float above = PvpEnvironmentControll.instance is { IsShown: true } ? AboveHand : AboveEdge;
        (bubble.Margin, bubble.FootDepth) = ((24, 0, 24, above), above + Hidden);
    }

    private void ShowHint()
    {
        if (_bubble?.IsTyping != false)
            _readAt = Time.RealNow;
        double waits = Time.RealNow - _readAt - HintAfter;
        _hint.Opacity = waits <= 0 ? 0 : 0.75f - 0.25f * MathF.Cos((float)waits * 4);
    }
}
