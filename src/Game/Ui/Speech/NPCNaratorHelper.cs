using Velmor.Engine.Scenes;

namespace Velmor.Ui;

/// <summary>Has a character speak on the home screen, for those who don't know it; where there is none, nobody speaks.</summary>
public sealed class NPCNaratorHelper
{
    static NPCNaratorHelper() => GameLoop.OnReset(() => help = null);

    private NPCNaratorHelper()
    {
    }

    /// <param name="characterId">Who speaks.</param>
    /// <param name="text">Key of the text.</param>
    /// <param name="orderId">The quest that it is about, or 0.</param>
    public delegate void MessageNarratorC(int characterId, string text, int orderId);

    public event MessageNarratorC? ShowNarratorTalkPanelEvent;

    public static NPCNaratorHelper helper => help ??= new();

    private static NPCNaratorHelper? help { get; set; }

    public void ShowNarratorTalkPanel(int pNpcID, string pText, int pOrderId) => ShowNarratorTalkPanelEvent?.Invoke(pNpcID, pText, pOrderId);
}
