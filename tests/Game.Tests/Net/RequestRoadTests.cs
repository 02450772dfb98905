/*
 * Follows a request from the call to its end: repeated, answered, refused or given up. Most tests
 * let the recording server answer and step the game loop until the call is done; a few open a real
 * socket, where broken lines and half answers can be made. The outcome is read from the call's
 * result and from shared static state: the flags of HttpClient, the wish to return to sign-in, the
 * version text and the clock. That state is set before the call, as parts of it, such as the
 * player's token, are fixed when the call starts.
 */
using System.Net;
using System.Net.Http;
using System.Net.Sockets;
using System.Text;
using Microsoft.Extensions.Time.Testing;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Game.Tests.Model;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Records;
using Velmor.Server;
using Velmor.Startup;
using Zurazar;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.Game.Tests.Net;

public sealed class RequestRoadTests : PlayerFixture
{
    [Fact]
    public void A_server_that_refuses_is_asked_twenty_one_times_for_the_same_thing()
    {
        Server.Answer = _ => throw new HttpRequestException("refused");
        var busyFrom = 0;
        var blockedFrom = 0;

        Task<string?> call = null!;
        // Run ties the call to a press of the button; only so can TakeLostPress report it
        // afterwards.
        PendingPress.Run(new Button("Buy"), () => call = HttpClient.AddRubies(5));
        Assert.True(GameLoop.StepUntil(() =>
        {
            // Looked at once a frame, this keeps the number of requests sent when each flag was
            // first seen: the third for the busy one, the sixth for the blocking one.
            if (busyFrom == 0 && HttpClient.messageQueueOverloaded)
                busyFrom = Server.Requests.Count;
            if (blockedFrom == 0 && HttpClient.messageQueueOverloadedMax)
                blockedFrom = Server.Requests.Count;
            return call.IsCompleted;
        }));

        Assert.Null(ResultOf(call));
        Assert.Equal(21, Server.Requests.Count);
        // Verb, address, body and id are the same in all 21, so the server can tell a repetition
        // from a second purchase.
        Assert.Single(Server.Requests.Select(r => (r.Verb, r.Address, r.Body, r.Headers[RequestIds.Header])).Distinct());
        Assert.Equal(40, Time.RealNow, 1.0);
        Assert.Equal((3, 6), (busyFrom, blockedFrom));
        Assert.Equal((0, false, false),
            (HttpClient.CallsCounter, HttpClient.messageQueueOverloaded, HttpClient.messageQueueOverloadedMax));
        Assert.Equal((true, "refused"), (WebExceptionReseter.ReturnToLogin, WebExceptionReseter.RequestFailedErrorMessage));
        // The player hears on the island that his press was lost, once.
        Assert.Equal((true, false), (HttpClient.TakeLostPress(), HttpClient.TakeLostPress()));
    }

    [Fact]
    public void Whoever_plays_after_somebody_else_is_neither_told_of_his_lost_press_nor_sent_away_for_it()
    {
        PlayerData.PlayerBaseID = 1;
        Server.Answer = _ => throw new HttpRequestException("refused");
        Task<string?> call = null!;
        PendingPress.Run(new Button("Buy"), () => call = HttpClient.AddRubies(5));
        // The player changes while the first one's request is still being repeated. It is asked
        // all 21 times nevertheless, but ends as cancelled, with no message and no return to
        // sign-in for the second player.
        PlayerData.PlayerBaseID = 2;
        Assert.True(GameLoop.StepUntil(() => call.IsCompleted));
        Assert.True(GameLoop.StepUntil(static () => HttpClient.CallsCounter == 0));
        Assert.Equal((true, 21), (call.IsCanceled, Server.Requests.Count));
        Assert.Equal((false, false), (HttpClient.TakeLostPress(), WebExceptionReseter.ReturnToLogin));
    }

