using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>Brings the drawn picture onto the window, darker and more violet towards its corners.</summary>
internal sealed class FinalPicture(GL gl)
{
    private readonly ShaderProgram _program = new(gl, "final.vert", "final.frag");
    private readonly FlatQuad _quad = new(gl);

    public void Draw(GpuTexture picture)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)picture.Width, (uint)picture.Height);
        gl.Disable(EnableCap.DepthTest);
        picture.Bind(0);
        _program.Use();
        _program.Set("picture", 0);
        _quad.Draw();
        gl.Enable(EnableCap.DepthTest);
    }
}
