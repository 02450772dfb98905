using SkiaSharp;
using Topten.RichTextKit;

namespace Velmor.Engine.Ui;

/// <summary>
/// Typefaces by the key of a slot. The game's texts name typefaces that we do not ship: such a name is only a key,
/// and an unknown one gets the ordinary text face.
/// </summary>
public static class Fonts
{
    public const string Title = "title";
    public const string Text = "text";

    private static readonly Dictionary<string, SKTypeface> s_slots = new(StringComparer.OrdinalIgnoreCase)
    {
        [Title] = Load("OpenSans-ExtraBold.ttf"),
        [Text] = Load("OpenSans-Bold.ttf"),
    };

    static Fonts() => FontFallback.CharacterMatcher = new Fallback();

    public static SKTypeface Get(string slot) => s_slots.TryGetValue(slot, out var typeface) ? typeface : s_slots[Text];

    private static SKTypeface Load(string file)
        => SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "fonts", file))
            ?? throw new FileNotFoundException($"The typeface {file} is missing beside the program: build it again");

    /// <summary>Finds a face for letters that the Latin ones lack: first our own, then whatever the system has.</summary>
    private sealed class Fallback : ICharacterMatcher
    {
        private readonly SKFont _heavy = new(Load("Vazirmatn-Black.ttf"));
        private readonly SKFont _bold = new(Load("Vazirmatn-Bold.ttf"));

        public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] languages, int character)
        {
            var own = weight > 700 ? _heavy : _bold;
            return own.ContainsGlyph(character)
                ? own.Typeface
                : SKFontManager.Default.MatchCharacter(familyName, weight, width, slant, languages, character);
        }
    }
}
