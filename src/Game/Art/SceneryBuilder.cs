using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Art;

/// <summary>
/// Collects many small still things and turns neighbours into one mesh each: few enough to draw quickly,
/// small enough to leave out what is not seen. All are built at once, on all processors.
/// </summary>
public sealed class SceneryBuilder
{
    private const float CellSize = 6;

    private readonly Dictionary<(int, int), List<Action<MeshBuilder>>> _cells = [];

    /// <summary>Builds something that stands about here.</summary>
    public void Add(float x, float z, Action<MeshBuilder> build)
    {
        var cell = ((int)MathF.Floor(x / CellSize), (int)MathF.Floor(z / CellSize));
        if (!_cells.TryGetValue(cell, out var builds))
            _cells[cell] = builds = [];
        builds.Add(build);
    }

    /// <summary>Builds something in its own space and places it there.</summary>
    public void Add(float x, float y, float z, float turn, Action<MeshBuilder> build) => Add(x, z, m =>
    {
        using (m.At(x, y, z, turn))
            build(m);
    });

    /// <param name="pitch">The angle that the scene's camera looks down at: faces that it can never see are left out.</param>
    public Node Build(string name, float pitch = 41) => Place(name, BuildPieces(pitch));

    /// <summary>The same without nodes, for scenery that several scenes show one after the other.</summary>
    public Prefab[] BuildPieces(float pitch = 41)
    {
        var (up, forward) = MathF.SinCos(pitch * MathF.PI / 180);
        var sun = new Sun().Direction;
        return [.. _cells.Values.AsParallel().AsOrdered().Select(builds =>
        {
            var m = new MeshBuilder();
            builds.ForEach(build => build(m));
            return new Prefab(m.Build(new(0, up, forward), sun), null, m.LiveParts);
        })];
    }

    public static Node Place(string name, IEnumerable<Prefab> pieces, ModelRole role = ModelRole.Scenery)
    {
        var node = new Node(name);
        foreach (var piece in pieces)
            node.AddChild(piece.CreateNode("Piece", role));
        return node;
    }
}
