/*
 * Fills the bound framebuffer with one colour by drawing a rectangle through its own shader; the
 * caller binds the target and sets the viewport first.
 */
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>One colour behind everything.</summary>
internal sealed class Background(GL gl)
{
    private readonly ShaderProgram _program = new(gl, "background.vert", "background.frag");
    /// <summary>
    /// Resolves to the FlatQuad of this namespace, which comes before the one from the using
    /// directive.
    /// </summary>
    private readonly FlatQuad _quad = new(gl);

    public void Draw(Rgb colour)
    {
        _program.Use();
        _program.Set("colour", colour.ToVector());
        _quad.Draw();
    }
}
