using Velmor.Art;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Island;

/// <summary>Shows a building as its level and its work have it.</summary>
public sealed class BuildingModel(Building building) : Component
{
    protected override void OnStarted() => Node.AddChild(ModelCatalogue.Get(building.Id).CreateNode("Model", ModelRole.Scenery));
}
