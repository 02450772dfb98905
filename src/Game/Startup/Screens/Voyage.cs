/*
 * Builds the ship's view in a background task and lets it outlive the scene that asked for it.
 * Prepare starts the task, and Show takes the finished node and gives it to SceneManager to keep.
 * Journey carries the clock that Sailing and Parting read, so ship and clouds go on smoothly from
 * one scene to the next. A scene has to call Show before its Loaded event, or Journey removes the
 * whole view.
 */
using System.Numerics;
using SkiaSharp;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;

namespace Velmor.Startup;

/// <summary>A ship on its way to the island, behind the intro and the sign-in.</summary>
internal static class Voyage
{
    /// <summary>
    /// Shared by the painter and the Ground node, so that the picture and the ground it lies on
    /// keep the same extent.
    /// </summary>
    private const float Size = 46;

    /// <summary>
    /// Both the painted grass and the land models come from these shapes. The plants and buildings
    /// in CreateIslets have coordinates of their own and must be moved along with an islet.
    /// </summary>
    private static readonly LandShape[] s_islets =
    [
        new(new(13.5f, -7.4f), new(6.4f, 4.0f), 0.8f, 5) { Waves = [0.05f, 0.04f] },
        new(new(-17f, 8.6f), new(5.0f, 3.2f), 0.7f, 11) { Waves = [0.05f, 0.04f] },
    ];

    /// <summary>
    /// The view that no scene has taken yet; null before Prepare and again after Show has handed it
    /// over.
    /// </summary>
    private static Task<Node>? s_next;

    /// <summary>The scene that is being built has asked for the ship.</summary>
    private static bool s_isWanted;

    static Voyage() => GameLoop.OnReset(() => (s_next, s_isWanted) = (null, false));

    /// <summary>Begins to build the view beside everything else that a start has to do.</summary>
    public static void Prepare() => s_next ??= Task.Run(Create);

    /// <summary>Has the ship sail behind the scene that is being built, and on behind the next one if that asks as well.</summary>
    /// <param name="music">Heard from the beginning of the journey to its end.</param>
    public static void Show(string music = "map")
    {
        // Set even if the ship already sails, because End would otherwise remove it when this
        // scene has loaded.
        s_isWanted = true;
        if (SceneManager.FindComponent<Journey>() is not null)
            return;
        Prepare();
        // Blocks until the view is built; an exception from Create comes out here, wrapped in an
        // AggregateException.
        var journey = s_next!.Result;
        // Added here because Create doesn't know the piece. A journey under way keeps its music:
        // after the intro's "map", the sign-in's "island" changes nothing.
        journey.AddChild(new Node("Music") { Components = { new SceneMusic { Music = music, Ambience = "waves" } } });
        SceneManager.Keep(journey);
        // A node can be handed over only once, so the next Prepare has to build another.
        s_next = null;
    }

    /// <summary>
    /// Runs on a pool thread, started by Prepare; it only builds nodes and leaves SceneManager to
    /// Show.
    /// </summary>
    private static Node Create()
    {
        var painting = new GroundPainting(Paint);
        painting.Prepare();
        return new Node("Voyage")
        {
            Components = { new Journey() },
            Children =
            {
                new Node("Camera") { Components = { new Camera { Height = 17 } } },
                new Node("Light") { Components = { Evening(), new Sea() } },
                CreateIslets(),
                CreateShip(),
                CreateClouds(),
                new Node("Ground") { Components = { new Ground { Size = Size, Painting = painting } } },
            },
        };
    }

    private static Sun Evening() => new()
    {
        Direction = Vector3.Normalize(new(-0.75f, 0.74f, 0.55f)),
        Colour = new(2.1f, 1.36f, 0.78f),
        Sky = new(0.46f, 0.46f, 0.80f),
    };

    private static SKImage Paint()
    {
        using var painter = new GroundPainter(Size, 0x7DBA42, seed: 5);
        foreach (var islet in s_islets)
        {
            using var outline = islet.Outline(0.14f);
            // The box around the islet, waves left out: for the first one x from 7.1 to 19.9 and z
            // from -11.4 to -3.4.
            var (low, high) = (islet.Centre - islet.Radii, islet.Centre + islet.Radii);
            painter.Within(outline, () =>
            {
                painter.Grass(new(low.X, low.Y, high.X, high.Y), 0x63A334, 0x9BCF52, 30, 700);
                painter.Rim(outline, 0xB2DC64, 0.5f);
            });
        }
        return painter.Finish();
    }

