using Velmor.Engine.Scenes;
using Velmor.Reports;

namespace Velmor.Net;

/// <summary>Reports the start of the game.</summary>
public sealed class GetServerStatusStart : Component
{
    protected override void OnStarted() => ReportBug.SendLogManual("GAME", "");
}
