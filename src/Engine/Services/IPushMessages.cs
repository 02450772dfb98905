namespace Velmor.Engine.Services;

/// <summary>Messages that reach this installation from outside, each a set of named texts. Events come on the main thread.</summary>
public interface IPushMessages
{
    /// <summary>By which senders find this installation. A secret: not for the log.</summary>
    string Token { get; }

    event Action<IReadOnlyDictionary<string, string>>? Received;
}
