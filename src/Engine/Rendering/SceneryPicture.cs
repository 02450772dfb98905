using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>Puts the pieces of kept scenery on the screen.</summary>
internal sealed class SceneryPicture(GL gl)
{
    private readonly record struct Piece(GpuTexture Colour, GpuTexture Depth, Vector4 Place, Vector4 Source);

    private readonly ShaderProgram _program = new(gl, "scenery.vert", "scenery.frag");
    private readonly FlatQuad _quad = new(gl, cells: 4);
    private readonly List<Piece> _pieces = [];
    private Vector4 _view;

    public void Begin(Vector4 view)
    {
        _view = view;
        _pieces.Clear();
    }

    public void Add(GpuTexture colour, GpuTexture depth, Vector4 place, Vector4 source) => _pieces.Add(new(colour, depth, place, source));

    public void Draw(Camera camera, float height, Action<ShaderProgram, Camera, Matrix4x4> setLight)
    {
        setLight(_program, camera, Matrix4x4.Identity);
        _program.Set("view", _view);
        _program.Set("planeRight", camera.Right);
        _program.Set("planeUp", camera.Up);
        _program.Set("keptColour", 5);
        _program.Set("keptDepth", 6);
        float pixelsPerUnit = height / (_view.W * 2);
        gl.DepthFunc(DepthFunction.Always);
        foreach (var piece in _pieces)
        {
            piece.Colour.Bind(5);
            piece.Colour.Blend(MathF.Abs(piece.Colour.Width / piece.Place.Z - pixelsPerUnit) > 0.001f);
            piece.Depth.Bind(6);
            _program.Set("piece", piece.Place);
            _program.Set("source", piece.Source);
            _quad.Draw();
        }
        gl.DepthFunc(DepthFunction.Lequal);
        gl.ActiveTexture(TextureUnit.Texture0);
    }
}
