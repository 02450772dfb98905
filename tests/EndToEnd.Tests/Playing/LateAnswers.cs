using System.Net.Http;
using Velmor.Engine.Scenes;

namespace Velmor.EndToEnd.Tests;

/// <summary>
/// A slow line: each request needs its time there, and each answer its time back, by the clock that the test turns. The
/// server gets one after the other, so that the same seed brings the same run.
/// </summary>
internal sealed class LateAnswers : DelegatingHandler
{
    private static readonly string[] s_regular = ["public/status", "user/calls", "user/messages"];

    private readonly Dictionary<string, int> _asked = [];
    private readonly int _seed;
    private readonly double _most;
    private readonly List<(double Due, TaskCompletionSource Source)> _onTheWay = [];

    /// <param name="most">Seconds that an answer takes at most.</param>
    public LateAnswers(int seed, double most) : base(new SocketsHttpHandler { UseProxy = false })
    {
        (_seed, _most) = (seed, most);
        PunctualServer.Line = this;
        GameLoop.FrameStarting += Arrive;
    }

    /// <summary>Surrounds what the server does with a request.</summary>
    public Func<HttpRequestMessage, Func<Task>, Task> Serve { get; init; } = static (_, work) => work();

    /// <summary>Requests and answers on their way: nobody needs to wait for them before the next frame.</summary>
    public int OnTheWay
    {
        get
        {
            lock (_onTheWay)
                return _onTheWay.Count;
        }
    }

    protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
    {
        // Whoever asks by himself, now and then, does so at another moment in each run.
        if (s_regular.Any(request.RequestUri!.AbsolutePath.EndsWith))
            return await base.SendAsync(request, stop).ConfigureAwait(false);
        // By its own count, so that one question more or less leaves all others as they were.
        string path = request.RequestUri.AbsolutePath;
        int count = _asked[path] = _asked.GetValueOrDefault(path) + 1;
        var random = new Random(path.Aggregate(_seed + count, static (sum, letter) => unchecked(sum * 31 + letter)));
        double there = random.NextDouble() * _most, back = there + random.NextDouble() * (_most - there), now = Time.RealNow;
        await Travel(now + there).ConfigureAwait(false);
        HttpResponseMessage answer = null!;
        await Serve(request, async () =>
        {
            answer = await base.SendAsync(request, stop).ConfigureAwait(false);
            await answer.Content.LoadIntoBufferAsync(CancellationToken.None).ConfigureAwait(false);
        }).ConfigureAwait(false);
        await Travel(now + back).ConfigureAwait(false);
        return answer;
    }

    private Task Travel(double due)
    {
        var source = new TaskCompletionSource();
        lock (_onTheWay)
            _onTheWay.Add((due, source));
        return source.Task;
    }

    private void Arrive()
    {
        PunctualServer.Await();
        while (TakeNext() is { } next)
        {
            next.SetResult();
            PunctualServer.Await();
        }
    }

    private TaskCompletionSource? TakeNext()
    {
        lock (_onTheWay)
        {
            if (_onTheWay.Count == 0 || _onTheWay.MinBy(static each => each.Due) is var next && next.Due > Time.RealNow)
                return null;
            _onTheWay.Remove(next);
            return next.Source;
        }
    }
}
