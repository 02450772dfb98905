/*
 * Adds the camera, music, light, ground, islets, ship and clouds of the voyage to a given scene.
 * Build makes new nodes at each call and keeps none of them. Sailing and Parting hold no progress
 * either: they work out every position afresh from Time.Now, which is why a second set of nodes
 * appears just where the first one stood.
 */
using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Island.Scenery;

namespace Velmor.Startup;

/// <summary>
/// A ship on its way to the island, behind the intro and the sign-in. All of it follows the game's time, so that the
/// second scene goes on where the first one stopped.
/// </summary>
internal static class Voyage
{
    /// <summary>
    /// The props in CreateIslets are placed by hand to match these centres, so an islet that moves
    /// needs its palms, trees and buildings moved too.
    /// </summary>
    private static readonly LandShape[] s_islets =
    [
        new(new(13.5f, -7.4f), new(6.4f, 4.0f), 0.8f, 5) { Waves = [0.05f, 0.04f] },
        new(new(-14.5f, 7.6f), new(5.0f, 3.2f), 0.7f, 11) { Waves = [0.05f, 0.04f] },
    ];

    public static void Build(Scene scene)
    {
        scene.Add(new Node("Camera") { Components = { new Camera { Height = 17 } } });
        scene.Add(new Node("Music") { Components = { new SceneMusic { Music = "map", Ambience = "waves" } } });
        scene.Add(new Node("Light") { Components = { Evening(), new Sea { Foam = 1 } } });
        scene.Add(new Node("Ground") { Components = { new Ground { Size = 46 } } });
        scene.Add(CreateIslets());
        scene.Add(CreateShip());
        scene.Add(CreateClouds());
    }

    private static Sun Evening() => new()
    {
        Direction = Vector3.Normalize(new(0.75f, 0.72f, 0.15f)),
        Colour = new(2.1f, 1.36f, 0.78f),
        Sky = new(0.46f, 0.46f, 0.80f),
    };

    private static Node CreateIslets()
    {
        Rgb lip = 0x9AD052, turf = 0x72B03C;
        var land = new Node("Islets");
        foreach (var islet in s_islets)
        {
            // From entry to entry the first number grows from 0 to 1.1 while the height falls from
            // the islet's own to -0.3.
            land.AddChild(Prefab.From(m => islet.Build(m, 56,
                new(0, islet.Height, turf), new(0.12f, islet.Height - 0.1f, lip, 0.03f), new(0.14f, islet.Height - 0.3f, turf, 0.05f),
                new(0.3f, 0.2f, 0xF0D8A0, 0.05f), new(1.1f, -0.3f, 0xEAC98C, 0.08f))).CreateNode("Islet", ModelRole.Land));
        }
        // Gathers the props of both islets, which end up in the single node "Plants".
        var props = new SceneryBuilder();
        props.Add(13.2f, 0.8f, -7.6f, -20, m => m.Lighthouse());
        props.Add(10.6f, 0.8f, -6.4f, -32, m => m.House(0xE87A4A));
        // The sign of x tells the islets apart, and the palms' last argument is mirrored with it.
        foreach (var (x, z, scale) in new[] { (9.2f, -7.8f, 1f), (15.4f, -5.2f, 0.9f), (11.6f, -4.9f, 0.8f), (-12.2f, 6.8f, 1f), (-15.4f, 8.4f, 0.85f), (-13.4f, 9.2f, 0.95f) })
            props.Add(x, z, m => m.Palm(x, 0.75f, z, scale, x > 0 ? 14 : -14));
        foreach (var (x, z) in new[] { (12.4f, -8.9f), (14.8f, -8.6f), (-16.2f, 6.6f) })
            props.Add(x, z, m => m.Tree(x, 0.75f, z));
        land.AddChild(props.Build("Plants"));
        return land;
    }

    private static Node CreateShip()
    {
        var ship = Prefab.From(m => m.TradeShip(0xFFF4DC, Palette.Red)).CreateNode("Ship");
        ship.Get<ModelView>()!.ShadowHeight = 0;
        // Applies to the wake as well, being a child: its offset of -1.6 becomes 2.4 in the scene.
        ship.Scale = new(1.5f);
        var wake = new Node("Wake")
        {
            Position = new(0, 0.02f, -1.6f),
            Components = { new ParticleEmitter { Rate = 14, Style = Foam() } },
        };
        ship.AddChild(wake);
        ship.Add(new Sailing());
        return ship;
    }

    private static ParticleStyle Foam() => new()
    {
        Shape = SpriteShape.Puff,
        Flat = true,
        Life = (1.6f, 2.6f),
        Spread = new(0.5f, 0, 0.5f),
        Velocity = (new(-0.25f, 0, -0.2f), new(0.05f, 0, 0.2f)),
        Size = (0.25f, 0.45f),
        Growth = 2.6f,
        Opacity = 0.55f,
    };

    private static Node CreateClouds()
    {
        var clouds = new Node("Clouds");
        for (int i = 0; i < 14; i++)
        {
            // The lambda captures this copy, because i is one variable for the whole loop and
            // counts on.
            int seed = i;
            var cloud = Prefab.From(m => m.Cloud(seed * 37 + 5)).CreateNode("Cloud", ModelRole.Cloud);
            // The sizes take turns: 1.3, 1.6, 1.9, then 1.3 again.
            cloud.Scale = new(1.3f + i % 3 * 0.3f);
            cloud.Add(new Parting { Index = i });
            clouds.AddChild(cloud);
        }
        return clouds;
    }

    /// <summary>Takes the ship along its course, ever closer and never quite there.</summary>
    private sealed class Sailing : Component
    {
        protected override void OnFrame()
        {
            // Both curves start at 0 and flatten towards 1. After 14 s the way is 0.63, which puts
            // the ship near x 0.45 and z 1.25; its limits are 4.5 and 0.
            float time = (float)Time.Now, way = 1 - MathF.Exp(-time / 14);
            Node.Position = new(-6.5f + way * 11, MathF.Sin(time * 1.3f) * 0.07f, 3.4f - way * 3.4f);
            // Heading last, since the rightmost quaternion acts first; in another order the
            // swaying would follow the scene's axes instead of the ship's.
            Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 107 * MathF.PI / 180)
                * Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.Sin(time * 0.9f) * 0.035f)
                * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Sin(time * 1.1f) * 0.06f);
        }
    }

    /// <summary>Draws the clouds aside like a curtain when the game starts; afterwards they drift at the edges.</summary>
    private sealed class Parting : Component
    {
        public int Index { get; init; }

        protected override void OnFrame()
        {
            float time = (float)Time.Now, open = 1 - MathF.Exp(-time * 1.1f);
            int side = Index % 2 == 0 ? -1 : 1;
            // Index / 2 drops the remainder, so 4 and 5 share the row 2 / 6 and the z of about
            // -1.3, on opposite sides.
            float row = Index / 2 / 6f;
            // Index 5 starts at 2.5 + 4 * 0.9 = 6.1 from the middle and moves out by up to 9.5 +
            // 3, to 18.6.
            float away = 2.5f + Index * 5 % 7 * 0.9f + open * (9.5f + Index * 3 % 4);
            // The index also shifts the sine, so that the clouds don't drift in step.
            Node.Position = new(side * away + MathF.Sin(time * 0.2f + Index) * 0.4f, 6, -8 + row * 20);
        }
    }
}
