using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>A machine that stays where it is: it hums, and jumps a little with each piece that it throws out. Bone 1 is its crank.</summary>
public sealed class Standing() : Skeleton(new(0, 0, 0), new(0.52f, 0.55f, 0))
{
    public const int Body = 0, Crank = 1;

    public static readonly Standing Instance = new();

    public override void Pose(in Motion motion, Span<Matrix4x4> bones)
    {
        float effort = motion.Strike > 0 ? MathF.Sin(MathF.Min(1, motion.Strike * 1.8f) * MathF.PI) : 0;
        float squash = effort * 0.12f + MathF.Sin(motion.Time * 9) * 0.006f;
        bones[Body] = Matrix4x4.CreateScale(1 + squash * 0.7f, 1 - squash, 1 + squash * 0.7f) * Falling(motion.Fall);
        bones[Crank] = Turn(Crank, motion.Time * 2.5f + effort * 2) * bones[Body];
    }
}
