using Velmor.Engine;
using Velmor.Ui;

namespace Velmor.Social;

/// <summary>Follows a link of the game's own kind to the place that it names.</summary>
public sealed class DeeplinkProcessor(UIController hub)
{
    public List<DeeplinkHandler> Handlers { get; } = [new FriendlyFightHandler(hub)];

    /// <returns>Whether the link leads anywhere.</returns>
    public bool OnDeepLinkActivated(string link)
    {
        if (link.Length == 0)
            return false;
        string[] parts = link.Split('?');
        var handlers = Handlers.FindAll(handler => handler.Route == parts[0]);
        foreach (var handler in handlers)
            handler.Handle(parts.ElementAtOrDefault(1) ?? "");
        return handlers.Count > 0 || DeepLinking.OnDynamicLink(link);
    }
}

public abstract class DeeplinkHandler(string route)
{
    /// <summary>The link up to its question mark.</summary>
    public string Route { get; } = route;

    /// <param name="text">What stands behind the question mark.</param>
    public abstract void Handle(string text);
}

/// <summary>Opens the arena.</summary>
public sealed class FriendlyFightHandler(UIController hub) : DeeplinkHandler("velmor://friendlyfight")
{
    public override void Handle(string text)
    {
        Log.Info(text);
        hub.OpenArena?.Invoke();
    }
}
