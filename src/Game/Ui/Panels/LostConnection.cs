using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Startup;

namespace Velmor.Ui;

/// <summary>The server does not answer any more. As soon as it does, the game goes back to the island by itself.</summary>
public sealed class LostConnection : Curtain
{
    private readonly RichLabel _text = Text();
    private readonly Row _calling = new()
    {
        Pack = Align.Center,
        Gap = 8,
        Children = { TurningIcon.Create(26), new Label(Vars.read_lok("txtCalling"), Theme.Heading with { Size = 15 }) },
        Components = { new TryReconnect() },
    };

    public LostConnection(Action retry) : base("txtLostConnection")
    {
        Panel.Add(_text);
        Panel.Add(_calling);
        Panel.Add(Answer("btnTryAgain", retry));
        Add(new Teller());
    }

    /// <summary>A full disk or the like is no matter of waiting: then the player is told and decides.</summary>
    private sealed class Teller : Component
    {
        protected override void OnShown()
        {
            var panel = (LostConnection)Node;
            panel._text.Text = EmbeddedServer.FaultText ?? Vars.read_lok(TryReconnect.IsInVain ? "txtServerStumbles" : "txtLostConnectionText");
            bool isCalling = panel._calling.Active = EmbeddedServer.Fault is null;
            panel.Panel.Title = Vars.read_lok(isCalling ? "txtLostConnection" : "start_blocked");
        }
    }
}
