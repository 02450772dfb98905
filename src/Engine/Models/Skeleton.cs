using System.Numerics;

namespace Velmor.Engine.Models;

/// <summary>
/// Poses a figure. Each bone turns about a fixed point; corners name their bone in <see cref="MeshBuilder.Bone"/>.
/// Bone 0 is the body, which carries the others.
/// </summary>
public abstract class Skeleton(params Vector3[] pivots)
{
    /// <summary>The renderer's limit for one figure.</summary>
    public const int MostBones = 12;

    public int Bones => pivots.Length;

    /// <summary>Writes one matrix for each bone.</summary>
    public abstract void Pose(in Motion motion, Span<Matrix4x4> bones);

    protected Matrix4x4 Turn(int bone, float x, float y = 0, float z = 0) =>
        Matrix4x4.CreateTranslation(-pivots[bone]) * Matrix4x4.CreateRotationX(x) * Matrix4x4.CreateRotationZ(z)
        * Matrix4x4.CreateRotationY(y) * Matrix4x4.CreateTranslation(pivots[bone]);

    /// <summary>Tips the whole figure over, backwards, around its feet.</summary>
    protected static Matrix4x4 Falling(float fall) =>
        fall <= 0 ? Matrix4x4.Identity : Matrix4x4.CreateRotationX(-MathF.Min(1, fall * fall * 1.4f) * 1.45f) * Matrix4x4.CreateTranslation(0, fall * 0.12f, 0);
}
