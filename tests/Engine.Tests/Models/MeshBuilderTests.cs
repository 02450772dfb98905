/*
 * Builds small solids with MeshBuilder and looks at the resulting triangles: whether their corners
 * run the right way round, and how many remain when the directions of camera and sun are given.
 */
using System.Numerics;
using Velmor.Engine.Models;

namespace Velmor.Engine.Tests.Models;

public class MeshBuilderTests
{
    public static TheoryData<string, Action<MeshBuilder>> Solids => new()
    {
        { "box", m => m.Box(0, 0, 0, 2, 1, 1, 0xFFFFFF) },
        { "bevelled box", m => m.Box(0, 0, 0, 2, 1, 1, 0xFFFFFF, 0.1f) },
        { "cylinder", m => m.Lathe(0, 0, 0, [(0, 0), (1, 0), (1, 2), (0, 2)], 9, 0xFFFFFF) },
        { "ball", m => m.Ball(0, 1, 0, 1, 0.5f, 1, 0xFFFFFF, 2) },
        { "tilted and mirrored box", m => { using (m.Turned(3, 1, 0, 30, 40, 50)) using (m.Scaled(-1, 1, 2)) m.Box(0, 0, 0, 1, 1, 1, 0xFFFFFF, 0.1f); } },
    };

    [Theory, MemberData(nameof(Solids))]
    public void Every_face_looks_outwards(string name, Action<MeshBuilder> build)
    {
        var builder = new MeshBuilder();
        build(builder);
        var mesh = builder.Build();
        var middle = mesh.Bounds.Centre;
        for (int i = 0; i < mesh.Indices.Length; i += 3)
        {
            // The cross product gives the direction in which the order of corners makes the face
            // look. Its dot product with the way from the middle of the mesh to the face is
            // positive if it looks outwards; this holds because the solids are convex.
            Vector3 a = At(i), b = At(i + 1), c = At(i + 2);
            Assert.True(Vector3.Dot(Vector3.Cross(b - a, c - a), (a + b + c) / 3 - middle) > 0, $"{name}: face {i / 3} looks inwards");
        }
        Vector3 At(int i) => mesh.Vertices[mesh.Indices[i]].Position;
    }

    [Fact]
    public void Faces_that_a_fixed_camera_never_sees_are_dropped_but_still_throw_shadows()
    {
        var builder = new MeshBuilder();
        builder.Box(0, 0, 0, 1, 1, 1, 0xFFFFFF);
        // A box has 12 triangles. Bottom and back look away from the camera, which leaves 8. The
        // sun's direction parts the six faces three to three, so the shadow has 3 × 2 = 6.
        var mesh = builder.Build(towardsCamera: Vector3.Normalize(new(0, 1, 1)), towardsSun: Vector3.Normalize(new(-1, 1, -1)));
        Assert.Equal(8, mesh.Triangles); // top, front and the two sides that are seen edge-on
        Assert.Equal(6, mesh.ShadowIndices.Length / 3);
    }
}
