/*
 * Poses a one-bone ball, fading from a wobble and hop at rest into rolling as Pace rises.
 */
using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>A ball that rolls where it goes and giggles where it stands.</summary>
public sealed class Rolling() : Skeleton(new Vector3(0, 0.42f, 0))
{
    public static readonly Rolling Instance = new();

    public override void Pose(in Motion motion, Span<Matrix4x4> bones)
    {
        float still = 1 - motion.Pace, swelling = motion.Strike * 0.35f;
        // The factors apply left to right, so the hop comes last and isn't scaled. The floor of
        // 0.05 keeps a fallen ball from collapsing to a point.
        bones[0] = Turn(0, motion.Steps * 1.2f * motion.Pace, 0, MathF.Sin(motion.Time * 14) * 0.12f * still)
            * Matrix4x4.CreateScale(1 + swelling) * Matrix4x4.CreateScale(MathF.Max(0.05f, 1 - motion.Fall))
            * Matrix4x4.CreateTranslation(0, MathF.Abs(MathF.Sin(motion.Time * 7)) * 0.08f * still, 0);
    }
}
