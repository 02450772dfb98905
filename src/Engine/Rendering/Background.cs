using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>One colour behind everything.</summary>
internal sealed class Background(GL gl)
{
    private readonly ShaderProgram program = new(gl, "background.vert", "background.frag");
    private readonly FlatQuad quad = new(gl);

    public void Draw(Rgb colour)
    {
        program.Use();
        program.Set("colour", colour.ToVector());
        quad.Draw();
    }
}
