using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Island.Scenery;
using Velmor.Players;
using Velmor.Rules;
using Velmor.Rules.Entities;

namespace Velmor.Game.Tests.Art;

/// <summary>Checks the models against the authored game: nothing is missing, nothing is too heavy to draw in crowds.</summary>
public class ModelTests
{
    private const int MostForTroop = 700, MostForBuilding = 2500;

    private static GameContent Content => ContentFolder.Game;

    [Fact]
    public void Whatever_a_player_can_own_has_a_model_for_its_picture()
    {
        int[] owned = [.. Content.Buildings.Keys, .. Content.Units.Keys, .. Content.Spells.Keys,
            .. Content.Items.Keys.Where(id => EntityKinds.Of(id) != ItemTypeE.TOKEN)];
        int[] missing = [.. owned.Where(id => !ModelCatalogue.Has(id))];
        Assert.True(missing.Length == 0, $"{nameof(ModelCatalogue)} has no model for {string.Join(", ", missing)}");
    }

    [Fact]
    public void Models_are_light_and_stand_on_the_ground()
    {
        var faults = new List<string>();
        foreach (int id in ModelCatalogue.Ids.Where(id => EntityKinds.Of(id) is ItemTypeE.UNIT))
        {
            var mesh = ModelCatalogue.Get(id).Mesh;
            if (mesh.Triangles > MostForTroop)
                faults.Add($"troop {id}: {mesh.Triangles} triangles");
            if (mesh.Bounds.Min.Y < -0.12f)
                faults.Add($"troop {id} stands {mesh.Bounds.Min.Y} deep");
        }
        foreach (var building in Content.Buildings.Values.Where(static building => ModelCatalogue.Has(building.id)))
        {
            var before = default(Mesh);
            for (int level = 1; level <= building.max_level; level++)
            {
                var mesh = ModelCatalogue.Get(building.id, Look.Default with { Level = level }).Mesh;
                if (mesh.Triangles > MostForBuilding)
                    faults.Add($"{building.name} {level}: {mesh.Triangles} triangles");
                if (before is not null && mesh.Vertices.AsSpan().SequenceEqual(before.Vertices, EqualityComparer<MeshVertex>.Default))
                    faults.Add($"{building.name} {level} looks like level {level - 1}");
                before = mesh;
            }
        }
        Assert.True(faults.Count == 0, string.Join(Environment.NewLine, faults));
    }

    [Fact]
    public void Each_slot_has_a_place_on_dry_land_with_room_around_it()
    {
        int[] homeless = [.. Content.Slots.Keys.Except(SlotPlaces.All.Keys)], unused = [.. SlotPlaces.All.Keys.Except(Content.Slots.Keys)];
        Assert.True(homeless.Length == 0, $"{nameof(SlotPlaces)} has no place for {string.Join(", ", homeless)}");
        Assert.True(unused.Length == 0, $"slots.json has no buildings for {string.Join(", ", unused)}");
        foreach (var (slot, place) in SlotPlaces.All)
        {
            Assert.True(IslandMap.HeightAt(place) > 0.5f, $"{slot} lies on the beach or in the sea");
            foreach (var (other, otherPlace) in SlotPlaces.All)
                Assert.True(slot == other || Vector2.Distance(place, otherPlace) > 4.2f, $"{slot} and {other} are too close");
        }
    }
}
