/*
 * Poses a machine on two axles from a Motion: the body rocks and shakes, weapon and driver move
 * with it, and the axles turn with the steps. The flag given to the constructor chooses between a
 * weapon that slides back and one that Fling swings.
 */
using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>Rolls on wheels or tracks. Its weapon kicks back, or flings what lies on it.</summary>
public sealed class Vehicle(bool flings) : Skeleton(new(0, 0, 0), new(0, 0.62f, -0.1f), new(0, 0.2f, 0.34f), new(0, 0.2f, -0.34f), new(0, 0.75f, 0))
{
    public const int Body = 0, Weapon = 1, FrontAxle = 2, BackAxle = 3, Driver = 4;

    /// <summary>The height of both axles, and how far they lie from the middle.</summary>
    public const float AxleHeight = 0.2f, AxlePlace = 0.34f;

    public static readonly Vehicle Firing = new(false), Flinging = new(true);

    public override void Pose(in Motion motion, Span<Matrix4x4> bones)
    {
        float effort = motion.Strike > 0 ? MathF.Sin(MathF.Min(1, motion.Strike * 1.8f) * MathF.PI) : 0;
        float shaking = MathF.Sin(motion.Time * 31) * 0.006f + MathF.Abs(MathF.Sin(motion.Steps * 1.3f)) * 0.035f * motion.Pace;
        var falling = Falling(motion.Fall);
        var body = Matrix4x4.CreateRotationX(-0.05f * motion.Pace - 0.12f * effort) * Matrix4x4.CreateRotationZ(MathF.Sin(motion.Steps) * 0.03f * motion.Pace)
            * Matrix4x4.CreateTranslation(0, shaking, -0.06f * effort) * falling;
        bones[Body] = body;
        bones[Weapon] = flings ? Turn(Weapon, Fling(motion.Strike)) * body : Matrix4x4.CreateTranslation(0, 0, -0.2f * effort) * body;
        // Leaves body out, so that the wheels keep their place while the body shakes and tips
        // above them.
        bones[FrontAxle] = Turn(FrontAxle, motion.Steps) * falling;
        bones[BackAxle] = Turn(BackAxle, motion.Steps) * falling;
        bones[Driver] = Turn(Driver, -0.15f * effort + 0.04f * MathF.Sin(motion.Time * 3), 0, MathF.Sin(motion.Steps) * 0.08f * motion.Pace) * body;
    }

    /// <summary>
    /// Draws back to -0.35 at a strike of 0.3, whips over to 1.55 at 0.5 and sinks to 0 at 1. The
    /// pieces meet at those points, so changing one means changing its neighbour, or the arm jumps.
    /// </summary>
    private static float Fling(float strike) => strike switch
    {
        <= 0 => 0,
        < 0.3f => -0.35f * strike / 0.3f,
        < 0.5f => -0.35f + 1.9f * (strike - 0.3f) / 0.2f,
        _ => 1.55f * (1 - (strike - 0.5f) / 0.5f),
    };
}
