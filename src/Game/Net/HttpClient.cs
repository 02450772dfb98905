using System.Globalization;
using System.Net;
using System.Net.Http;
using System.Net.Http.Headers;
using System.Runtime.CompilerServices;
using System.Security.Authentication;
using System.Text;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Reports;
using Velmor.Rules.Records;
using Velmor.Server;
using Web = System.Net.Http;

namespace Zurazar;

/// <summary>
/// The one road to the game server. A call returns the server's text, also that of a refusal, or null once the server
/// could not be reached for good; then the player is sent back to sign-in. What something else answers in the server's
/// place is no answer. Nobody hears what somebody else has asked for who played here before.
/// </summary>
public static partial class HttpClient
{
    private const int Retries = 20;
    private const double RetryPause = 2;

    /// <summary>
    /// Whatever answers in the server's place mostly does so while that starts anew, which may take a minute. After some quick
    /// tries the others come slowly enough to outlast it.
    /// </summary>
    private const int QuickRetries = 5;
    private const double LongPause = 5;

    /// <summary>A server that has been silent is back when nobody has missed it for so long.</summary>
    private const double Calm = 30;

    private const int LongestLogged = 1000;
    private const string SessionKey = "loginMainJwt";
    private const int CallsLimit = 2;
    private const int CallsLimitMax = 5;
    private const double CalmInterval = 0.02;

    private static HttpMessageHandler? s_handler;
    private static Web.HttpClient s_web = Connect();
    private static string? s_hostname;
    private static int s_callsCounter;
    private static bool s_isLossTold;
    private static double s_missed;
    private static StrongBox<int> s_unanswered = new();
    private static SeenRecord s_seen = new(Guid.NewGuid(), 0);
    private static Asker? s_lostPress;

    static HttpClient() => GameLoop.OnReset(Reset);

    /// <summary>The server's base address, with a slash at its end. Follows the server choice until it is set.</summary>
    public static string Hostname
    {
        get
        {
            var address = s_hostname is { Length: > 0 } ? s_hostname
                : ServerChoice.HOST is { Length: > 0 } chosen ? chosen
                : ServerChoice.EU_DEV_BACKUP;
            return address.EndsWith('/') ? address : address + "/";
        }
        set => s_hostname = value;
    }

    /// <summary>The session token as last taken from sign-in. Never written to a log.</summary>
    public static string Token { get; set; } = "";

    /// <summary>This device's address for push messages. Never written to a log.</summary>
    public static string FirebaseTokenString { get; set; } = "";

    public static string UserAgent => "Velmor Rest Client";

    /// <summary>The last blocking requests, for a developer to copy.</summary>
    public static string PostStringBuilder => BlockingRecord.Text;

    /// <summary>Seconds until one attempt counts as failed.</summary>
    public static float thresholdTime { get; set; } = 10;

    /// <summary>Attempts in flight; one that waits for its retry still counts. Whoever listens for others keeps nobody waiting.</summary>
    public static int CallsCounter
    {
        get => s_callsCounter;
        set
        {
            s_callsCounter = value;
            messageQueueOverloaded = value > CallsLimit;
            messageQueueOverloadedMax = value > CallsLimitMax;
        }
    }

    /// <summary>Attempts that will end by themselves; one that waits for its retry needs frames instead.</summary>
    internal static int Unanswered => Volatile.Read(ref s_unanswered.Value);

    /// <summary>The server has not answered the last request that came to an end.</summary>
    public static bool IsAway { get; private set; }

    /// <summary>It is away, and something between here and there says so: this computer's line is not to blame.</summary>
    public static bool IsReportedAway { get; private set; }

    /// <summary>There is a game server, but of a version that this game does not understand yet.</summary>
    public static bool IsOutdated { get; private set; }

    /// <summary>Something answers that cannot prove to be the server: its certificate is not valid here, and waiting does not help.</summary>
    public static bool IsDistrusted { get; private set; }

    /// <summary>What the server speaks, http or https, where its address says the other one; else null.</summary>
    public static string? SpokenInstead { get; private set; }

    /// <summary>The player has changed something with another program, say on his laptop, that this one does not show yet.</summary>
    public static bool IsBehind { get; private set; }

    /// <summary>What the island shows now: the server takes no press that was meant for something else.</summary>
    internal static void HaveShown(Bulk record) => (s_seen, IsBehind) = (s_seen with { Read = record.read }, false);

    public static bool messageQueueOverloaded { get; private set; }

    public static bool messageQueueOverloadedMax { get; private set; }

    /// <summary>Has requests answered by something else than the network, until the game is reset.</summary>
    public static void AnswerWith(HttpMessageHandler handler)
    {
        s_handler = handler;
        DropConnections();
    }

