using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Island.Scenery;

/// <summary>The talent tree beside the town hall. It bears what the player has learned, and a tap opens it.</summary>
public sealed class TalentGarden : Component
{
    private const double Interval = 1;
    private const float Size = 0.8f;

    private static readonly Vector2 s_place = new(-3, -4.2f);

    // Outlives the scene, as the tree rarely changes while the player is away.
    private static (int[] Fruits, Prefab Tree)? s_grown;

    private int[]? _shown;
    private Node? _tree;

    protected override void OnCreated()
    {
        Node.Tag = IslandEntries.TalentTree;
        Node.Position = new(s_place.X, IslandMap.HeightAt(s_place), s_place.Y);
        Node.Scale = new(Size);
        Node.Add(new BoxCollider { Size = new(2.4f, 2.4f, 1.4f), Centre = new(0, 1.2f, 0) }).Enabled = false;
    }

    protected override void OnStarted() => InvokeLater("Look", Look, 0, repeatEvery: Interval);

    private void Look()
    {
        int[] fruits = [.. Bough.All.Skip(1).Select(static bough => bough.Fruits.Keys.Count(static talent => PlayerData.LevelOfSkill(talent) > 0))];
        if (!UIController.HasTalents || _shown?.SequenceEqual(fruits) == true)
            return;
        _shown = fruits;
        _tree?.Destroy();
        if (s_grown?.Fruits.SequenceEqual(fruits) != true)
            s_grown = (fruits, Prefab.From(m => m.Grow(fruits)));
        _tree = Node.AddChild(s_grown.Value.Tree.CreateNode("Talents", ModelRole.Scenery));
        Node.Get<BoxCollider>()!.Enabled = true;
    }
}
