using Velmor.Engine.Scenes;

namespace Velmor.Fight.Scenery;

public static class FightSketch
{
    public static void Build(Scene scene) { }
}
