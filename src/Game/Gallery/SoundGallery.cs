/*
 * Fills one panel with a button for each piece of music, each character's voice and each sound,
 * taking the names from the audio library and the Character enum, so additions there appear by
 * themselves. Key makes all the buttons, and their clicks go to GameAudio or Speech.
 */
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Ui;

namespace Velmor.Gallery;

/// <summary>All sounds, voices and pieces of music to listen to, as they are heard in the game.</summary>
public static class SoundGallery
{
    public static void Register() => SceneManager.Register("Sounds", Build);

    private static void Build(Scene scene)
    {
        var music = new Row { Pack = Align.Center };
        foreach (string name in GameAudio.Library.MusicNames)
            music.Add(Key(name, () => GameAudio.PlayMusic(name), ButtonKind.Act));
        // Passing null in place of a name is how the music is ended.
        music.Add(Key("silence", () => GameAudio.PlayMusic(null), ButtonKind.Quiet));
        var voices = new Row { Pack = Align.Center };
        // The same 200 letters for everyone make the voices comparable.
        foreach (var character in Enum.GetValues<Character>())
            voices.Add(Key($"{character}", () => Speech.Say(character, new string('a', 200)), ButtonKind.Lead));
        var sounds = new Grid(5) { Gap = 8 };
        foreach (string name in GameAudio.Library.Names)
            sounds.Add(Key(name, () => GameAudio.Play(name), ButtonKind.Quiet));
        scene.Add(new UiRoot
        {
            new Panel("Sounds")
            {
                CanClose = false,
                Children = { music, voices, new ScrollView { Height = 430, Padding = (4, 4, 16, 4), Children = { sounds } } },
            },
        });
    }

    /// <summary>
    /// Sound is null so that a button has no click of its own beside what it plays.
    /// </summary>
    private static Button Key(string name, Action clicked, ButtonKind kind) =>
        new(name, kind) { FontSize = 12, Width = kind == ButtonKind.Quiet ? 176 : 120, Sound = null, Clicked = clicked };
}
