using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Fight;

/// <summary>The general keeps to the dark until he has been beaten for the first time.</summary>
/// <param name="panel">The dark.</param>
public sealed class EnableBlackBgForGeneral(Node panel) : Component
{
    private const int GeneralQuest = 10156;

    protected override void OnShown() => panel.Active = PlayerQuests.StatusOf(GeneralQuest) != QuestStatusE.collected;
}
