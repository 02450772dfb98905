using System.Net;
using System.Net.Sockets;
using messages;
using Velmor.Game.Tests.Model;
using Velmor.Net;
using Zurazar;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.Game.Tests.Net;

public sealed class MessageClientTests : PlayerFixture
{
    /// <summary>In milliseconds. It is needed only where nothing comes.</summary>
    private const int Patience = 20_000;

    /// <summary>On a slow computer a picture may take as long as the game waits for the service.</summary>
    [Fact]
    public void The_service_is_heard_while_no_picture_is_drawn()
    {
        using var service = new TcpListener(IPAddress.Loopback, 0);
        service.Start();
        HttpClient.Hostname = "http://127.0.0.1";
        ServiceAddresses.MessagePort = ((IPEndPoint)service.LocalEndpoint).Port;
        var answer = MessageClient.Reach<MatchRequestT, MatchResponseT>(RPCMessageID.MatchRequest, new());
        using var line = service.AcceptTcpClient();
        line.ReceiveTimeout = Patience;
        line.GetStream().ReadExactly(new byte[Serializer.HeaderSize]);
        line.GetStream().Write(Serializer.Frame(RPCMessageID.MatchResponse, new MatchResponseT { Pause = 7 }));
        Assert.Equal(7u, WithoutPicture(answer)?.Reply.Pause);
    }

    private static T WithoutPicture<T>(Task<T> work)
    {
        Assert.True(work.Wait(Patience));
        return work.Result;
    }
}
