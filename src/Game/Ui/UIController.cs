using Velmor.Engine.Scenes;

namespace Velmor.Ui;

/// <summary>The home screen's hub of panels.</summary>
public partial class UIController : Component
{
    public static UIController? uic { get; private set; }

    /// <summary>Requests take long.</summary>
    public Node? BadNetworkPanel { get; set; }

    /// <summary>So many requests wait that the island takes no taps.</summary>
    public Node? BadNetworkPanelMax { get; set; }

    public Node? LostConnectionPanel { get; set; }

    protected override void OnCreated() => uic = this;
}
