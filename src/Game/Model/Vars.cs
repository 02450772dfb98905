using Velmor.Fight;

namespace Velmor.Model;

/// <summary>Settings and well-known values of the whole game.</summary>
public static partial class Vars
{
    public const string prefFirstIntro = "First_Intro";

    public static string build { get; set; } = "1.2.65";

    public static string countryCode { get; set; } = "--";

    /// <summary>The region of the relay service.</summary>
    public static string PhotonRegion { get; set; } = "au";

    /// <summary>The fight being prepared.</summary>
    public static FightTypeEnum actionType { get; set; }

    /// <summary>The lowest client version that the server accepts, as it words it.</summary>
    public static string ResponseVersionString { get; set; } = "";
}
