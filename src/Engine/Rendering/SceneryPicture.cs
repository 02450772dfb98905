using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>Puts the pieces of kept scenery on the screen.</summary>
internal sealed class SceneryPicture(GL gl)
{
    private readonly record struct Piece(GpuTexture Colour, GpuTexture Depth, Vector4 Place, Vector4 Source);

    private readonly ShaderProgram program = new(gl, "scenery.vert", "scenery.frag");
    private readonly FlatQuad quad = new(gl, cells: 4);
    private readonly List<Piece> pieces = [];
    private Vector4 view;

    public void Begin(Vector4 view)
    {
        this.view = view;
        pieces.Clear();
    }

    public void Add(GpuTexture colour, GpuTexture depth, Vector4 place, Vector4 source) => pieces.Add(new(colour, depth, place, source));

    public void Draw(Camera camera, Action<ShaderProgram, Camera, Matrix4x4> setLight)
    {
        setLight(program, camera, Matrix4x4.Identity);
        program.Set("view", view);
        program.Set("planeRight", camera.Right);
        program.Set("planeUp", camera.Up);
        program.Set("keptColour", 5);
        program.Set("keptDepth", 6);
        float pixelsPerUnit = camera.PixelArea.Height / (view.W * 2);
        gl.DepthFunc(DepthFunction.Always);
        foreach (var piece in pieces)
        {
            piece.Colour.Bind(5);
            piece.Colour.Blend(MathF.Abs(piece.Colour.Width / piece.Place.Z - pixelsPerUnit) > 0.001f);
            piece.Depth.Bind(6);
            program.Set("piece", piece.Place);
            program.Set("source", piece.Source);
            quad.Draw();
        }
        gl.DepthFunc(DepthFunction.Lequal);
        gl.ActiveTexture(TextureUnit.Texture0);
    }
}
