using Velmor.Engine.Scenes;

namespace Velmor.Engine.Services;

/// <summary>Stands in for a push service: whoever gets a message for this installation hands it in here.</summary>
public sealed class LocalPushMessages : IPushMessages
{
    private const string TokenName = "push_token";

    public event Action<IReadOnlyDictionary<string, string>>? Received;

    public string Token
    {
        get
        {
            if (ProtectedStorage.Get(TokenName) is { } known)
                return known;
            var token = Guid.NewGuid().ToString("N");
            ProtectedStorage.Set(TokenName, token);
            return token;
        }
    }

    /// <summary>From any thread.</summary>
    public void Deliver(IReadOnlyDictionary<string, string> message)
    {
        var copy = new Dictionary<string, string>(message);
        MainThread.Post(() => Received?.Invoke(copy));
    }
}
