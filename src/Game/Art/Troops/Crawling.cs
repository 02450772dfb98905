using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>A body on eight legs, which are bones 1 to 8: four on the left from front to back, then four on the right.</summary>
public sealed class Crawling() : Skeleton([new(0, 0.6f, 0), .. Hips()])
{
    public const int Body = 0, FirstLeg = 1;

    public static readonly Crawling Instance = new();

    /// <summary>Where a leg leaves the body.</summary>
    public static Vector3 Hip(int leg) => new(leg < 4 ? -0.3f : 0.3f, 0.5f, 0.3f - leg % 4 * 0.2f);

    public override void Pose(in Motion motion, Span<Matrix4x4> bones)
    {
        float effort = motion.Strike > 0 ? MathF.Sin(MathF.Min(1, motion.Strike * 1.6f) * MathF.PI) : 0;
        var falling = Falling(motion.Fall);
        float height = MathF.Sin(motion.Time * 3) * 0.02f + MathF.Abs(MathF.Sin(motion.Steps * 2)) * 0.04f * motion.Pace;
        bones[Body] = Matrix4x4.CreateRotationX(effort * 0.25f) * Matrix4x4.CreateTranslation(0, height, effort * 0.25f) * falling;
        for (int leg = 0; leg < 8; leg++)
        {
            float phase = motion.Steps * 2 + (leg % 2 + leg / 4) * MathF.PI;
            float lift = MathF.Max(0, MathF.Cos(phase)) * 0.35f * motion.Pace + motion.Fall * 0.9f;
            bones[FirstLeg + leg] = Turn(FirstLeg + leg, 0, MathF.Sin(phase) * 0.35f * motion.Pace, leg < 4 ? -lift : lift) * falling;
        }
    }

    private static Vector3[] Hips() => [.. Enumerable.Range(0, 8).Select(Hip)];
}
