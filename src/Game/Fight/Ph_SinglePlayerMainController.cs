using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>Leads into a fight and out of it.</summary>
public partial class Ph_SinglePlayerMainController : Component
{
    static Ph_SinglePlayerMainController() => GameLoop.OnReset(() => FightId = 0);

    /// <summary>The fight being set up or played.</summary>
    public static int FightId { get; set; }
}
