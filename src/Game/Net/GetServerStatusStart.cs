using Velmor.Engine.Scenes;
using Velmor.Reports;

namespace Velmor.Net;

/// <summary>Reports the start of the game, and that its intro is there.</summary>
public sealed class GetServerStatusStart : Component
{
    protected override void OnStarted()
    {
        ReportBug.SendLogManual("GAME", "");
        ReportBug.SendLogManual("LOAD", "GetServerStatusStart.LoadIntroScene");
    }
}
