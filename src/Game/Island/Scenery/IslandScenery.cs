using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using static Velmor.Art.Palette;
using static Velmor.Island.Scenery.IslandMap;

namespace Velmor.Island.Scenery;

/// <summary>The home island as it is seen: land, town, harbour, people and the sea around it.</summary>
public static class IslandScenery
{
    public static void Build(Scene scene)
    {
        var painting = Task.Run(IslandPainting.Create);
        var props = new SceneryBuilder();
        AddBuildings(props);
        AddSquare(props);
        AddFields(props);
        AddHarbour(props);
        IslandPlants.Add(props);

        scene.Add(new Node("Camera") { Position = new(0, 0, -1.35f), Components = { new Camera() } });
        scene.Add(new Node("Music") { Components = { new SceneMusic { Music = "island", Ambience = "waves" } } });
        scene.Add(new Node("Light") { Components = { new Sun(), new Sea() } });
        scene.Add(CreateLand());
        scene.Add(props.Build("Town"));
        scene.Add(CreateShips());
        scene.Add(CreatePeople());
        scene.Add(CreateClouds());
        scene.Add(new Node("Ground") { Components = { new Ground { Size = IslandMap.Size, Painting = painting.Result } } });
    }

    private static Node CreateLand()
    {
        Rgb lip = 0x9AD052, turf = 0x72B03C, root = 0x8A6A48;
        Action<MeshBuilder>[] pieces =
        [
            m => Beach.Build(m, 96, new(0, 0.20f), new(0.7f, 0.05f), new(1.15f, -0.10f), new(2.2f, -0.8f)),
            m => Meadow.Build(m, 128, new(0, 0.95f), new(0.10f, 0.90f, lip, 0.02f), new(0.13f, 0.71f, turf, 0.06f), new(0, 0.68f, root, 0.02f),
                new(0.10f, 0.45f, 0xC69C6C, 0.10f), new(0.30f, 0.15f, 0xB88A5C, 0.12f)),
            m => Terrace.Build(m, 72, new(0, 2), new(0.10f, 1.95f, lip, 0.02f), new(0.12f, 1.76f, turf, 0.05f), new(0, 1.73f, root, 0.02f),
                new(0.08f, 1.4f, 0xCDBCA6, 0.08f), new(0.22f, 0.90f, 0xB8A690, 0.10f)),
            LighthouseCliff,
            .. Islets.Select(islet => (Action<MeshBuilder>)(m => islet.Build(m, 56,
                new(0, 0.8f), new(0.12f, 0.55f, turf, 0.05f), new(0, 0.5f, root, 0.02f), new(0.4f, -0.4f, 0xC69C6C, 0.12f)))),
        ];
        var land = new Node("Land");
        foreach (var prefab in pieces.AsParallel().AsOrdered().Select(piece => Prefab.From(piece)).ToArray())
            land.AddChild(prefab.CreateNode("Piece", ModelRole.Land));
        return land;
    }

    private static void LighthouseCliff(MeshBuilder m)
    {
        m.Seed(77);
        var (x, z) = (LighthouseRock.X, LighthouseRock.Y);
        m.Ball(x, -0.25f, z, 2.0f, 0.95f, 1.6f, 0xB8A68E, 2, false, 0.10f, 0.4f);
        m.Ball(x + 1.4f, -0.25f, z + 0.9f, 0.9f, 0.5f, 0.7f, 0xA8967E, 1, false, 0.12f, 0.4f);
        m.Ball(x - 1.3f, -0.25f, z + 1.0f, 0.7f, 0.5f, 0.6f, 0xA8967E, 1, false, 0.12f, 0.4f);
    }

    private static void AddBuildings(SceneryBuilder props)
    {
        foreach (var building in Town)
            props.Add(building.Place.X, HeightAt(building.Place), building.Place.Y, building.Turn, building.Build);
        props.Add(LighthouseRock.X, 0.55f, LighthouseRock.Y - 0.1f, -20, m =>
        {
            using (m.Scaled(0.9f, 0.9f, 0.9f))
                m.Lighthouse();
        });
        props.Add(0.75f, Meadow.Height, -2.45f, -12, TerraceStairs);
    }

