namespace Velmor.Rules.LaneFight;

/// <summary>How the host's match reaches the two who play it.</summary>
public interface ILaneLine
{
    void Send(int side, byte[] action);
}
