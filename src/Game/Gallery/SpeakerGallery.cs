/*
 * Registers a scene with all characters side by side and one more scene per character, in which
 * that character speaks over a sketched island. The characters come from the enum, so a new value
 * gets its scene and its place in the grid without a change here. Both builders read the
 * localization before they use any name or text.
 */
using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Startup;
using Velmor.Ui;

namespace Velmor.Gallery;

/// <summary>Everybody who talks to the player: "Speakers" as figures and small, "Speakers Lucy" and so on in a speech.</summary>
public static class SpeakerGallery
{
    public static void Register()
    {
        SceneManager.Register("Speakers", BuildAll);
        // Speaker.Of runs when the scene is built, not at registration, when the texts may not be
        // read yet.
        foreach (var character in Enum.GetValues<Character>())
            SceneManager.Register($"Speakers {character}", scene => BuildSpeech(scene, Speaker.Of(character)));
    }

    private static void BuildAll(Scene scene)
    {
        Localization.ReadXml();
        var all = new Grid(3) { Gap = 4 };
        foreach (var speaker in Enum.GetValues<Character>().Select(Speaker.Of))
        {
            var figure = speaker.Figure(230);
            figure.IsTalking = true;
            var faces = new Row { Gap = 0, Pack = Align.Center };
            // Each expression is a suffix to the character's picture key, so the small pictures
            // need keys that end in -Talking and -Blinking.
            foreach (string expression in (string[])["", "-Talking", "-Blinking"])
                faces.Add(new Icon(Pictures.KeyOf(speaker.Character) + expression, 74));
            all.Add(new Column
            {
                Children = { figure, new Label(speaker.Name, Theme.Heading with { Color = speaker.Color }) { TextAlign = Align.Center }, faces },
            });
        }
        scene.Add(new UiRoot { new Panel("Speakers") { new ScrollView { Children = { all } } } });
    }

    private static void BuildSpeech(Scene scene, Speaker speaker)
    {
        Localization.ReadXml();
        IslandSketch.Build(scene);
        // All speakers say the same text, which leaves figure, name and colour as the difference
        // between the scenes.
        var speech = speaker.Speech(Vars.read_lok("txt_mininpc_s1_garrison"));
        (speech.AlignX, speech.AlignY, speech.Margin) = (Align.Start, Align.End, (18, 0, 0, 22));
        scene.Add(new UiRoot { speech });
    }
}
