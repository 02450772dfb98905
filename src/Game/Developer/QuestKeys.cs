using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

namespace Velmor.Developer;

/// <summary>For whoever goes through exports one after the other: J lists the quests that a file defines, L tells how players fared with them.</summary>
internal sealed class QuestKeys : Component
{
    protected override void OnShown() => WorldInput.Received += Take;

    protected override void OnHidden() => WorldInput.Received -= Take;

    private static void Take(InputEvent input)
    {
        if (input is not { Kind: InputKind.KeyDown, Repeat: false })
            return;
        if (input.Key == Key.J)
            QuestTools.ShowDefined();
        else if (input.Key == Key.L)
            QuestTools.ShowSuccess();
    }
}
