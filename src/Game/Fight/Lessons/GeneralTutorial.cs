using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>A remark of the general while the fight goes on. It leaves by itself, or with a tap on it, unless it is told to stay.</summary>
internal sealed class GeneralTutorial
{
    private const double Shows = 5;

    private readonly SpeechBubble _bubble;
    private readonly double _closesAt;
    private bool _isClosing;

    public GeneralTutorial(string text, bool stays = false)
    {
        _closesAt = stays ? double.PositiveInfinity : Time.RealNow + Shows;
        _bubble = Speaker.Of(Character.GeneralGreen).Remark(text);
        (_bubble.AlignX, _bubble.AlignY, _bubble.Margin, _bubble.Next) = (Align.Start, Align.Start, (16, 92, 0, 0), stays ? null : CloseGeneral);
        UiRoot.OfOrder(GeneralSpeech.LayerOrder).Add(_bubble);
        _bubble.SlideIn(-450, 0);
        GameAudio.Play("pvp_gengreen");
        Motion.Run(_bubble, _ =>
        {
            if (Time.RealNow > _closesAt)
                CloseGeneral();
            return !_isClosing;
        });
    }

    public bool IsClosed => _isClosing || !_bubble.Exists();

    public void CloseGeneral()
    {
        if (IsClosed)
            return;
        _isClosing = true;
        _bubble.SlideOut(-450, 0, _bubble.Destroy);
    }
}
