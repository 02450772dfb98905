using Velmor.Engine.Scenes;

namespace Velmor.Engine.Ui;

/// <summary>Somebody's picture that blinks, and moves its mouth while it talks.</summary>
public sealed class TalkingPicture : Overlay
{
    private const double Syllable = 0.11, Blink = 0.13, BetweenBlinks = 3.4;

    private readonly Icon _resting, _talking, _blinking;

    /// <param name="key">Of the picture at rest; the others add "-Talking" and "-Blinking" to it.</param>
    public TalkingPicture(string key, float size)
    {
        Width = Height = MinHeight = size; // It may stand higher than what it belongs to.
        Add(_resting = new Icon(key, size));
        Add(_talking = new Icon($"{key}-Talking", size));
        Add(_blinking = new Icon($"{key}-Blinking", size));
        Motion.Run(this, _ =>
        {
            // Not all of several speakers blink at once.
            double now = Time.RealNow + key.Length * 0.7;
            Show(now % BetweenBlinks < Blink ? _blinking : IsTalking && (int)(now / Syllable) % 2 == 0 ? _talking : _resting);
            return true;
        });
    }

    public bool IsTalking { get; set; }

    /// <summary>As long as a picture is being made, the one at rest stands in for it.</summary>
    private void Show(Icon picture)
    {
        if (picture.Source is null)
            picture = _resting;
        foreach (var each in (Icon[])[_resting, _talking, _blinking])
            each.Opacity = each == picture ? 1 : 0;
    }
}
