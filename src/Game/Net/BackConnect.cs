using Velmor.Engine.Scenes;
using Velmor.Fight;
using Zurazar;

namespace Velmor.Net;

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
