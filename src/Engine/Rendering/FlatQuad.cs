/*
 * Uploads four fixed corners once and draws them as a strip of two triangles, with whatever
 * program, textures and target the caller has bound.
 */
using Silk.NET.OpenGL;

namespace Velmor.Engine.Rendering;

/// <summary>Four corners from 0 to 1 for everything that fills a rectangle of the screen.</summary>
internal sealed unsafe class FlatQuad
{
    private readonly GL gl;
    private readonly uint layout;

    public FlatQuad(GL gl)
    {
        this.gl = gl;
        layout = gl.GenVertexArray();
        gl.BindVertexArray(layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, gl.GenBuffer());
        // The order makes a strip: corners 0, 1, 2 form the lower left triangle and 1, 2, 3 the
        // upper right one.
        gl.BufferData<float>(BufferTargetARB.ArrayBuffer, [0, 0, 1, 0, 0, 1, 1, 1], BufferUsageARB.StaticDraw);
        // The layout remembers the buffer bound at this moment, so Draw need only bind the layout.
        // Shaders read the corner at place 6, two floats or 8 bytes apart.
        gl.VertexAttribPointer(6, 2, VertexAttribPointerType.Float, false, 8, (void*)0);
        gl.EnableVertexAttribArray(6);
        gl.BindVertexArray(0);
    }

    public void Draw()
    {
        gl.BindVertexArray(layout);
        gl.DrawArrays(PrimitiveType.TriangleStrip, 0, 4);
    }
}
