/*
 * Builds a unit square of cells × cells small squares, two triangles each, uploads it once and
 * draws it with the caller's program. More cells give a vertex shader more corners to move.
 */
using Silk.NET.OpenGL;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>A square from 0 to 1 for everything that fills a rectangle of the screen, cut into a grid where its corners matter.</summary>
internal sealed unsafe class FlatQuad
{
    private readonly GL _gl;
    private readonly uint _layout;
    private readonly int _corners;

    public FlatQuad(GL gl, int cells = 1)
    {
        _gl = gl;
        var places = new List<float>();
        for (int cell = 0; cell < cells * cells; cell++)
        {
            // Cells run row by row from the lower left. With 2 cells a side, cell 3 has column 1
            // and row 1, so it spans 0.5 to 1 both ways.
            float left = (float)(cell % cells) / cells, bottom = (float)(cell / cells) / cells, right = left + 1f / cells, top = bottom + 1f / cells;
            // Both triangles turn counterclockwise, so face culling treats them alike.
            places.AddRange([left, bottom, right, bottom, left, top, left, top, right, bottom, right, top]);
        }
        // Two floats make a corner: one cell gives 12 floats and 6 corners.
        _corners = places.Count / 2;
        _layout = gl.GenVertexArray();
        gl.BindVertexArray(_layout);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, gl.GenBuffer());
        gl.BufferData<float>(BufferTargetARB.ArrayBuffer, places.ToArray(), BufferUsageARB.StaticDraw);
        gl.VertexAttribPointer(6, 2, VertexAttribPointerType.Float, false, 8, (void*)0);
        gl.EnableVertexAttribArray(6);
        gl.BindVertexArray(0);
    }

    public void Draw()
    {
        _gl.BindVertexArray(_layout);
        _gl.DrawArrays(PrimitiveType.Triangles, 0, (uint)_corners);
    }
}
