using Velmor.Engine.Scenes;
using Velmor.Quests;

namespace Velmor.Ui;

/// <summary>Holds a notice back until nothing covers the island. What quests and orders bring shows over their own panels.</summary>
public sealed class WaitForUIPanelDisappear : Wait
{
    public override bool IsOver() =>
        !UIController.uic.Exists()
        || !UIController.uic.panelIsOnScreen
        || (QuestControllerNew.controller.Exists()
            && (IsOpen(QuestControllerNew.controller.objQuestPanel) || IsOpen(QuestControllerNew.controller.objOrderPanel)));

    private static bool IsOpen(Node? panel) => panel.Exists() && panel.ActiveInTree;
}