    private static void TerraceStairs(MeshBuilder m)
    {
        for (int step = 0; step < 7; step++)
            m.Box(0, -0.1f, 0.55f - step * 0.24f, 2.0f, 0.25f + step * 0.155f, 0.3f, 0xE2D3BC, 0.03f);
        foreach (int side in Fittings.Sides)
        {
            for (int i = 0; i < 4; i++)
                m.Box(side * 1.12f, -0.1f, 0.62f - i * 0.46f, 0.24f, 0.5f + i * 0.3f, 0.5f, 0xCDBCA6, 0.04f);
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
            props.Add(x, z, m => m.FlowerBed(x + cos * 2.15f, ground, z + sin * 1.75f, 1.25f, 0.55f, bed, turn));
        }
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            props.Add(x, z, m => m.Lamp(x + cos * 2.75f, ground, z + sin * 2.35f));
        }
        props.Add(0, -4, m =>
        {
            m.Lamp(-0.9f, Terrace.Height, -2.75f);
            m.Lamp(2.6f, Terrace.Height, -3.4f);
            m.FlowerBed(-4.2f, Terrace.Height, -4.2f, 1.3f, 0.5f, beds[0], 20);
            m.FlowerBed(3.3f, Terrace.Height, -4.6f, 1.2f, 0.5f, beds[1], -40);
            m.FlowerBed(-5.6f, ground, -2.9f, 1.6f, 0.55f, beds[2], -32);
        });
        props.Add(-3.1f, ground, 2.75f, 24, m => m.MarketStall(Red));
        props.Add(4.2f, ground, -2.75f, -30, m => m.MarketStall(Blue));
    }

    private static void AddFields(SceneryBuilder props)
    {
        float ground = Meadow.Height;
        foreach (var (centre, size, crop) in Fields)
            props.Add(centre.X, ground, centre.Y, TownTurn, m => m.Field(size.X, size.Y, crop));
        props.Add(9, 5, m =>
        {
            m.Fence(new(6.0f, ground, 5.9f), new(9.3f, ground, 6.0f));
            m.Fence(new(9.6f, ground, 5.7f), new(12.2f, ground, 4.6f));
        });
        props.Add(-10, 3, m =>
        {
            m.Fence(new(-11.3f, ground, 1.9f), new(-10.4f, ground, 3.7f), Wood);
            m.Fence(new(-10.2f, ground, 3.9f), new(-8.2f, ground, 4.4f), Wood);
        });
    }

    private static void AddHarbour(SceneryBuilder props)
    {
        const float Deck = 0.62f;
        props.Add(5.2f, 0.18f, 8.6f, 6, m => m.Dock(1.7f, 4.6f, 2));
        props.Add(2.9f, 0.18f, 11.6f, 96, m => m.Dock(1.3f, 5.0f, 5));
        props.Add(4.1f, 0.6f, 11.75f, 0, m => m.Crane());
        props.Add(5, 11, m =>
        {
            m.Crate(5.7f, Deck, 10.6f, 0.5f, 20);
            m.Crate(5.0f, Deck, 12.4f, 0.45f, -10);
            m.Barrel(5.9f, Deck, 11.3f);
            m.Barrel(3.6f, Deck, 11.7f, 0.9f);
            m.Lamp(4.6f, 0.6f, 9.3f);
            m.Lamp(7.5f, 0.6f, 11.1f);
        });
    }

    private static Node CreateShips()
    {
        var ships = new Node("Ships");
        foreach (var (x, z, turn, stripe, scale) in new[] { (8.8f, 10.6f, 30, Red, 0.92f), (0.1f, 12.4f, 98, Blue, 0.72f), (-9.2f, 11.2f, 60, Teal, 0.62f) })
        {
            var ship = Prefab.From(m => m.TradeShip(0xFFF4DC, stripe)).CreateNode("Ship");
            ship.Get<ModelView>()!.ShadowHeight = 0;
            ship.Scale = new(scale);
            ship.Add(new Bobbing { Turn = turn });
            ship.Position = new(x, 0, z);
            ships.AddChild(ship);
        }
        return ships;
    }

    private static Node CreatePeople()
    {
        Rgb[] shirts = [0xE87A4A, 0x3E9CD0, 0x6FB53C, 0xC86AB8, 0xF0B83C];
        var people = new Node("People");
        for (int i = 0; i < 9; i++)
        {
            var shirt = shirts[i % shirts.Length];
            var person = Prefab.From(m =>
            {
                if (i is 4 or 7)
                    m.Soldier(shirt);
                else
                    m.Villager(shirt);
            }, Biped.Instance).CreateNode("Person");
            person.Scale = new(0.62f);
            var (from, to) = Roads[i % Roads.Length];
            person.Add(new Stroller { From = from, To = to, Speed = 0.55f + 0.1f * (i % 3), Start = i * 1.7f });
            people.AddChild(person);
        }
        return people;
    }

    /// <summary>Clouds hide the islands that the player does not know yet.</summary>
    private static Node CreateClouds()
    {
        const int Each = 9;
        var clouds = new Node("Clouds");
        var shapes = Enumerable.Range(0, Islets.Length * Each).AsParallel().AsOrdered().Select(i => Prefab.From(m => m.Cloud(i * 37 + 5))).ToArray();
        for (int i = 0; i < shapes.Length; i++)
        {
            var centre = Islets[i / Each].Centre;
            var (sin, cos) = MathF.SinCos(i % Each * 2.4f);
            float away = MathF.Sqrt(i % Each / (float)Each);
            var cloud = shapes[i].CreateNode("Cloud", ModelRole.Cloud);
            cloud.Position = new(centre.X + cos * away * 5.6f, 3.2f + i % 3 * 0.5f, centre.Y + sin * away * 4.2f);
            cloud.Add(new Drifting { Phase = i * 1.3f });
            clouds.AddChild(cloud);
        }
        return clouds;
    }
}
