using Velmor.Engine.Scenes;

namespace Velmor.Ui;

/// <summary>Holds something back until nothing covers the island.</summary>
/// <param name="showsOverQuests">It has a window of its own: what quests and orders bring shows over their own panels.</param>
public sealed class WaitForUIPanelDisappear(bool showsOverQuests = false) : Wait
{
    public override bool IsOver() => !UIController.uic.Exists() || !UIController.uic.panelIsOnScreen || showsOverQuests && UIController.LetsRewardsThrough;
}
