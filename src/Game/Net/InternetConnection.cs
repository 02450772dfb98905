using Velmor.Engine;
using Velmor.Engine.Scenes;
using Zurazar;

namespace Velmor.Net;

/// <summary>Shows a sign while this machine is not connected.</summary>
public sealed class InternetConnection : Component
{
    public Node? imgNoConn { get; set; }

    public async Task CheckNet()
    {
        var connected = await HttpClient.Fetch(ServiceAddresses.ConnectivityProbe) is not null;
        if (!this.Exists())
            return;
        if (imgNoConn.Exists() && imgNoConn.Active == connected)
        {
            imgNoConn.Active = !connected;
            Log.Info(connected ? "Internet Available" : "Internet Not Available");
        }
        InvokeLater(nameof(CheckNet), () => _ = CheckNet(), 2);
    }

    protected override void OnStarted() => _ = CheckNet();
}
