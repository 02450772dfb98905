/*
 * Derives six bone matrices from one Motion and keeps no state, so a shared Instance is enough.
 * Pose builds the body's matrix first and hangs head and arms on it; the legs follow a matrix of
 * their own. Walking swing grows with pace while breathing fades.
 */
using System.Numerics;

namespace Velmor.Engine.Models;

/// <summary>Two legs, two arms and a head; faces +z and holds its weapon on the right, at +x.</summary>
public sealed class Biped() : Skeleton(
    new(0, 0.4f, 0), new(0, 0.84f, 0), new(-0.27f, 0.76f, 0), new(0.27f, 0.76f, 0), new(-0.12f, 0.38f, 0), new(0.12f, 0.38f, 0))
{
    /// <summary>
    /// In the order of the points given to Skeleton; bones needs room for all six.
    /// </summary>
    public const int Body = 0, Head = 1, LeftArm = 2, RightArm = 3, LeftLeg = 4, RightLeg = 5;

    public static readonly Biped Instance = new();

    public override void Pose(in Motion motion, Span<Matrix4x4> bones)
    {
        float stride = MathF.Sin(motion.Steps), pace = motion.Pace, still = 1 - pace;
        float breath = MathF.Sin(motion.Time * 2.2f) * still;
        float bounce = MathF.Abs(MathF.Cos(motion.Steps)) * 0.07f * pace + breath * 0.008f;
        // Peaks at a strike of 0.3125, where the sine gets half of pi, and is 0 again from 0.625.
        float lunge = motion.Strike > 0 ? MathF.Sin(MathF.Min(1, motion.Strike * 1.6f) * MathF.PI) : 0;

        var body = Matrix4x4.CreateRotationX(0.10f * pace + lunge * 0.18f) * Matrix4x4.CreateRotationZ(stride * 0.05f * pace)
            * Matrix4x4.CreateTranslation(0, bounce, lunge * 0.12f) * Falling(motion.Fall);
        // No lean and half the bounce, but the same fall, so that the figure topples as one.
        var legs = Matrix4x4.CreateTranslation(0, bounce * 0.5f, 0) * Falling(motion.Fall);
        bones[Body] = body;
        bones[Head] = Turn(Head, -0.06f * pace + breath * 0.02f,
            -stride * 0.06f * pace + MathF.Sin(motion.Time * 0.7f) * 0.12f * still, stride * 0.03f * pace) * body;
        bones[LeftArm] = Turn(LeftArm, stride * pace * 0.6f - 0.15f + breath * 0.04f) * body;
        // A blow replaces the swing: towards -2.4 before 0.35, then from -1.5 up to -0.1 at 1.
        bones[RightArm] = Turn(RightArm, motion.Strike > 0 ? Blow(motion.Strike) : -stride * pace * 0.6f - 0.25f - breath * 0.04f) * body;
        bones[LeftLeg] = Turn(LeftLeg, -stride * pace * 0.8f) * legs;
        bones[RightLeg] = Turn(RightLeg, stride * pace * 0.8f) * legs;
    }

    /// <summary>Raises the arm for a third of the time, then brings it down and back.</summary>
    private static float Blow(float strike) =>
        strike < 0.35f ? -2.4f * strike / 0.35f : -1.0f + 0.9f * (strike - 0.35f) / 0.65f - 0.5f * (1 - (strike - 0.35f) / 0.65f);
}
