using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Social;

/// <summary>Keeps a panel that shows letters up to date while it is open.</summary>
internal sealed class MailListener(Action refresh) : Component
{
    /// <summary>Whoever looks there waits for somebody.</summary>
    private const double SecondsBetweenLooks = 5;

    private readonly OneAtATime _asking = new();

    /// <summary>What else the panel asks the server for.</summary>
    public Func<Task>? Asks { get; init; }

    protected override void OnShown()
    {
        MailStore.Changed += refresh;
        refresh();
        Look();
        InvokeLater(nameof(Look), Look, SecondsBetweenLooks, SecondsBetweenLooks);
    }

    protected override void OnHidden()
    {
        MailStore.Changed -= refresh;
        CancelInvoke();
    }

    private void Look()
    {
        // On a bad line a question outlasts several looks: together they would cover the screen.
        if (Asks is not null)
            _asking.Do(Asks).LogFailure();
        MailStore.Fetch().LogFailure();
    }
}
