using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>Tells about the coming fight while its scene loads.</summary>
public sealed partial class PreFightLoadingPanel
{
    static PreFightLoadingPanel() => GameLoop.OnReset(() => TappedToContinue = true);

    /// <summary>False from the moment at which a loading panel opens until the player closes it.</summary>
    public static bool TappedToContinue { get; private set; } = true;
}
