using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Developer;

/// <summary>On the island: Y shows three presents that wait for each other. Nothing is granted.</summary>
internal sealed class PresentKey(UIController hub) : Component
{
    private const int Presents = 3;

    private bool _isHeld;

    protected override void OnShown() => WorldInput.Received += Take;

    protected override void OnHidden() => WorldInput.Received -= Take;

    private void Take(InputEvent input)
    {
        if (input.Key != Key.Y)
            return;
        // Whoever types lets the key go here as well, but has pressed it elsewhere.
        bool wasHeld = _isHeld;
        _isHeld = input.Kind == InputKind.KeyDown;
        if (_isHeld || !wasHeld)
            return;
        for (int i = 0; i < Presents; i++)
            hub.SetNewCards("",
                [new(EntityIds.Gold, 500), new(6119, 2), new(3101, 1), new(3105, 10), new(7002, 50), new(EntityIds.Experience, 5)],
                order: Random.Shared.Next(2) == 0);
    }
}