    /// <summary>The next request connects anew; those on their way go on.</summary>
    public static void DropConnections() => s_web = Connect();

    /// <summary>The session of this device; kept for the next run in protected storage only.</summary>
    public static string Session
    {
        get => ProtectedStorage.Get(SessionKey) ?? "";
        set
        {
            ProtectedStorage.Set(SessionKey, value);
            Token = value;
        }
    }

    public static void SetUserToken() => Token = Session;

    /// <param name="pLastingId">
    /// Names what happens once, however often it is asked for, also after the program was closed in between.
    /// </param>
    public static async Task<string?> CallMethod(
        string pUrl, string pRequest, MethotType pType, IReadOnlyDictionary<string, string>? pParams = null, bool pUsesJwt = true,
        string? pLastingId = null)
    {
        SetUserToken();
        var call = new Call(pType, pUrl, Hostname + pUrl + Query(pType, pParams), pRequest, pUsesJwt ? Token : null)
        {
            Id = pLastingId is null ? Guid.NewGuid().ToString("N") : RequestIds.Lasting + pLastingId,
            Asked = GameTime.GetEpochSeconds(),
            Seen = s_seen,
            Asker = Asker.Present,
        };
        if (!call.IsQuiet)
            Log.Info($"<color=yellow>type: {pType} | url: {Hostname}{pUrl} | request: {call.LoggedBody}</color>");
        if (pParams is not null)
            Log.Info($"url modified {call.Address[Hostname.Length..]}");
        return pType == MethotType.PUT ? null : await call.Asker.Hear(Send(call));
    }

    /// <summary>A press of the player was left without an answer, or met a server that failed: nobody here knows whether it counted.</summary>
    public static bool IsPressLost => s_lostPress is { HasLeft: false };

    /// <summary>For presses that await no answer where they were made.</summary>
    internal static void LosePress() => s_lostPress = Asker.Present;

    /// <summary>Asked once, by whoever tells the player.</summary>
    public static bool TakeLostPress()
    {
        bool isLost = IsPressLost;
        s_lostPress = null;
        return isLost;
    }

    /// <summary>
    /// Ends once hardly anything else is asked of the server: for questions that may wait, so that a scene that begins
    /// with many of them doesn't block the player.
    /// </summary>
    public static async Task UntilCalm()
    {
        while (CallsCounter >= CallsLimit)
            await Time.RealDelay(CalmInterval);
    }

