/*
 * Poses a four-legged figure from its motion, with one matrix for each bone. The body comes first:
 * it bobs, rolls, lunges and falls. Head, legs and tail turn about their own pivots and are then
 * multiplied by it, so they follow it.
 */
using System.Numerics;

namespace Velmor.Engine.Models;

/// <summary>Four legs, a head that it strikes with and a tail; faces +z.</summary>
public sealed class Quadruped() : Skeleton(
    new(0, 0, 0), new(0, 0.6f, 0.4f), new(-0.2f, 0.42f, 0.28f), new(0.2f, 0.42f, 0.28f),
    new(-0.2f, 0.42f, -0.42f), new(0.2f, 0.42f, -0.42f), new(0, 0.72f, -0.62f))
{
    /// <summary>
    /// These are indices into the pivots handed to the base constructor, so both must keep the same
    /// order.
    /// </summary>
    public const int Body = 0, Head = 1, FrontLeft = 2, FrontRight = 3, BackLeft = 4, BackRight = 5, Tail = 6;

    public static readonly Quadruped Instance = new();

    public override void Pose(in Motion motion, Span<Matrix4x4> bones)
    {
        float stride = MathF.Sin(motion.Steps) * motion.Pace * 0.75f, breath = MathF.Sin(motion.Time * 1.8f) * (1 - motion.Pace);
        // Strike 0.3125 gives the full lunge of 1; from 0.625 on, the cap holds the sine at about
        // 0.
        float lunge = motion.Strike > 0 ? MathF.Sin(MathF.Min(1, motion.Strike * 1.6f) * MathF.PI) : 0;
        var body = Matrix4x4.CreateRotationX(lunge * 0.14f) * Matrix4x4.CreateRotationZ(stride * 0.06f)
            * Matrix4x4.CreateTranslation(0, MathF.Abs(MathF.Cos(motion.Steps)) * 0.07f * motion.Pace, lunge * 0.2f) * Falling(motion.Fall);
        bones[Body] = body;
        bones[Head] = Turn(Head, -0.12f * MathF.Sin(motion.Steps * 2) * motion.Pace - lunge * 0.45f + breath * 0.04f) * body;
        bones[FrontLeft] = Turn(FrontLeft, stride) * body;
        bones[FrontRight] = Turn(FrontRight, -stride) * body;
        bones[BackLeft] = Turn(BackLeft, -stride) * body;
        bones[BackRight] = Turn(BackRight, stride) * body;
        bones[Tail] = Turn(Tail, 0.2f, MathF.Sin(motion.Steps * 2 + motion.Time * 3) * 0.5f) * body;
    }
}
