using Velmor.Engine;
using Velmor.Engine.Scenes;

namespace Velmor.Fight;

public partial class FightOver : Component
{
    private static int s_fightId;

    /// <summary>The current fight; 0 outside of one.</summary>
    public static int fightID
    {
        get => s_fightId;
        set
        {
            s_fightId = value;
            Log.Info($"fightID: {value}");
        }
    }
}
