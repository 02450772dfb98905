using System.Numerics;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Fight.Scenery;

/// <summary>
/// What a fight is fought on: an arena's ground, river, bridges, gates and everything that stands about.
/// An arena's z runs away from the viewer, the scene's z towards the viewer.
/// </summary>
public sealed class FightField(Arena arena, int ownSide = 0)
{
    public const float GroundHeight = 0.9f;

    private static Task<(FightField Field, Node Node)>? s_next;

    static FightField() => GameLoop.OnReset(() => s_next = null);

    public static FightField Load(string arena, int ownSide = 0) =>
        new(Arena.Load(Path.Combine(GameResources.Folder, "arenas"), arena), ownSide);

    /// <summary>Builds the next field beside the running game.</summary>
    /// <param name="ownSide">Whose gate is drawn as the player's.</param>
    public static Task Prepare(string arena, int ownSide = 0) => s_next = Task.Run(() =>
    {
        var field = Load(arena, ownSide);
        return (field, field.Create());
    });

    /// <summary>The field that was prepared for this arena, or a new one.</summary>
    public static (FightField Field, Node Node) Take(Arena arena, int ownSide = 0)
    {
        var (next, isReady) = (s_next, s_next?.IsCompletedSuccessfully == true);
        s_next = null;
        if (isReady && next!.Result.Field is var ready && ready.Arena.Name == arena.Name && ready.OwnSide == ownSide)
            return next.Result;
        var field = new FightField(arena, ownSide);
        return (field, field.Create());
    }

    public Arena Arena { get; } = arena;

    public int OwnSide { get; } = ownSide;

    /// <summary>The gates of side 0, on the left, and side 1.</summary>
    public IReadOnlyList<FieldGate> Gates { get; } = [new(arena.LeftGate, 0, ownSide == 0), new(arena.RightGate, 1, ownSide == 1)];

    /// <summary>The scene's place of a place in the arena, at the height that a unit stands at.</summary>
    public Vector3 ToScene(Vector2 place) => new(place.X, HeightAt(place), -place.Y);

    public static Vector2 ToArena(Vector3 place) => new(place.X, -place.Z);

    public float HeightAt(Vector2 place)
    {
        foreach (var bridge in Arena.Bridges)
        {
            var from = place - bridge.At;
            if (MathF.Abs(from.X) < bridge.Length / 2 && MathF.Abs(from.Y) <= bridge.Width / 2 + 0.2f)
                return GroundHeight + 0.06f + Fortress.BridgeRise(from.X / bridge.Length + 0.5f);
        }
        return GroundHeight;
    }

    public Node Create()
    {
        var theme = FieldTheme.Of(Arena.Theme);
        var land = new FieldLand(Arena);
        var painting = new GroundPainting(() => FieldPainting.Create(Arena, theme, land));
        var painted = painting.Prepare();
        var props = new SceneryBuilder();
        foreach (var bridge in Arena.Bridges)
            props.Add(bridge.At.X, GroundHeight, -bridge.At.Y, 0, m => m.Bridge(bridge.Length, bridge.Width, bridge.Style));
        foreach (var obstacle in Arena.Obstacles)
            FieldProps.Add(props, obstacle);
        foreach (var decoration in Arena.Decorations.Where(decoration => !land.IsInRiver(decoration.At.X, -decoration.At.Y)))
            props.Add(decoration.At.X, GroundHeight, -decoration.At.Y, decoration.Turn, m => FieldProps.Decorate(m, decoration.Kind, decoration.Size));
        if (theme.Floor == Floor.Planks)
            FieldProps.AddRails(props);
        else
            FieldProps.AddEdges(props, theme, land);

        var ground = new Node("Ground");
        foreach (var prefab in land.Pieces.AsParallel().AsOrdered().Select(piece => Prefab.From(m => land.Build(m, piece, theme))).ToArray())
            ground.AddChild(prefab.CreateNode("Bank", ModelRole.Land));
        if (Arena.Rivers is [{ Kind: "lava" }, ..])
            ground.AddChild(Lava.Create(land, Arena.Rivers[0].Width));
        var field = new Node("Field") { Children = { ground, props.Build("Props", pitch: 45) }, Components = { theme.Sun() } };
        foreach (var gate in Gates)
        {
            gate.Build();
            field.AddChild(new Node(gate.Side == 0 ? "Gate1" : "Gate2") { Components = { gate } });
        }
        if (theme.HasSea)
            field.Add(new Sea { Foam = 0.22f });
        field.Add(new Ground { Size = FieldPainting.Size, Painting = painting });
        painted.Wait(); // Beside the game, instead of in its first frame.
        return field;
    }

    /// <summary>What a camera shows where there is neither land nor sea.</summary>
    public Rgb Background => FieldTheme.Of(Arena.Theme).Background;
}
