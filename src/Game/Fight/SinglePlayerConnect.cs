using Velmor.Engine;

namespace Zurazar;

public static partial class SinglePlayerConnect
{
    private static int s_fightId;

    /// <summary>The fight against the computer; 0 outside of one.</summary>
    public static int fightId
    {
        get => s_fightId;
        set
        {
            s_fightId = value;
            Log.Info($"fightId: {value}");
        }
    }
}