    [Fact]
    public void A_press_outlasts_the_minute_that_a_server_behind_a_proxy_takes_to_start_anew()
    {
        (Server.IsAway, Server.Answer) = (true, _ => RecordingServer.Text("<html>", HttpStatusCode.BadGateway));
        var call = HttpClient.AddRubies(5);
        // A server that refuses is given up after about 40 seconds, but a gateway that answers in
        // its place is not. After 70 seconds the server is back, and the next try has to come
        // within ten more.
        Assert.True(GameLoop.StepUntil(() => Time.RealNow > 70));
        (Server.IsAway, Server.Answer) = (false, _ => RecordingServer.Text("{}"));
        Assert.Equal("{}", ResultOf(call));
        Assert.Equal(75, Time.RealNow, 5.0);
        Assert.False(WebExceptionReseter.ReturnToLogin);
    }

    [Fact]
    public void A_line_that_breaks_while_the_server_is_greeted_is_no_wrong_certificate()
    {
        // Port 0 lets the system choose a free one. The request has to reach this listener over a
        // real socket, as the recording server knows no handshake.
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        GameLoop.Reset();
        HttpClient.Hostname = $"https://{door.LocalEndpoint}/";
        HttpClient.GetUser().LogFailure();
        // The line is closed before any certificate was shown, so the server counts as away but
        // not as distrusted.
        door.AcceptTcpClient().Dispose();
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        Assert.False(HttpClient.IsDistrusted);
    }

    /// <summary>
    /// Plain text in reply to a TLS greeting means http. In the other direction a 400 that says so
    /// means https, while a 502 that merely holds the word HTTPS tells nothing.
    /// </summary>
    [Theory]
    [InlineData("https", "400 Bad Request", "", "http")]
    [InlineData("http", "400 Bad Request", "The plain HTTP request was sent to HTTPS port", "https")]
    [InlineData("http", "502 Bad Gateway", "HTTPS", null)]
    public void A_server_that_speaks_the_other_of_http_and_https_is_no_wrong_certificate(string asked, string status, string body, string? spoken)
    {
        using var door = new TcpListener(IPAddress.Loopback, 0);
        door.Start();
        GameLoop.Reset();
        HttpClient.Hostname = $"{asked}://{door.LocalEndpoint}/";
        HttpClient.GetUser().LogFailure();
        using var guest = door.AcceptTcpClient();
        // The greeting is read first, so that the answer comes after the client has spoken. The
        // body is plain ASCII, hence its length in characters is also its length in bytes.
        Assert.NotEqual(0, guest.GetStream().Read(new byte[4096]));
        guest.GetStream().Write(Encoding.ASCII.GetBytes($"HTTP/1.1 {status}\r\nContent-Length: {body.Length}\r\n\r\n{body}"));
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        Assert.Equal((spoken, false), (HttpClient.SpokenInstead, HttpClient.IsDistrusted));
    }

    /// <summary>
    /// The request inside an answer holds the address where the redirects ended. The same host
    /// under https shows how the server speaks; another host, such as a hotel's sign-in page, shows
    /// nothing about it.
    /// </summary>
    [Theory]
    [InlineData("https://island.example/", "https")]
    [InlineData("https://hotel.example/please-pay", null)]
    public void Whoever_is_sent_on_to_another_house_is_not_told_how_the_server_speaks(string end, string? spoken)
    {
        HttpClient.Hostname = "http://island.example/";
        (Server.IsAway, Server.Answer) = (true, _ => new(HttpStatusCode.OK) { RequestMessage = new(HttpMethod.Get, end) });
        HttpClient.GetUser().LogFailure();
        Assert.True(GameLoop.StepUntil(static () => HttpClient.IsAway));
        Assert.Equal(spoken, HttpClient.SpokenInstead);
    }

