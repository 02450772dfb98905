/*
 * Builds the island's node tree on a worker task and hands it over to a scene. Prepare starts
 * Create unless a tree is already under way; AddTo waits for that tree, adds it and forgets it, so
 * the next visit gets new nodes. The land and town models and the painting are static and shared
 * by all visits, while boats, people and birds are made again each time. Places come from
 * IslandMap, which the painting and the plants use too, so models and ground agree.
 */
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using static Velmor.Art.Palette;
using static Velmor.Island.Scenery.IslandMap;

namespace Velmor.Island.Scenery;

/// <summary>The home island as it is seen: land, square, harbour, people and the sea around it. Buildings come on top.</summary>
public static class IslandScenery
{
    // Never changes: whoever comes home finds what was made for the first visit, and its pictures with it.
    private static readonly Lazy<Prefab[]> s_land = new(CreateLand), s_town = new(CreateTown);
    private static readonly GroundPainting s_painting = new(IslandPainting.Create);

    /// <summary>
    /// The tree being built or waiting for its scene; null when none is. A tree goes into one scene
    /// only, so AddTo clears this.
    /// </summary>
    private static Task<Node>? s_next;

    /// <summary>
    /// A reset drops a waiting tree, while the shared models and the painting stay.
    /// </summary>
    static IslandScenery() => GameLoop.OnReset(() => s_next = null);

    /// <summary>Begins to build beside whatever shows now, so that the island opens without a pause.</summary>
    public static Task Prepare() => s_next ??= Task.Run(Create);

    /// <summary>Adds everything but camera, music and buildings.</summary>
    public static void AddTo(Scene scene)
    {
        // Starts the build if nobody has done so; Result then blocks until it is finished.
        Prepare();
        scene.Add(s_next!.Result);
        s_next = null;
    }

    private static Node Create()
    {
        var island = new Node("Scenery");
        // Started before the models, so that both are made side by side; the wait at the end joins
        // them.
        var painted = s_painting.Prepare();
        island.AddChild(new Node("Light") { Components = { new Sun(), new Sea() } });
        // The first build makes the land and town models here, on the worker; later ones only
        // place them.
        island.AddChild(SceneryBuilder.Place("Land", s_land.Value, ModelRole.Land));
        island.AddChild(SceneryBuilder.Place("Town", s_town.Value));
        island.AddChild(CreateBoats());
        island.AddChild(CreatePeople());
        island.AddChild(CreateBirds());
        foreach (var area in Areas.Where(area => area.Key != 0))
            island.AddChild(new Node($"Clouds {area.Key}") { Position = new(area.Hub.X, area.Land.Height, area.Hub.Y), Components = { new AreaClouds(area) } });
        // Size and centre must be those IslandPainting draws with, or roads and plots would slip
        // away from what stands on them.
        island.AddChild(new Node("Ground")
        {
            Position = new(Middle.X, 0, Middle.Y),
            Components = { new Ground { Size = IslandMap.Size, Painting = s_painting, IsHome = true } },
        });
        painted.Wait(); // Beside the game, instead of in its first frame.
        return island;
    }

    private static Prefab[] CreateTown()
    {
        var props = new SceneryBuilder();
        AddTown(props);
        AddSquare(props);
        AddHarbour(props);
        AddBridges(props);
        foreach (var area in Areas)
            props.Add(area.Hub.X, area.Land.Height + 0.3f, area.Hub.Y, TownTurn, m => Landmark(m, area));
        IslandPlants.Add(props);
        return props.BuildPieces();
    }

    private static Prefab[] CreateLand()
    {
        Rgb lip = 0x9AD052, turf = 0x72B03C, root = 0x8A6A48;
        // The second number of each step is a height, running from the surface down. Each piece
        // ends below the land around it, so no gap shows: the terrace at 0.90 under the meadow's
        // 0.95, the meadow at 0.15 under the sand's 0.20. The literal 0.95 and 0.85 repeat the
        // heights set in IslandMap and must change with them.
        Action<MeshBuilder>[] pieces =
        [
            m => Beach.Build(m, 96, new(0, 0.20f), new(0.7f, 0.05f), new(1.15f, -0.10f), new(2.2f, -0.8f)),
            m => Meadow.Build(m, 128, new(0, 0.95f), new(0.10f, 0.90f, lip, 0.02f), new(0.13f, 0.71f, turf, 0.06f), new(0, 0.68f, root, 0.02f),
                new(0.10f, 0.45f, 0xC69C6C, 0.10f), new(0.30f, 0.15f, 0xB88A5C, 0.12f)),
            m => Terrace.Build(m, 72, new(0, Terrace.Height), new(0.10f, Terrace.Height - 0.05f, lip, 0.02f), new(0.12f, Terrace.Height - 0.22f, turf, 0.05f),
                new(0, Terrace.Height - 0.25f, root, 0.02f), new(0.14f, 0.90f, 0xCDBCA6, 0.08f)),
            LighthouseCliff,
            .. Areas.Select(area => (Action<MeshBuilder>)(m => area.Land.Build(m, 72,
                new(0, 0.85f), new(0.10f, 0.80f, area.Grass * 1.15f, 0.02f), new(0.13f, 0.58f, area.Grass * 0.85f, 0.05f), new(0, 0.55f, root, 0.02f),
                new(0.2f, 0.25f, 0xC69C6C, 0.10f), new(0.5f, -0.4f, 0xB88A5C, 0.12f)))),
        ];
        // Pieces are built in parallel, so none may change shared state; AsOrdered keeps the
        // results in the order of the list.
        return [.. pieces.AsParallel().AsOrdered().Select(piece => Prefab.From(piece))];
    }

