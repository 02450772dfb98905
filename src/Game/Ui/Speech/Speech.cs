using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;

namespace Velmor.Ui;

/// <summary>
/// The voices of the characters: each mumbles phrases of its own, one after the other, while its text appears.
/// A voice NAME has the sounds NAME_mumble, NAME_mumble_2 and so on.
/// </summary>
public static class Speech
{
    private const double Pause = 0.12;

    /// <summary>The click or the bell that brought the text is over before anybody speaks.</summary>
    private const double Breath = 0.3;

    /// <summary>Nobody wants to hear a whole letter mumbled.</summary>
    private const double Longest = 4;

    private static string[] s_phrases = [];
    private static Func<bool>? s_goesOn;
    private static PlayingSound? s_phrase;
    private static double s_next;

    static Speech() => GameLoop.OnReset(() => (s_goesOn, s_phrase) = (null, null));

    /// <summary>The name of the phrase that is heard.</summary>
    public static string? Phrase => s_phrase is { IsPlaying: true } ? s_phrase.Name : null;

    /// <summary>For a text that stands in a window, as long as it would take to appear.</summary>
    public static void Say(Character character, string text) => Say(VoiceOf(character), text);

    /// <param name="voice">Of someone without a face, such as "pirate".</param>
    public static void Say(string voice, string text) => Say(voice, text.Length / SpeechBubble.LettersPerSecond, () => true);

    /// <summary>Speaks while the bubble writes; a reader in a hurry silences it with the same click.</summary>
    internal static void Say(Character character, SpeechBubble bubble) => Say(VoiceOf(character), Longest, () => bubble.Exists() && bubble.IsTyping);

    private static string VoiceOf(Character character) => character switch
    {
        Character.GeneralGreen => "general",
        Character.Samuel => "samuel",
        Character.Mike => "mike",
        Character.Karlos => "karlos",
        _ => "helper",
    };

    private static void Say(string voice, double seconds, Func<bool> goesOn)
    {
        double end = Time.RealNow + Math.Min(seconds, Longest);
        s_phrase?.Stop(0.05f);
        s_next = Time.RealNow + Breath;
        s_phrases = [.. Enumerable.Range(1, 9).Select(i => i == 1 ? $"{voice}_mumble" : $"{voice}_mumble_{i}").Where(GameAudio.Library.Has)];
        s_goesOn = () => Time.RealNow < end && goesOn();
        GameLoop.FrameStarting -= Update;
        GameLoop.FrameStarting += Update;
    }

    private static void Begin()
    {
        var fresh = s_phrases.Where(name => name != s_phrase?.Name).ToArray();
        if (fresh.Length > 0)
            s_phrase = GameAudio.Play(fresh[Random.Shared.Next(fresh.Length)]);
    }

    private static void Update()
    {
        if (s_phrase is { IsPlaying: true })
        {
            s_next = Time.RealNow + Pause;
            return;
        }
        if (s_goesOn is null || !s_goesOn())
        {
            s_goesOn = null;
            GameLoop.FrameStarting -= Update;
        }
        else if (Time.RealNow >= s_next)
        {
            Begin();
        }
    }
}
