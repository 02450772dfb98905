using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>Hangs in the air below a rotor, leans into its flight and crashes at the end.</summary>
public sealed class Hovering() : Skeleton(new(0, 1, 0), new(0, 1, 0), new(0, 0.8f, 0.2f), new(0, 1, 0))
{
    /// <summary>The spinner turns about the upright axis through the figure's middle.</summary>
    public const int Body = 0, Spinner = 1, Weapon = 2, SlowSpinner = 3;

    public static readonly Hovering Instance = new();

    public override void Pose(in Motion motion, Span<Matrix4x4> bones)
    {
        float effort = motion.Strike > 0 ? MathF.Sin(MathF.Min(1, motion.Strike * 1.8f) * MathF.PI) : 0, fall = motion.Fall;
        var body = Turn(Body, 0.22f * motion.Pace - 0.12f * effort + fall * 1.1f, fall * 5, MathF.Sin(motion.Time * 1.3f) * 0.07f + fall * 0.8f)
            * Matrix4x4.CreateTranslation(0, MathF.Sin(motion.Time * 2.1f) * 0.08f - fall * fall * 0.8f, 0);
        bones[Body] = body;
        bones[Spinner] = Turn(Spinner, 0, motion.Time * 22 * (1 - fall)) * body;
        bones[Weapon] = Matrix4x4.CreateTranslation(0, 0, -0.14f * effort) * body;
        bones[SlowSpinner] = Turn(SlowSpinner, 0, motion.Time * 1.5f) * body;
    }
}
