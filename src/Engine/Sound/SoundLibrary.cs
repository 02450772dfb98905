using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;
using Velmor.Engine.Sound.Music;
using Velmor.Engine.Sound.Synthesis;

namespace Velmor.Engine.Sound;

/// <summary>
/// All sounds and music of the game, from the data in the folders "sounds" and "music" of the content.
/// Each clip is rendered once, away from the main thread.
/// </summary>
public sealed class SoundLibrary
{
    private static readonly JsonSerializerOptions s_format = new()
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new JsonStringEnumConverter() },
    };

    private readonly Dictionary<string, SoundRecipe> _recipes = new(StringComparer.OrdinalIgnoreCase);
    private readonly Dictionary<string, Score> _scores = new(StringComparer.OrdinalIgnoreCase);
    private readonly ConcurrentDictionary<(string, int), Task<Clip>> _clips = new();
    private readonly ConcurrentDictionary<string, Clip> _outlines = new();

    /// <exception cref="InvalidDataException">Names the file and the place of the first mistake.</exception>
    public SoundLibrary(string contentFolder)
    {
        var sounds = Path.Combine(contentFolder, "sounds");
        var music = Path.Combine(contentFolder, "music");
        if (!Directory.Exists(sounds))
            return;
        Instruments = Read<Dictionary<string, Tone[]>>(Path.Combine(sounds, "instruments.json"));
        foreach (var file in Directory.GetFiles(sounds, "*.json").Where(file => Path.GetFileName(file) != "instruments.json").Order())
        {
            foreach (var (name, recipe) in Read<Dictionary<string, SoundRecipe>>(file))
            {
                try
                {
                    foreach (var note in recipe.Notes)
                        _ = SoundRenderer.Parse(note, Instruments).Count();
                }
                catch (FormatException e)
                {
                    throw new InvalidDataException($"{file}, {name}: {e.Message}", e);
                }
                if (!_recipes.TryAdd(name, recipe))
                    throw new InvalidDataException($"{file}: there are two sounds named {name}");
            }
        }
        foreach (var file in Directory.Exists(music) ? Directory.GetFiles(music, "*.json") : [])
            _scores[Path.GetFileNameWithoutExtension(file)] = Read<Score>(file);
    }

    private SoundLibrary() { }

    public static SoundLibrary Empty { get; } = new();

    public IReadOnlyDictionary<string, Tone[]> Instruments { get; } = new Dictionary<string, Tone[]>();

    public IEnumerable<string> Names => _recipes.Keys;

    public IEnumerable<string> MusicNames => _scores.Keys;

    public bool Has(string name) => _recipes.ContainsKey(name);

    public Score? FindScore(string name) => _scores.GetValueOrDefault(name);

    /// <summary>How many takes of a sound there are; 0 when there is no such sound.</summary>
    public int Takes(string name) => _recipes.TryGetValue(name, out var recipe) ? Math.Max(1, recipe.Takes) : 0;

    public Task<Clip> Get(string name, int take = 0)
    {
        var recipe = _recipes[name];
        return _clips.GetOrAdd((name.ToLowerInvariant(), take), _ => Task.Run(() => SoundRenderer.Render(name, recipe, Instruments, take)));
    }

    /// <summary>A clip as long as the sound, with nothing in it: enough where nobody can hear.</summary>
    internal Clip Outline(string name)
        => _outlines.GetOrAdd(name, _ => new Clip(name, new short[2 * (int)(SoundRenderer.Seconds(_recipes[name], Instruments) * Clip.Rate)]));

    /// <summary>Renders everything on one core, so that no first click is late.</summary>
    public Task Prepare() => Task.Run(() => Parallel.ForEachAsync(
        Names.SelectMany(name => Enumerable.Range(0, Takes(name)).Select(take => (name, take))).OrderBy(each => each.take),
        new ParallelOptions { MaxDegreeOfParallelism = 1 },
        async (each, _) => await Get(each.name, each.take)));

    private static T Read<T>(string file)
    {
        try
        {
            return JsonSerializer.Deserialize<T>(File.ReadAllText(file), s_format) ?? throw new InvalidDataException($"{file} is empty");
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{file}, line {e.LineNumber + 1}: {e.Message}", e);
        }
    }
}
