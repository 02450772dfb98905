using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Social;

/// <summary>Keeps a panel that shows letters up to date while it is open, and asks for new ones when it opens.</summary>
internal sealed class MailListener(Action refresh) : Component
{
    /// <summary>What else the panel asks the server for when it opens.</summary>
    public Func<Task>? Asks { get; init; }

    protected override void OnShown()
    {
        MailStore.Changed += refresh;
        refresh();
        Asks?.Invoke().LogFailure();
        MailStore.Fetch().LogFailure();
    }

    protected override void OnHidden() => MailStore.Changed -= refresh;
}
