/*
 * Poses a two-legged figure: turns the time, steps, pace, strike and fall in a Motion into one
 * matrix for each of seven bones. Pose works out the body first, then hangs hat, arms and cape on
 * it, while the legs follow only the fall. The Blow given to the constructor decides how body and
 * arms act during a strike.
 */
using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>How a figure strikes.</summary>
public enum Blow
{
    Swing,
    Shoot,
    Throw,
    Cast,
}

/// <summary>
/// Food on two short legs: a body that is all face, squashes and stretches as it walks, and carries a hat.
/// The bones are those of a <see cref="Biped"/>, with a cape besides.
/// </summary>
public sealed class Toon(Blow blow) : Skeleton(
    new(0, 0, 0), new(0, 1.05f, 0), new(-0.36f, 0.72f, 0), new(0.36f, 0.72f, 0), new(-0.15f, 0.32f, 0), new(0.15f, 0.32f, 0), new(0, 0.95f, -0.3f))
{
    /// <summary>
    /// These index both the joints in the constructor call above and the bones span, so the orders
    /// must agree.
    /// </summary>
    public const int Body = 0, Hat = 1, LeftArm = 2, RightArm = 3, LeftLeg = 4, RightLeg = 5, Cape = 6;

    public static readonly Toon Swinging = new(Blow.Swing), Shooting = new(Blow.Shoot), Throwing = new(Blow.Throw), Casting = new(Blow.Cast);

    public override void Pose(in Motion motion, Span<Matrix4x4> bones)
    {
        float stride = MathF.Sin(motion.Steps), pace = motion.Pace, still = 1 - pace;
        float breath = MathF.Sin(motion.Time * 2.4f) * still, hop = MathF.Abs(MathF.Cos(motion.Steps)) * pace;
        // Effort rises to 1 at a strike of about 0.29 and is back at 0 from about 0.59 on, so the
        // body settles before Swing has brought the arm back.
        float strike = motion.Strike, effort = strike > 0 ? MathF.Sin(MathF.Min(1, strike * 1.7f) * MathF.PI) : 0;
        float squash = breath * 0.018f + (0.5f - hop) * 0.10f * pace + (blow == Blow.Shoot ? 0.06f : -0.04f) * effort;
        float lean = blow == Blow.Shoot ? -0.10f * effort : 0.20f * effort;

        var falling = Falling(motion.Fall);
        // The matrices apply from left to right: squash, lean, sway, shift, then the fall. A
        // squash of 0.05 gives a height of 0.95 and a width of 1.03.
        var body = Matrix4x4.CreateScale(1 + squash * 0.6f, 1 - squash, 1 + squash * 0.6f)
            * Matrix4x4.CreateRotationX(0.08f * pace + lean) * Matrix4x4.CreateRotationZ(stride * 0.10f * pace)
            * Matrix4x4.CreateTranslation(0, hop * 0.08f, blow == Blow.Shoot ? -0.08f * effort : 0.10f * effort) * falling;
        bones[Body] = body;
        bones[Hat] = Turn(Hat, -0.10f * hop - breath * 0.03f, 0, -stride * 0.10f * pace) * Matrix4x4.CreateTranslation(0, hop * 0.04f, 0) * body;
        var (weapon, other) = motion.IsLeft ? (LeftArm, RightArm) : (RightArm, LeftArm);
        bones[other] = Turn(other, stride * pace * 0.5f + breath * 0.05f - (blow == Blow.Cast ? 2.2f * effort : 0)) * body;
        bones[weapon] = Weapon(weapon, motion, stride * pace, effort) * body;
        // Without body in the product, the legs neither squash nor hop.
        bones[LeftLeg] = Turn(LeftLeg, -stride * pace * 0.9f) * falling;
        bones[RightLeg] = Turn(RightLeg, stride * pace * 0.9f) * falling;
        bones[Cape] = Turn(Cape, 0.14f + 0.35f * pace + 0.08f * MathF.Sin(motion.Time * 5 + motion.Steps), 0, stride * 0.06f) * body;
    }

    /// <summary>
    /// In the default case Swing takes the arm from 0 to -2.5 at a strike of 0.35, on to 0.6 at 0.6
    /// and back to 0 at 1; with no strike the arm swings against the other one.
    /// </summary>
    private Matrix4x4 Weapon(int arm, in Motion motion, float stride, float effort) => blow switch
    {
        Blow.Shoot => Turn(arm, -0.12f * effort) * Matrix4x4.CreateTranslation(0, 0, -0.16f * effort),
        Blow.Cast => Turn(arm, -2.2f * effort - stride * 0.4f),
        _ => Turn(arm, motion.Strike > 0 ? Swing(motion.Strike) : -stride * 0.5f),
    };

    /// <summary>Raises the arm for a third of the time, then brings it down and back.</summary>
    private static float Swing(float strike) => strike < 0.35f
        ? -2.5f * strike / 0.35f
        : -2.5f + 3.1f * MathF.Min(1, (strike - 0.35f) / 0.25f) - 0.6f * MathF.Max(0, (strike - 0.6f) / 0.4f);
}