    [Fact]
    public void A_terminal_tells_once_that_the_server_is_away_and_once_that_it_is_back()
    {
        var told = new List<string>();
        void Hear(LogLevel level, string text)
        {
            if (level != LogLevel.Info)
                told.Add(text);
        }
        int attempts = 0;
        // Now and then something comes through before it is really back.
        Server.Answer = _ => ++attempts is < 3 or 4 ? throw new HttpRequestException("refused") : RecordingServer.Text("{}");
        Log.Written += Hear;
        try
        {
            Assert.Equal("{}", ResultOf(HttpClient.GetUser()));
            Assert.Equal("{}", ResultOf(HttpClient.GetUser()));
            Assert.Single(told);
            double back = Time.RealNow;
            // One good answer is not enough to call the server back; the message is due only when
            // it still answers after a quiet time. The fourth call shows that it is not repeated.
            Assert.True(GameLoop.StepUntil(() => Time.RealNow > back + 35));
            Assert.Equal("{}", ResultOf(HttpClient.GetUser()));
            Assert.Equal("{}", ResultOf(HttpClient.GetUser()));
        }
        finally
        {
            // Log.Written is static, so a listener left behind would go on hearing other tests.
            Log.Written -= Hear;
        }
        Assert.Equal(["HANDLER NetworkError refused", "The server answers again"], told);
    }

    [Fact]
    public void A_silent_server_is_asked_again_under_the_same_id_as_the_same_player()
    {
        var clock = new FakeTimeProvider();
        Time.Clock = clock;
        LoginFlow.mainJwt = "first player";
        Server.Gate = new TaskCompletionSource();

        var call = HttpClient.AddRubies(5);
        Assert.Single(Server.Requests);
        // The limit is ten seconds on this clock. Five frames of a second each do not bring it
        // nearer, so after 9.9 seconds there is still one request.
        clock.Advance(TimeSpan.FromSeconds(9.9));
        for (var i = 0; i < 5; i++)
            GameLoop.Step(1);
        Assert.Single(Server.Requests);
        // The token changes before the repetition is sent, which must still carry the first
        // player's. The gate is taken away before the limit passes, so that the second request is
        // answered at once while the first stays held until it is given up.
        LoginFlow.mainJwt = "second player";
        Server.Gate = null;
        clock.Advance(TimeSpan.FromSeconds(0.2));
        Assert.True(GameLoop.StepUntil(() => call.IsCompleted));

        Assert.Equal("{}", ResultOf(call));
        Assert.Equal(2, Server.Requests.Count);
        Assert.Single(Server.Requests.Select(r => r.Headers[RequestIds.Header]).Distinct());
        Assert.All(Server.Requests, r => Assert.Equal("Bearer first player", r.Headers["Authorization"]));
        Assert.False(WebExceptionReseter.ReturnToLogin);
    }

    [Theory]
    [InlineData(16 * 60)]
    [InlineData(-16 * 60)]
    public void The_servers_time_counts_whatever_this_computer_thinks(int ahead)
    {
        var here = new FakeTimeProvider();
        Time.Clock = here;
        // With 960 the server's clock is sixteen minutes behind this computer's, with -960 as much
        // ahead.
        long there = here.GetUtcNow().AddSeconds(-ahead).ToUnixTimeMilliseconds();
        Server.Answer = _ =>
        {
            // Half a second each way.
            here.Advance(TimeSpan.FromSeconds(0.5));
            var answer = RecordingServer.Text("{}");
            // The header is written halfway, when the server's clock has moved on by 500 ms, and
            // another 500 pass on the way back. The client has to add that half of the round trip
            // to the header's time.
            answer.Headers.Add(GameServer.TimeHeader, $"{there += 500}");
            here.Advance(TimeSpan.FromSeconds(0.5));
            there += 500;
            return answer;
        };
        ResultOf(HttpClient.GetUser());
        // The game's time is in whole seconds, so up to one second less than the server's is
        // allowed.
        Assert.InRange(GameTime.GetEpochSeconds(), there / 1000 - 1, there / 1000);

        // Clocks that agree never jitter, however long an answer takes.
        int now = GameTime.GetEpochSeconds();
        ResultOf(HttpClient.GetUser());
        // The second call takes one second again, and exactly that much may pass: the offset must
        // not be set anew by a small difference.
        Assert.Equal(now + 1, GameTime.GetEpochSeconds());
    }

