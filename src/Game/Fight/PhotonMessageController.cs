using Velmor.Engine.Scenes;

namespace Velmor.Fight;

public partial class PhotonMessageController : Component
{
    /// <summary>The relay room that takes fight reports.</summary>
    public static string RoomName { get; set; } = "ServerReportRoom";
}