    /// <summary>What another service than the game server answers, without telling it who asks; null when it gives no good answer.</summary>
    internal static async Task<string?> Fetch(string address)
    {
        using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(5), Time.Clock);
        try
        {
            return await s_web.GetStringAsync(address, timeout.Token);
        }
        catch (Exception)
        {
            return null;
        }
    }

    internal static HttpResponseMessage SendBlocking(HttpRequestMessage message, CancellationToken stop) => s_web.Send(message, stop);

    private static Web.HttpClient Connect()
        => new(s_handler ?? new SocketsHttpHandler { UseProxy = false, AutomaticDecompression = DecompressionMethods.GZip }, disposeHandler: false)
        {
            Timeout = Timeout.InfiniteTimeSpan,
            MaxResponseContentBufferSize = 64 << 20,
        };

    private static string Query(MethotType type, IReadOnlyDictionary<string, string>? parameters)
        => type == MethotType.GET && parameters is { Count: > 0 }
            ? "?" + string.Join('&', parameters.Select(p => $"{p.Key}={p.Value}"))
            : "";

    private static async Task<string?> Send(Call call)
    {
        var attempts = 0;
        using var pending = call.IsQuiet ? null : PendingPress.Ask();
        try
        {
            while (true)
            {
                CallsCounter += call.Weight;
                attempts++;
                var outcome = await Attempt(call, isFirst: attempts == 1);
                HandleResult(call, outcome);
                bool hasGivenUp = !outcome.Reached && attempts > Retries;
                if ((hasGivenUp || (int)outcome.Status >= 500) && pending is not null && call.Type != MethotType.GET && !call.Asker.HasLeft)
                    s_lostPress = call.Asker;
                if (outcome.Reached)
                    return outcome.Text;
                if (hasGivenUp)
                {
                    Log.Error("NETWORK ERROR, din't send request after 20 retryes");
                    if (!call.Asker.HasLeft)
                        WebExceptionReseter.Raise(outcome.Error);
                    return null;
                }
                await Time.RealDelay(outcome.IsByOthers && attempts > QuickRetries ? LongPause : RetryPause);
            }
        }
        finally
        {
            CallsCounter -= attempts * call.Weight;
        }
    }

    private static async Task<Outcome> Attempt(Call call, bool isFirst)
    {
        using var timeout = new CancellationTokenSource(TimeSpan.FromSeconds(thresholdTime), Time.Clock);
        var unanswered = s_unanswered;
        Interlocked.Increment(ref unanswered.Value);
        try
        {
            using var request = call.ToMessage(isFirst);
            long asked = GameTime.Now;
            using var response = await s_web.SendAsync(request, timeout.Token).ConfigureAwait(false);
            long answered = GameTime.Now;
            byte[] body = await response.Content.ReadAsByteArrayAsync(timeout.Token).ConfigureAwait(false);
            string status = $"{(int)response.StatusCode} {response.ReasonPhrase}";
            if (!IsOwn(response, call.Id, body.Length) || request.Method != call.Method)
            {
                bool isOutdated = VersionOf(response)?.StartsWith(GameServer.Name, StringComparison.Ordinal) == true
                    && !response.Headers.Contains(AnswerMark.Header);
                return new Outcome(0, "", $"{status}, and not from {(isOutdated ? "a server as new as this game" : "the game server")}", null)
                {
                    SpokenInstead = OtherScheme.In(response, call.Address, body),
                    IsByOthers = true,
                    IsReportedAway = (int)response.StatusCode >= 400,
                    IsOutdated = isOutdated,
                };
            }
            if (NumberIn(response, GameServer.TimeHeader) is { } time)
                GameTime.Follow(time, asked, answered);
            if (NumberIn(response, GameServer.MessagePortHeader) is { } port)
                ServiceAddresses.MessagePort = (int)port;
            // It proves who asks: an older session's is of no use, and may be somebody else's.
            if (call.Token == Token && response.Headers.TryGetValues(GameServer.TicketHeader, out var tickets))
                ServiceAddresses.MessageTicket = tickets.First();
            return new Outcome(response.StatusCode, Encoding.UTF8.GetString(body), status, VersionOf(response))
            {
                HasNews = response.Headers.Contains(GameServer.NewsHeader),
            };
        }
        catch (OperationCanceledException)
        {
            return new Outcome(0, "", "Request timeout", null);
        }
        catch (Exception error)
        {
            string? spoken = OtherScheme.In(error);
            // Whatever kept the answer away, a wrong address included, is a connection that failed.
            return new Outcome(0, "", error.GetBaseException().Message, null)
            {
                // A line that breaks while the two greet each other proves nothing.
                IsDistrusted = spoken is null && error is HttpRequestException { InnerException: AuthenticationException },
                SpokenInstead = spoken,
            };
        }
        finally
        {
            Interlocked.Decrement(ref unanswered.Value);
        }
    }

    /// <summary>Only the game server's own answer to this very request is one, and only all of it.</summary>
    internal static bool IsOwn(HttpResponseMessage response, string request, int length) =>
        response.Headers.TryGetValues(AnswerMark.Header, out var marks) && marks.Contains(AnswerMark.Of(request, length));

    private static long? NumberIn(HttpResponseMessage response, string header)
        => response.Headers.TryGetValues(header, out var values) && long.TryParse(values.First(), out long number) ? number : null;

    /// <summary>The server names the lowest client version that it accepts in an unusual form, which typed access rejects.</summary>
    internal static string? VersionOf(HttpResponseMessage response)
        => response.Headers.NonValidated.TryGetValues("Server", out var values) ? values.ToString() : null;

    private static void HandleResult(Call call, Outcome outcome)
    {
        var status = (int)outcome.Status;
        var answer = call.IsSecret ? "" : outcome.Text;
        if (status >= 400)
        {
            string failure = $"HANDLER HttpError {outcome.Error} {answer} | Call: {call.Address} | {call.SentBody}";
            // Nothing is wrong with somebody who has just arrived.
            if (outcome.Text.Contains("No villages found"))
            {
                Log.Info(failure);
                Log.Info("VILLAGES");
                return;
            }
            Log.Error(failure);
            if (outcome.Text.Contains("storage_village_id_slot_id_type_id_sslot_id_key"))
            {
                Log.Info("SLOT");
                return;
            }
            LogToFile.LogToServerShort(20000);
        }
        TellWhetherThere(outcome);
        // The answer to an older question may speak of what has been read since.
        IsBehind |= outcome.HasNews && call.Seen == s_seen;
        if (!call.IsQuiet)
            Log.Info($"<color=yellow>RESPONSE {status}_{call.Address}</color>_{Begin(answer)}");

        switch (status)
        {
            case 0:
                Log.Info("NetworkError");
                break;
            case >= 200 and < 300:
                break;
            case >= 400 and < 500:
                Log.Error($"response code: {status} bad call");
                break;
            case >= 500 and < 600:
                Log.Error($"response code: {status} server error");
                if (!call.Asker.HasLeft)
                    WebExceptionReseter.Raise(outcome.Error);
                break;
            default:
                Log.Error($"response code: {status} unhandled code");
                break;
        }

        if (outcome.Version is not null)
            TakeVersion(outcome.Version);
    }

    /// <summary>A terminal shows when the server goes and when it is back, not what comes through or is lost in between.</summary>
    private static void TellWhetherThere(Outcome outcome)
    {
        (IsAway, IsReportedAway, IsOutdated, IsDistrusted) = (!outcome.Reached, outcome.IsReportedAway, outcome.IsOutdated, outcome.IsDistrusted);
        SpokenInstead = outcome.SpokenInstead;
        if (IsAway)
        {
            Log.Write(s_isLossTold ? LogLevel.Info : LogLevel.Error, $"HANDLER NetworkError {outcome.Reason}");
            (s_isLossTold, s_missed) = (true, Time.RealNow);
        }
        else if (s_isLossTold && Time.RealNow - s_missed > Calm)
        {
            Log.Warning("The server answers again");
            s_isLossTold = false;
        }
    }

    /// <summary>Checks this client against the version that the server asks for.</summary>
    internal static void TakeVersion(string required)
    {
        bool wasWrong = Vars.wrongVersion;
        Vars.ResponseVersionString = required;
        if (Vars.wrongVersion && !wasWrong)
            ReportBug.SendLogManual("VERSION", "");
    }

    /// <summary>The definitions alone would fill the log with half a million letters at every start.</summary>
    private static string Begin(string answer) => answer.Length <= LongestLogged ? answer : answer[..LongestLogged] + "...";

    private static void Reset()
    {
        s_handler = null;
        DropConnections();
        s_hostname = null;
        Token = FirebaseTokenString = "";
        thresholdTime = 10;
        CallsCounter = 0;
        s_unanswered = new();
        s_seen = new(Guid.NewGuid(), 0);
        IsAway = IsReportedAway = IsOutdated = IsDistrusted = IsBehind = s_isLossTold = false;
        s_lostPress = null;
        SpokenInstead = null;
    }

    /// <summary>What every attempt of one call sends. The id lets the server act once and repeat its answer.</summary>
    private sealed record Call(MethotType Type, string Route, string Address, string Body, string? Token)
    {
        public required string Id { get; init; }

        public required int Asked { get; init; }

        public required SeenRecord Seen { get; init; }

        public required Asker Asker { get; init; }

        public HttpMethod Method => HttpMethod.Parse(Type.ToString());

        public bool IsQuiet => Route.Contains("api/public/status") || Route == UserCallsRoute;

        public int Weight => Route == UserCallsRoute ? 0 : 1;

        public bool IsSecret => Route.StartsWith("login/") || Route == AddNotificationTokenRoute;

        public string LoggedBody => IsSecret ? "" : Body;

        public string SentBody => Type == MethotType.GET ? "" : LoggedBody;

        public HttpRequestMessage ToMessage(bool isFirst)
        {
            var message = new HttpRequestMessage(Method, Address)
            {
                Content = new ByteArrayContent(Type == MethotType.GET ? [] : Encoding.UTF8.GetBytes(Body)),
            };
            message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/json");
            if (Type != MethotType.GET)
                message.Headers.TryAddWithoutValidation("accept", "application/json");
            if (Token is not null)
                message.Headers.TryAddWithoutValidation("Authorization", "Bearer " + Token);
            message.Headers.TryAddWithoutValidation(RequestIds.Header, Id);
            message.Headers.TryAddWithoutValidation(SeenRecord.Header, Seen.ToString());
            if (Type == MethotType.GET)
                return message;
            string asked = Asked.ToString(CultureInfo.InvariantCulture);
            message.Headers.TryAddWithoutValidation(RequestIds.PressedHeader, asked);
            if (!isFirst)
                message.Headers.TryAddWithoutValidation(RequestIds.FirstAskedHeader, asked);
            return message;
        }
    }

    private sealed record Outcome(HttpStatusCode Status, string Text, string Error, string? Version)
    {
        public bool Reached => Status != 0;

        public bool IsByOthers { get; init; }

        public bool HasNews { get; init; }

        public bool IsReportedAway { get; init; }

        public bool IsOutdated { get; init; }

        public bool IsDistrusted { get; init; }

        public string? SpokenInstead { get; init; }

        public string Reason => SpokenInstead is null ? Error : $"The server speaks {SpokenInstead}, and its address should say so: {Error}";
    }
}
