using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Somebody who talks to the player: <c>Speaker.Of(0).Remark("Well done.")</c>.</summary>
public sealed class Speaker
{
    private static readonly Speaker[] s_all =
    [
        new(Character.Lucy, Theme.Rgb(0xC8552E)),
        new(Character.GeneralGreen, Theme.Rgb(0x4C7F22)),
        new(Character.Samuel, Theme.Rgb(0x7C46B8)),
        new(Character.Mike, Theme.Rgb(0xA8601C)),
        new(Character.Karlos, Theme.Rgb(0x1A8472)),
    ];

    private Speaker(Character character, SKColor color) => (Character, Color) = (character, color);

    public Character Character { get; }

    /// <summary>Of the name, on light ground.</summary>
    public SKColor Color { get; }

    public string Name => Vars.read_lok($"charName_{(int)Character}");

    /// <summary>By the number that quests and lessons give; whom nobody knows, Lucy speaks for.</summary>
    public static Speaker Of(int character) => s_all[character >= 0 && character < s_all.Length ? character : 0];

    public static Speaker Of(Character character) => s_all[(int)character];

    /// <summary>The face alone.</summary>
    public TalkingPicture Portrait(float size = 84) => new(Pictures.KeyOf(Character), size);

    /// <summary>From the waist up, at home at the lower edge of the screen or of a window.</summary>
    public TalkingPicture Figure(float size = 300) => new(Pictures.KeyOf(Character, isFigure: true), size);

    /// <summary>A passing remark with a small face.</summary>
    public SpeechBubble Remark(string text) => Aloud(new(Portrait(), text, Name, Color));

    /// <summary>Something that the player should listen to, with the whole figure.</summary>
    public SpeechBubble Speech(string text) => Aloud(new(Figure(), text, Name, Color) { IsLarge = true, Title = Vars.read_lok($"charTitle_{(int)Character}") });

    private SpeechBubble Aloud(SpeechBubble bubble)
    {
        Velmor.Ui.Speech.Say(Character, bubble);
        return bubble;
    }
}
