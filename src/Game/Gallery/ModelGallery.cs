using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Gallery;

/// <summary>Shows every model side by side, for those who make them.</summary>
public static class ModelGallery
{
    private const int Columns = 9;
    private const float CellWidth = 3, CellDepth = 3.6f;

    public static void Build(Scene scene)
    {
        var shelf = new Node("Models");
        int[] ids = [.. ModelCatalogue.Ids.Order()];
        var models = ids.AsParallel().AsOrdered().Select(ModelCatalogue.Get).ToArray();
        int rows = (ids.Length + Columns - 1) / Columns;
        for (int i = 0; i < models.Length; i++)
        {
            var node = models[i].CreateNode($"Model {ids[i]}");
            var size = models[i].Mesh.Bounds.Size;
            node.Scale = new(2.3f / MathF.Max(size.X, MathF.Max(size.Y * 0.9f, size.Z)));
            node.Position = new((i % Columns - (Columns - 1) / 2f) * CellWidth, 0, (i / Columns - (rows - 1) / 2f) * CellDepth);
            node.Heading = -20;
            node.Get<ModelView>()!.Outlined = models[i].Skeleton is not null;
            shelf.AddChild(node);
        }
        scene.Add(new Node("Camera") { Position = new(0, 0.6f, 0), Components = { new Camera { Pitch = 36, Height = MathF.Max(rows * CellDepth * 0.72f, 15.6f), Background = 0x7FB5C8 } } });
        scene.Add(new Node("Light") { Components = { new Sun() } });
        scene.Add(shelf);
        var floor = new MeshBuilder();
        floor.Box(0, -0.2f, 0, 44, 0.2f, 44, 0xD9CDB8);
        scene.Add(new Node("Floor") { Components = { new ModelView { Mesh = floor.Build(), Role = ModelRole.Scenery } } });
    }
}
