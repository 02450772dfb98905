using Velmor.Engine.Scenes;

namespace Velmor.Net;

/// <summary>What a scene has to show the player of the connection.</summary>
public interface IConnectionSigns
{
    /// <summary>Requests take long.</summary>
    Node? BadNetworkPanel => null;

    /// <summary>So many requests wait that the player has to.</summary>
    Node? BadNetworkPanelMax => null;

    Node? LostConnectionPanel { get; }
}
