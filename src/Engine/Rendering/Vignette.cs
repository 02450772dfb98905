/*
 * Blends one quad over the picture that is bound, so it has to run after what it should darken.
 */
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>Darkens the picture towards its corners, in violet.</summary>
internal sealed class Vignette(GL gl)
{
    private readonly ShaderProgram program = new(gl, "vignette.vert", "vignette.frag");
    private readonly FlatQuad quad = new(gl);

    public void Draw()
    {
        gl.Disable(EnableCap.DepthTest);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        program.Use();
        quad.Draw();
        // Blending ends off and depth testing on, whatever they were before.
        gl.Disable(EnableCap.Blend);
        gl.Enable(EnableCap.DepthTest);
    }
}
