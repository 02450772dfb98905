/*
 * Stands a model of one troop on deck and drives its motion from a clock of its own.
 */
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Startup;

/// <summary>One of the troops on deck: breathes, and waves at the island now and then.</summary>
internal sealed class Sailor : Component
{
    private const float BetweenWaves = 7, Wave = 0.9f;

    private float _time;

    public static Node Create(int troop, float x, float y, float z, float heading)
    {
        var sailor = ModelCatalogue.Get(troop).CreateNode("Sailor");
        (sailor.Position, sailor.Scale, sailor.Heading) = (new(x, y, z), new(0.8f), heading);
        // Shifts the phase so that the sailors don't wave in unison: 6104 begins at about 2.8 s,
        // 6101 at 4.7.
        sailor.Add(new Sailor { _time = troop * 1.7f % BetweenWaves });
        return sailor;
    }

    protected override void OnFrame()
    {
        _time += Time.UnscaledDelta;
        // Below 1 only during the first 0.9 s of each 7.
        float wave = _time % BetweenWaves / Wave;
        Node.Get<ModelView>()!.Motion = new Motion(_time, Strike: wave < 1 ? wave : 0);
    }
}
