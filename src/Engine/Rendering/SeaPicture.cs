using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// The sea of one frame. Water is soft and costs more by the pixel than anything else: without a graphics card it is worked
/// out for every fourth one.
/// </summary>
internal sealed class SeaPicture(GL gl) : IDisposable
{
    private const float Share = 0.5f;

    private readonly PictureTarget _picture = new(gl);

    /// <summary>Shows the picture where the sea's plane is seen.</summary>
    public ShaderProgram Program { get; } = new(gl, "model.vert", "water.frag");

    public void Paint(float width, float height, Action paint)
    {
        _picture.Resize((int)MathF.Ceiling(width * Share), (int)MathF.Ceiling(height * Share));
        _picture.Target.Bind();
        gl.Disable(EnableCap.DepthTest);
        paint();
        gl.Enable(EnableCap.DepthTest);
    }

    /// <param name="area">Left, bottom, width and height on the canvas.</param>
    public void Use(Vector4 area)
    {
        _picture.Colour.Bind(5);
        gl.ActiveTexture(TextureUnit.Texture0);
        Program.Use();
        Program.Set("picture", 5);
        Program.Set("area", area);
    }

    public void Dispose() => _picture.Dispose();
}
