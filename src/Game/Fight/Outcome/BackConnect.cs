using Velmor.Engine.Scenes;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Leaves a fight for the home island.</summary>
public sealed class BackConnect : Component
{
    public void Back()
    {
        SinglePlayerConnect.fightId = 0;
        FightOver.fightID = 0;
        SceneManager.Load("base");
    }
}