    private static Node CreateIslets()
    {
        Rgb lip = 0x9AD052, turf = 0x72B03C;
        var land = new Node("Islets");
        foreach (var islet in s_islets)
        {
            land.AddChild(Prefab.From(m => islet.Build(m, 56,
                new(0, islet.Height), new(0.12f, islet.Height - 0.1f, lip, 0.03f), new(0.14f, islet.Height - 0.3f, turf, 0.05f),
                new(0.3f, 0.2f, 0xF0D8A0, 0.05f), new(1.1f, -0.3f, 0xEAC98C, 0.08f))).CreateNode("Islet", ModelRole.Land));
        }
        var props = new SceneryBuilder();
        props.Add(13.2f, 0.8f, -7.6f, -20, m => m.Lighthouse());
        props.Add(10.6f, 0.8f, -6.4f, -32, m => m.House(0xE87A4A));
        foreach (var (x, z, scale) in new[]
        {
            (9.2f, -7.8f, 1f), (15.4f, -5.2f, 0.9f), (11.6f, -4.9f, 0.8f),
            (-14.7f, 7.8f, 1f), (-17.9f, 9.4f, 0.85f), (-15.9f, 10.2f, 0.95f),
        })
            props.Add(x, z, m => m.Palm(x, 0.75f, z, scale, x > 0 ? 14 : -14));
        foreach (var (x, z) in new[] { (12.4f, -8.9f), (14.8f, -8.6f), (-18.7f, 7.6f) })
            props.Add(x, z, m => m.Tree(x, 0.75f, z));
        land.AddChild(props.Build("Plants"));
        return land;
    }

    private static Node CreateShip()
    {
        var ship = Prefab.From(m => m.TradeShip(0xFFF4DC, Palette.Red)).CreateNode("Ship");
        ship.Get<ModelView>()!.ShadowHeight = 0;
        // Enlarges the children's positions as well: the wake at z -1.6 trails 2.4 from the ship's
        // centre.
        ship.Scale = new(1.5f);
        var wake = new Node("Wake")
        {
            Position = new(0, 0.02f, -1.6f),
            Components = { new ParticleEmitter { Rate = 14, Style = Foam() } },
        };
        ship.AddChild(wake);
        ship.AddChild(Sailor.Create(6104, 0, 1.62f, -2, -95)); // Who steers stands on the cabin.
        ship.AddChild(Sailor.Create(6101, -0.5f, 0.74f, 0.95f, -75));
        ship.AddChild(Sailor.Create(6102, 0.1f, 0.72f, -0.35f, -110));
        ship.AddChild(Sailor.Create(6105, -0.3f, 0.95f, 2.25f, -50));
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
            // A copy for each round, since a lambda that captured i would share the one counter
            // with all the others.
            int seed = i;
            var cloud = Prefab.From(m => m.Cloud(seed * 37 + 5)).CreateNode("Cloud", ModelRole.Cloud);
            cloud.Scale = new(1.3f + i % 3 * 0.3f);
            cloud.Add(new Parting { Index = i });
            clouds.AddChild(cloud);
        }
        return clouds;
    }

    private sealed class Journey : Component
    {
        public float Time { get; private set; }

        protected override void OnCreated() => SceneManager.Loaded += End;

        /// <summary>
        /// The event would otherwise hold on to the destroyed component and go on calling End.
        /// </summary>
        protected override void OnDestroyed() => SceneManager.Loaded -= End;

        /// <summary>
        /// The property Time hides the engine's class of that name here, hence the longer path.
        /// </summary>
        protected override void OnFrame() => Time += Engine.Scenes.Time.UnscaledDelta;

        private void End(Scene scene, bool onTop)
        {
            // A scene laid on top of another neither ends the journey nor uses up the wish for it.
            if (onTop)
                return;
            if (!s_isWanted)
            {
                Node.Active = false;
                Node.Destroy();
            }
            // Each wish lasts for one load. Intro and sign-in both call Show and keep the ship;
            // the first scene after them that doesn't finds false here and ends it.
            s_isWanted = false;
        }
    }

    /// <summary>Takes the ship along its course, ever closer and never quite there.</summary>
    private sealed class Sailing : Component
    {
        protected override void OnFrame()
        {
            // The way nears 1 without reaching it: 0.63 after 14 s, 0.95 after 42. So x goes from
            // -6.5 towards 5.5 and z from 6.2 towards 2.6.
            float time = Node.GetInParents<Journey>()!.Time, way = 1 - MathF.Exp(-time / 14);
            Node.Position = new(-6.5f + way * 12, MathF.Sin(time * 1.3f) * 0.07f, 6.2f - way * 3.6f);
            // The rightmost factor acts first: the ship rolls and pitches about its own axes, and
            // only then is turned to its heading.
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
            float time = Node.GetInParents<Journey>()!.Time, open = 1 - MathF.Exp(-time * 1.1f);
            int side = Index % 2 == 0 ? -1 : 1;
            // The whole-number division gives two neighbours, such as 4 and 5, the same row, one
            // on each side; 14 clouds fill rows from 0 to 1.
            float row = Index / 2 / 6f;
            // The remainders scatter the clouds without chance: index 3 starts 3.4 from the middle
            // and ends near 13.9.
            float away = 2.5f + Index * 5 % 7 * 0.9f + open * (9.5f + Index * 3 % 4);
            Node.Position = new(side * away + MathF.Sin(time * 0.2f + Index) * 0.4f, 6, -8 + row * 20);
        }
    }
}