    private static void LighthouseCliff(MeshBuilder m)
    {
        m.Seed(77);
        var (x, z) = (LighthouseRock.X, LighthouseRock.Y);
        m.Ball(x, -0.25f, z, 2.0f, 0.95f, 1.6f, 0xB8A68E, 2, false, 0.10f, 0.4f);
        m.Ball(x + 1.4f, -0.25f, z + 0.9f, 0.9f, 0.5f, 0.7f, 0xA8967E, 1, false, 0.12f, 0.4f);
        m.Ball(x - 1.3f, -0.25f, z + 1.0f, 0.7f, 0.5f, 0.6f, 0xA8967E, 1, false, 0.12f, 0.4f);
    }

    private static void AddTown(SceneryBuilder props)
    {
        foreach (var (place, roof) in Houses)
            props.Add(place.X, Meadow.Height, place.Y, TownTurn + 8, m => m.House(roof, gableInFront: roof == Houses[0].Roof));
        props.Add(LighthouseRock.X, 0.55f, LighthouseRock.Y - 0.1f, -20, m =>
        {
            using (m.Scaled(0.9f, 0.9f, 0.9f))
                m.Lighthouse();
        });
        props.Add(0, Meadow.Height, -2.3f, 0, TerraceStairs);
    }

    private static void TerraceStairs(MeshBuilder m)
    {
        // The last step lies on the terrace's edge: none of its turf may look out between two of them.
        const int Steps = 6;
        // (1.7 - 0.95 + 0.03) / 6 makes each step 0.13 high, and the top one ends 0.03 above the
        // terrace.
        float rise = (Terrace.Height - Meadow.Height + 0.03f) / Steps;
        for (int step = 0; step < Steps; step++)
            m.Box(0, -0.1f, 0.7f - step * 0.18f, 2.0f, 0.1f + rise * (step + 1), 0.3f, 0xE2D3BC, 0.03f);
        foreach (int side in Fittings.Sides)
        {
            // The side blocks begin where the steps end, 1.0 from the middle, and climb 0.2 for
            // each 0.28 they go back.
            for (int i = 0; i < 4; i++)
                m.Box(side * 1.12f, -0.1f, 0.66f - i * 0.28f, 0.24f, 0.46f + i * 0.2f, 0.32f, 0xCDBCA6, 0.04f);
        }
    }

    private static void AddSquare(SceneryBuilder props)
    {
        var (x, z) = (Square.X, Square.Y);
        float ground = Meadow.Height;
        Rgb[][] beds = [[0xFF6F91, 0xFFFFFF], [0xFFD23F, 0xFF8A3C], [0xB87AF0, 0xFFFFFF], [0xFF5A5A, 0xFFE06A]];
        props.Add(x, ground, z, 0, m => m.Fountain());
        for (int i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos((i * 90 + 45) * MathF.PI / 180);
            var (bed, turn) = (beds[i], i % 2 == 0 ? -40 : 40);
            // Props added with only x and z are modelled in island coordinates; those with a
            // height and a turn are modelled around their own origin.
            props.Add(x, z, m => m.FlowerBed(x + cos * 1.95f, ground, z + sin * 1.65f, 1.1f, 0.5f, bed, turn));
        }
        // None stands in the way to the stairs, or to the harbour.
        foreach (int angle in (int[])[0, 48, 132, 180, 228, 312])
        {
            var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
            props.Add(x, z, m => m.Lamp(x + cos * 2.6f, ground, z + sin * 2.3f));
        }
        foreach (var (place, turn, awning) in Stalls)
            props.Add(place.X, ground, place.Y, turn, m => m.MarketStall(awning));
    }