    /// <summary>
    /// None of these is asked for twice, as each is the server's own answer. Only the 500 leads
    /// back to sign-in, and the 404 and 409 leave the version text unset.
    /// </summary>
    [Theory]
    [InlineData(200, "{}", false, true)]
    [InlineData(400, "error", false, true)]
    [InlineData(404, "No villages found", false, false)]
    [InlineData(409, "duplicate storage_village_id_slot_id_type_id_sslot_id_key", false, false)]
    [InlineData(500, "out of order", true, true)]
    public void An_answer_is_returned_as_it_is(int status, string text, bool sendsToSignIn, bool tellsVersion)
    {
        Server.Answer = _ => RecordingServer.Text(text, (HttpStatusCode)status, "velmor:1.2.65;rest");

        var call = HttpClient.GetUser();

        Assert.Equal(text, ResultOf(call));
        Assert.Single(Server.Requests);
        Assert.Equal(sendsToSignIn, WebExceptionReseter.ReturnToLogin);
        Assert.Equal(tellsVersion ? "velmor:1.2.65;rest" : null, Vars.ResponseVersionString);
    }

    [Fact]
    public void Secrets_reach_no_log_and_no_setting()
    {
        var log = new StringBuilder();
        void Keep(LogLevel level, string text) => log.AppendLine(text);
        Log.Written += Keep;
        try
        {
            LoginFlow.mainJwt = "SECRET session";
            foreach (var status in new[] { HttpStatusCode.OK, HttpStatusCode.BadRequest, HttpStatusCode.InternalServerError })
            {
                // The login answer holds a secret under every status, so the ways that write down
                // a failed answer are tried as well.
                Server.Answer = sent => RecordingServer.Text(sent.Address.Contains("login/") ? """{"jwt":"SECRET answer"}""" : "error", status);
                Assert.Null(Run(() => HttpClient.LoginFirebase("SECRET code", "SECRET device")));
                Assert.Null(Run(() => HttpClient.AddNotificationToken("SECRET push")));
                Assert.Null(Run(HttpClient.GetUser));
            }
        }
        finally
        {
            Log.Written -= Keep;
        }
        // This shows that the log was really listening; an empty one would pass the next line
        // without proving anything.
        Assert.Contains("login/firebase", log.ToString());
        Assert.DoesNotContain("SECRET", log.ToString());
        Assert.DoesNotContain("SECRET", WebExceptionReseter.RequestFailedErrorMessage);
    }

    /// <summary>
    /// An empty address gives way to the one in ServiceAddresses, and one without a slash at its
    /// end gets it before the path is added.
    /// </summary>
    [Theory]
    [InlineData("", "http://backup/")]
    [InlineData("http://[::1]:81", "http://[::1]:81/")]
    [InlineData("http://a.example/", "http://a.example/")]
    public void Only_a_missing_address_is_replaced(string address, string used)
    {
        ServiceAddresses.GameServer = "http://backup/";
        HttpClient.Hostname = address;
        Assert.Null(Run(HttpClient.GetUser));
        Assert.Equal(used + "api/user", Server.Requests[0].Address);
    }

