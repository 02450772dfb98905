using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>Brings the drawn picture onto the window, enlarged if need be, darker and more violet towards its corners.</summary>
internal sealed class FinalPicture(GL gl)
{
    private readonly ShaderProgram _program = new(gl, "final.vert", "final.frag");
    private readonly FlatQuad _quad = new(gl);

    public void Draw(GpuTexture picture, int width, int height)
    {
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.Disable(EnableCap.DepthTest);
        picture.Bind(0);
        picture.Blend(picture.Width != width || picture.Height != height);
        _program.Use();
        _program.Set("picture", 0);
        _quad.Draw();
        gl.Enable(EnableCap.DepthTest);
    }
}
