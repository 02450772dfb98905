using Velmor.Engine.Scenes;

namespace Velmor.Ui;

/// <summary>Holds a notice back until nothing covers the island. What quests and orders bring shows over their own panels.</summary>
public sealed class WaitForUIPanelDisappear : Wait
{
    public override bool IsOver() => !UIController.uic.Exists() || !UIController.uic.panelIsOnScreen || UIController.LetsNoticesThrough;
}
