using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Fight;

/// <summary>The general keeps to the dark until he has been beaten for the first time.</summary>
/// <param name="panel">The dark.</param>
public sealed class EnableBlackBgForGeneral(Node panel) : Component
{
    protected override void OnShown() => panel.Active = PlayerQuests.StatusOf(QuestIds.FirstGeneral) != QuestStatusE.collected;
}
