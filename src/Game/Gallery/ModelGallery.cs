using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Rules.Entities;

namespace Velmor.Gallery;

/// <summary>Shows models side by side, for those who make them.</summary>
public static class ModelGallery
{
    private const int Columns = 10;

    public static void Register()
    {
        SceneManager.Register("Gallery", scene => Show(scene, Of(ItemTypeE.UNIT), Look.Default, 2.1f, outlined: true));
        SceneManager.Register("GalleryEnemies", scene => Show(scene, Of(ItemTypeE.UNIT), Look.Enemy, 2.1f, outlined: true, heading: -70));
        SceneManager.Register("TestAnimations", scene =>
        {
            Show(scene, Of(ItemTypeE.UNIT), Look.Default, 2.1f, outlined: true, heading: 60);
            scene.Add(new Node("Motions") { Components = { new Motions([.. scene.Root.GetAllInChildren<ModelView>().Where(static view => view.Outlined)]) } });
        });
        foreach (int level in new[] { 1, 3, 5, 7, 10 })
            SceneManager.Register($"GalleryBuildings{level}",
                scene => Show(scene, Of(ItemTypeE.BUILDING), Look.Default with { Level = level }, 5.6f, outlined: false, IslandTurn));
    }

    private const float IslandTurn = -32;

    private static int[] Of(ItemTypeE kind) => [.. ModelCatalogue.Ids.Where(id => EntityKinds.Of(id) == kind).Order()];

    private static void Show(Scene scene, int[] ids, Look look, float cell, bool outlined, float heading = -20)
    {
        var shelf = new Node("Models");
        var models = ids.AsParallel().AsOrdered().Select(id => ModelCatalogue.Get(id, look)).ToArray();
        int columns = outlined ? Columns : 7, rows = (ids.Length + columns - 1) / columns;
        for (int i = 0; i < models.Length; i++)
        {
            var node = models[i].CreateNode($"Model {ids[i]}");
            node.Scale = new(ModelCatalogue.SizeOf(ids[i]));
            node.Position = new((i % columns - (columns - 1) / 2f) * cell, 0, (i / columns - (rows - 1) / 2f) * cell * 1.2f);
            node.Heading = heading;
            var view = node.Get<ModelView>()!;
            view.Outlined = outlined;
            view.Motion = new Motion(Time: i);
            shelf.AddChild(node);
        }
        scene.Add(new Node("Camera")
        {
            Position = new(0, 0.6f, 0),
            Components = { new Camera { Pitch = 41, Height = MathF.Max(rows * cell * 0.92f, columns * cell * 0.8f), Background = 0x7FB5C8 } },
        });
        scene.Add(new Node("Light") { Components = { new Sun() } });
        scene.Add(shelf);
        var floor = new MeshBuilder();
        floor.Box(0, -0.2f, 0, 90, 0.2f, 90, 0x8CBF5A);
        scene.Add(new Node("Floor") { Components = { new ModelView { Mesh = floor.Build(), Role = ModelRole.Scenery } } });
    }

    /// <summary>Everybody stands, walks, strikes and falls, over and over.</summary>
    private sealed class Motions(ModelView[] views) : Component
    {
        private const float Stride = 8, Blow = 0.7f;

        protected override void OnFrame()
        {
            float time = (float)Time.Now, part = time % 8;
            foreach (var (number, view) in views.Index())
            {
                view.Motion = new Motion(
                    time + number,
                    Steps: part is >= 2 and < 4 ? part * Stride : 0,
                    Pace: part is >= 2 and < 4 ? 1 : 0,
                    Strike: part is >= 4 and < 6 ? part % Blow / Blow : 0,
                    Fall: part >= 6 ? Math.Min(1, part - 6) : 0,
                    IsLeft: (int)(part / Blow) % 2 == 1);
            }
        }
    }
}
