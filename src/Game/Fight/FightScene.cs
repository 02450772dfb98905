using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>The scene "PvP_Photon", in which every fight is fought.</summary>
public static class FightScene
{
    public const string Name = "PvP_Photon";

    public static void Build(Scene scene) =>
        scene.Add(new Node("Match") { Components = { new Ph_SinglePlayerMatchController() } });
}
