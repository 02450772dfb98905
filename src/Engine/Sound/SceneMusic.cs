using Velmor.Engine.Scenes;

namespace Velmor.Engine.Sound;

/// <summary>The music and the background noise of a place: heard while its node shows.</summary>
public sealed class SceneMusic : Component
{
    private PlayingSound? _ambience;

    public string? Music { get; init; }

    /// <summary>A looping sound under the music, such as the sea.</summary>
    public string? Ambience { get; init; }

    protected internal override void OnShown()
    {
        if (Music is not null)
            GameAudio.PlayMusic(Music);
        if (Ambience is not null)
            _ambience = GameAudio.Play(Ambience, loop: true);
    }

    protected internal override void OnHidden()
    {
        // The next place may have begun its own already.
        if (Music is not null && GameAudio.Music == Music)
            GameAudio.PlayMusic(null);
        _ambience?.Stop(1.5f);
        _ambience = null;
    }
}
