using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.World;

namespace Velmor.World;

/// <summary>Keeps a counter of king soup up to date.</summary>
public sealed class KingSoupSetter(CounterPill pill) : Component
{
    protected override void OnStarted() => InvokeLater("Refresh", SetAmount, 0, repeatEvery: 0.25);

    private void SetAmount() => pill.Amount = PlayerData.GetValueForID(KingSoup.Id);
}
