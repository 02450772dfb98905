/*
 * Poses a bird from its steps and pace alone, with a fixed tilt of the body that both wings take
 * on.
 */
using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>A bird: beats its wings at full pace and glides at none.</summary>
public sealed class Winged() : Skeleton(new(0, 0, 0), new(-0.06f, 0, 0), new(0.06f, 0, 0))
{
    public const int Body = 0, LeftWing = 1, RightWing = 2;

    public static readonly Winged Instance = new();

    public override void Pose(in Motion motion, Span<Matrix4x4> bones)
    {
        // At pace 0 this stays at -0.12; at pace 1 it swings between -0.82 and 0.58.
        float beat = MathF.Sin(motion.Steps) * 0.7f * motion.Pace - 0.12f;
        bones[Body] = Matrix4x4.CreateRotationZ(0.2f);
        bones[LeftWing] = Turn(LeftWing, 0, 0, beat) * bones[Body];
        bones[RightWing] = Turn(RightWing, 0, 0, -beat) * bones[Body];
    }
}
