using System.Collections;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Records;
using Velmor.Server;
using Zurazar;

namespace Velmor.Startup;

public partial class LoginFlow
{
    /// <summary>Asks for the server's status, which can send this build to another server.</summary>
    /// <exception cref="System.Text.Json.JsonException">The answer cannot be read.</exception>
    public async Task FirstCallToServerAsync()
    {
        string answer = await Answer(HttpClient.GetServerStatus());
        var status = GameJson.Read<GetServerStatusResponse>(answer);
        // Every answer says it in its "Server" header, but proxies write their own names there.
        if (status.app_version is { Length: > 0 } required)
            HttpClient.TakeVersion(GameServer.Name + required);
        ServerChoice.FollowRedirect(answer);
    }

    private static IEnumerator DetectServer()
    {
        if (ServerChoice.WasRedirected)
            yield break;
        if (isDev)
        {
            PhotonMessageController.RoomName = "DevServerReportRoom";
            Choose("eu", ServerChoice.EU_DEV_MAIN);
            yield break;
        }

        yield return ServerChoice.FindRegion(PingServerByPing.instance);
        BuildInfo.SetText();
        int region = PlayerData.GetServerChoice();
        if (region is not (ServerChoice.America or ServerChoice.Europe))
            PlayerData.SaveServerChoice(region = ServerChoice.Asia);
        Choose(region switch { ServerChoice.America => "us", ServerChoice.Europe => "eu", _ => "asia" },
            region switch { ServerChoice.America => ServerChoice.USA_PROD, ServerChoice.Europe => ServerChoice.EU_PROD, _ => ServerChoice.AS_PROD });
    }

    private static void Choose(string region, string host)
    {
        Vars.PhotonRegion = region;
        ServerChoice.HOST = HttpClient.Hostname = host;
        Log.Info("Chosen server: " + host);
    }
}
