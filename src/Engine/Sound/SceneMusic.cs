using Velmor.Engine.Scenes;

namespace Velmor.Engine.Sound;

/// <summary>The music and the background noise of a place: heard while its node shows.</summary>
public sealed class SceneMusic : Component
{
    /// <summary>Places overlap for a moment: the one that came last is heard, and when it goes, the one that is still there.</summary>
    private static readonly List<SceneMusic> s_shown = [];

    private PlayingSound? _ambience;

    static SceneMusic() => GameLoop.OnReset(s_shown.Clear);

    public string? Music { get; init; }

    /// <summary>A looping sound under the music, such as the sea.</summary>
    public string? Ambience { get; init; }

    protected internal override void OnShown()
    {
        if (Music is not null)
        {
            s_shown.Add(this);
            GameAudio.PlayMusic(Music);
        }
        if (Ambience is not null)
            _ambience = GameAudio.Play(Ambience, loop: true);
    }

    protected internal override void OnHidden()
    {
        bool isHeard = s_shown.LastOrDefault() == this && GameAudio.Music == Music;
        s_shown.Remove(this);
        if (isHeard)
            GameAudio.PlayMusic(s_shown.LastOrDefault()?.Music);
        _ambience?.Stop(1.5f);
        _ambience = null;
    }
}