    /// <summary>Over a real connection: only the server's own answer to this request, and only all of it, is one.</summary>
    [Fact]
    public void Nonsense_broken_answers_and_those_of_others_are_asked_for_again()
    {
        // The mark holds the request's id and the body's length. In order: no HTTP at all, a body
        // cut short of 500 bytes, a gateway's page cut short, an empty 503, an unmarked 429, an
        // empty 200, an unmarked answer with another version, the mark of an earlier request, and
        // a mark for 8 bytes where 6 came. Only the last has the right id and its full 8 bytes.
        string[] answers =
        [
            "what?\r\n\r\n",
            "HTTP/1.1 200 OK\r\nContent-Length: 500\r\n\r\n{\"id\":",
            "HTTP/1.1 502 Bad Gateway\r\nContent-Length: 14\r\n\r\n<html>gone</ht",
            "HTTP/1.1 503 Service Unavailable\r\nContent-Length: 0\r\n\r\n",
            "HTTP/1.1 429 Too Many Requests\r\nContent-Length: 5\r\n\r\nerror",
            "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n",
            "HTTP/1.1 200 OK\r\nServer: velmor:9.9.99;x\r\nContent-Length: 8\r\n\r\n{\"id\":3}",
            "HTTP/1.1 200 OK\r\nVelmor-Answer: earlier 8\r\nContent-Length: 8\r\n\r\n{\"id\":4}",
            "HTTP/1.1 200 OK\r\nVelmor-Answer: ID 8\r\n\r\n{\"id\":",
            "HTTP/1.1 200 OK\r\nVelmor-Answer: ID 8\r\nServer: velmor:1.2.65;x\r\nContent-Length: 8\r\n\r\n{\"id\":7}",
        ];
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var serving = Task.Run(async () =>
        {
            foreach (var answer in answers)
            {
                using var connection = await listener.AcceptTcpClientAsync();
                using var lines = new StreamReader(connection.GetStream());
                string id = "";
                // The head of a request ends with an empty line. The id is picked up on the way,
                // as the client chooses it and the mark must repeat it.
                while (await lines.ReadLineAsync() is { Length: > 0 } line)
                {
                    if (line.StartsWith(RequestIds.Header + ": ", StringComparison.OrdinalIgnoreCase))
                        id = line.Split(' ')[1];
                }
                // The connection is closed after each answer, so the next try opens a new one and
                // meets the next text. Where no length is given, the closing also ends the body.
                await connection.GetStream().WriteAsync(Encoding.ASCII.GetBytes(answer.Replace("ID", id).Replace("\r\n\r\n", "\r\nConnection: close\r\n\r\n")));
            }
        });
        GameLoop.Reset();
        HttpClient.Hostname = $"http://{listener.LocalEndpoint}/";

        var call = HttpClient.GetUser();

        Assert.Equal("{\"id\":7}", ResultOf(call));
        // The 9.9.99 came in an answer without a mark, so its version must not count either.
        Assert.Equal("velmor:1.2.65;x", Vars.ResponseVersionString);
        Assert.False(WebExceptionReseter.ReturnToLogin);
        // The serving ends without a failure only when all ten answers have been fetched.
        Assert.Null(Run(() => serving));
    }

    [Fact]
    public void A_blocking_call_reports_a_refusal_and_a_lost_server()
    {
        var request = new ShipUnitSlotAddItem.Request();
        var answer = "before";

        // A refusal by the server itself is just reported as false. The page of somebody else
        // under status 200 counts as a lost server and leads to sign-in; in neither case is the
        // caller's answer overwritten.
        Server.Answer = _ => RecordingServer.Text("error", HttpStatusCode.NotFound);
        Assert.False(new ShipUnitSlotAddItem().Send(request, ref answer));
        Assert.False(WebExceptionReseter.ReturnToLogin);

        (Server.IsAway, Server.Answer) = (true, _ => RecordingServer.Text("<html>"));
        Assert.False(new ShipUnitSlotAddItem().Send(request, ref answer));
        Assert.True(WebExceptionReseter.ReturnToLogin);
        Assert.Equal("before", answer);
    }

    /// <summary>
    /// Run comes first, since the call needs the game loop's frames to end; reading Result before
    /// would block the thread that has to step them.
    /// </summary>
    private static string? ResultOf(Task<string?> call)
    {
        Assert.Null(Run(() => call));
        return call.Result;
    }
}
