using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Engine.Rendering.Views;

/// <summary>How particles look and fly. Ranges are drawn from evenly for each one.</summary>
public sealed record ParticleStyle
{
    public SpriteShape Shape { get; init; } = SpriteShape.Glow;

    /// <summary>Adds its light to the picture instead of covering it.</summary>
    public bool Additive { get; init; }

    /// <summary>Lies on the ground instead of facing the camera.</summary>
    public bool Flat { get; init; }

    public (float Least, float Most) Life { get; init; } = (0.6f, 1);

    /// <summary>Starts within this distance of the emitter.</summary>
    public Vector3 Spread { get; init; }

    public (Vector3 Least, Vector3 Most) Velocity { get; init; }

    public float Gravity { get; init; }

    /// <summary>Share of the speed lost in a second.</summary>
    public float Drag { get; init; }

    public (float Least, float Most) Size { get; init; } = (0.3f, 0.5f);

    /// <summary>Size at the end of life, as a multiple of that at its start.</summary>
    public float Growth { get; init; } = 1;

    public float Spin { get; init; }

    public Rgb Colour { get; init; } = Rgb.White;

    public Rgb EndColour { get; init; } = Rgb.White;

    public float Opacity { get; init; } = 1;

    public float EndOpacity { get; init; }

    public static ParticleStyle ChimneySmoke(Rgb colour, float size) => new()
    {
        Shape = SpriteShape.Puff,
        Life = (2.2f, 3.2f),
        Velocity = (new(0.10f, 0.45f, -0.05f), new(0.30f, 0.65f, 0.05f)),
        Size = (0.12f * size, 0.18f * size),
        Growth = 3.2f,
        Spin = 0.5f,
        Colour = colour,
        EndColour = colour,
        Opacity = 0.75f,
    };
}