    private static void AddHarbour(SceneryBuilder props)
    {
        const float Deck = 0.62f;
        // Turned by 88 degrees, this long dock runs along the shore and joins the piers.
        props.Add(-6.2f, 0.18f, 10.9f, 88, m => m.Dock(1.5f, 17.2f, 2));
        foreach (var dock in Docks)
        {
            // The cast cuts towards zero, so the last argument is 5, 9, 14 and 18 for the four
            // piers.
            props.Add(dock.X, 0.18f, dock.Y, 0, m => m.Dock(1.2f, 4.6f, (int)dock.X + 9));
            props.Add(dock.X, dock.Y + 2, m => m.Lamp(dock.X + 0.5f, Deck - 0.05f, dock.Y + 4.3f));
        }
        props.Add(2.6f, 0.6f, 11.1f, 0, m => m.Crane());
        props.Add(5, 11, m =>
        {
            m.Crate(3.4f, Deck, 11.0f, 0.5f, 20);
            m.Crate(4.9f, Deck, 13.4f, 0.45f, -10);
            m.Barrel(3.9f, Deck, 11.5f);
            m.Barrel(7.2f, Deck, 10.8f, 0.9f);
            m.Crate(7.8f, Deck, 10.9f, 0.42f, 32);
            m.Barrel(-3.2f, Deck, 11.2f);
            m.Sack(-2.7f, Deck, 11.3f);
        });
    }

    private static void Landmark(MeshBuilder m, IslandArea area)
    {
        m.Pedestal(Step);
        using (m.At(0, 0, 0, 0, 0.95f))
            area.Landmark(m);
    }

    private static void AddBridges(SceneryBuilder props)
    {
        foreach (var area in Areas)
        {
            var (from, to) = area.Bridge;
            var (middle, along) = ((from + to) / 2, to - from);
            // A positive turn swings the x axis away from the camera, hence the minus: a bridge
            // that leads straight back, along (0, -5), gets 90 degrees.
            float turn = MathF.Atan2(-along.Y, along.X) * 180 / MathF.PI;
            // The extra 0.5 lets each end reach 0.25 over the land.
            props.Add(middle.X, Meadow.Height - 0.04f, middle.Y, turn, m => m.Bridge(along.Length() + 0.5f, 1.3f));
        }
    }

    private static Node CreateBoats()
    {
        var boats = new Node("Boats");
        foreach (var (x, z, turn, stripe, scale) in new[]
        {
            (-13.2f, 15.4f, 70f, Teal, 0.5f), (16.9f, -14.6f, 120f, Orange, 0.5f), (-33.6f, -0.9f, 20f, Purple, 0.55f),
        })
        {
            var boat = Prefab.From(m => m.TradeShip(0xFFF4DC, stripe)).CreateNode("Boat");
            boat.Get<ModelView>()!.ShadowHeight = 0;
            boat.Scale = new(scale);
            // Bobbing sets the whole rotation in each frame, so the boat's direction has to go
            // through Turn.
            boat.Add(new Bobbing { Turn = turn });
            boat.Position = new(x, 0, z);
            boats.AddChild(boat);
        }
        return boats;
    }

    private static Node CreatePeople()
    {
        Rgb[] shirts = [0xE87A4A, 0x3E9CD0, 0x6FB53C, 0xC86AB8, 0xF0B83C];
        var people = new Node("People");
        for (int i = 0; i < 9; i++)
        {
            var person = Prefab.From(m => m.Villager(shirts[i % shirts.Length]), Biped.Instance).CreateNode("Person");
            person.Scale = new(0.62f);
            // People who share a walk differ in speed: numbers 0, 4 and 8 take the first one at
            // 0.55, 0.65 and 0.75, so they do not move as a group.
            person.Add(new BaseNPC(Walks[i % Walks.Length]) { moveSpeed = 0.55f + 0.1f * (i % 3) });
            people.AddChild(person);
        }
        return people;
    }

    private static Node CreateBirds()
    {
        var birds = new Node("Birds");
        // One model serves all gulls; only the nodes and their circles differ.
        var gull = Prefab.From(m => m.Gull(), Winged.Instance);
        foreach (var (x, z, round) in new[] { (-8f, 12.5f, 3.2f), (-6.5f, 13.5f, 3.2f), (11.5f, 11, 4.5f), (15, -11, 3.6f), (-19, -1.5f, 4) })
        {
            var bird = gull.CreateNode("Gull");
            // The remainder keeps the sign of x and varies the height: the two gulls whose circles
            // overlap, at x -8 and -6.5, fly around 4.2 and 4.05.
            bird.Add(new Circling { Centre = new(x, 4.2f + x % 2 * 0.3f, z), Radius = round });
            birds.AddChild(bird);
        }
        return birds;
    }
}
