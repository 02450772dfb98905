using System.Text.Json;
using System.Text.Json.Serialization;

namespace Velmor.Rules.Fight.Arenas;

/// <summary>
/// The ground of a fight, seen from above: x runs from the left gate to the right one, z away from the viewer.
/// The simulation reads where units can stand; the renderer draws the rest from the same file.
/// </summary>
public sealed class Arena
{
    private static readonly JsonSerializerOptions s_format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new PointConverter() },
    };

    private Navigation? _ways;

    public required string Name { get; init; }

    /// <summary>Ground and air of the scenery: "meadow", "coast", "cave"...</summary>
    public required string Theme { get; init; }
    public required float HalfLength { get; init; }
    public required float HalfDepth { get; init; }
    public required GateSite LeftGate { get; init; }
    public required GateSite RightGate { get; init; }
    public required DropLines LeftDrops { get; init; }
    public required DropLines RightDrops { get; init; }

    /// <summary>Where the computer puts its units.</summary>
    public required Span2 OpponentArea { get; init; }

    /// <summary>How far the view may travel.</summary>
    public required float CameraLeft { get; init; }
    public required float CameraRight { get; init; }
    public IReadOnlyList<River> Rivers { get; init; } = [];
    public IReadOnlyList<Bridge> Bridges { get; init; } = [];
    public IReadOnlyList<Obstacle> Obstacles { get; init; } = [];
    public IReadOnlyList<Road> Roads { get; init; } = [];
    public IReadOnlyList<Decoration> Decorations { get; init; } = [];

    [JsonIgnore] public Navigation Ways => _ways ??= new(this);

    public GateSite Gate(int side) => side == 0 ? LeftGate : RightGate;

    public static Arena Read(string json) =>
        JsonSerializer.Deserialize<Arena>(json, s_format) ?? throw new JsonException("The arena is empty.");

    public static Arena Load(string folder, string name) => ContentFile.Read(Path.Combine(folder, name + ".json"), Read);
}
