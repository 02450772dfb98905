using Velmor.Engine;
using Velmor.Fight;

namespace Zurazar;

public static partial class SinglePlayerConnect
{
    /// <summary>The fight against the computer; 0 outside of one.</summary>
    public static int fightId
    {
        get => Math.Max(0, FightOver.fightID);
        set
        {
            FightOver.fightID = value;
            Log.Info($"fightId: {value}");
        }
    }
}
