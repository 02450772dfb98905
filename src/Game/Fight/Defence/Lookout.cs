using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;

namespace Velmor.Fight.Defence;

/// <summary>The tower by the shore from which the village is defended. It is built when the story first speaks of defence.</summary>
internal sealed class Lookout : Component
{
    private const double Interval = 1;
    private const float Size = 0.84f;

    private static readonly Vector2 s_place = new(-7.5f, 9.2f);
    private static readonly Lazy<Prefab> s_tower = new(() => Prefab.From(static m => m.Lookout(Palette.Blue)));

    protected override void OnStarted() => InvokeLater("Look", Look, 0, repeatEvery: Interval);

    private void Look()
    {
        if (PlayerQuests.StatusOf(QuestIds.Defence) <= QuestStatusE.available && PlayerData.GetValueForID(TokenIds.TokenDefence) < 1)
            return;
        CancelInvoke("Look");
        var tower = Node.AddChild(s_tower.Value.CreateNode("Lookout", ModelRole.Scenery));
        (tower.Tag, tower.Scale, tower.Heading) = (GuideNames.Defence, new(Size), -50);
        tower.Position = new(s_place.X, IslandMap.HeightAt(s_place), s_place.Y);
        tower.Add(new BoxCollider { Size = new(2.4f, 5, 2.4f), Centre = new(0, 2.5f, 0) });
    }
}
