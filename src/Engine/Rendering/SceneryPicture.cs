/*
 * Gathers the pieces of kept scenery that a view needs and draws them as flat quads from their
 * stored colour and depth, with or without the sea. Begin sets the view and empties the list, Add
 * and AddOpenSea fill it, and Draw leaves it as it is, so the same pieces can be drawn repeatedly.
 */
using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>Puts the pieces of kept scenery on the screen.</summary>
internal sealed class SceneryPicture(GL gl)
{
    private readonly record struct Piece(GpuTexture Colour, GpuTexture Depth, Vector4 Place, Vector4 Source);

    private readonly ShaderProgram _alone = new(gl, "scenery.vert", "scenery.frag"), _withSea = new(gl, "scenery.vert", "scenery.frag", "SEA");
    private readonly GpuTexture _nothing = Transparent(gl);
    private readonly FlatQuad _quad = new(gl, cells: 4);
    private readonly List<Piece> _pieces = [];
    /// <summary>
    /// Centre and half size, whereas a piece has corner and size: the open sea for view (10, 5, 8,
    /// 4) is placed at (2, 1, 16, 8).
    /// </summary>
    private Vector4 _view;

    public void Begin(Vector4 view)
    {
        _view = view;
        _pieces.Clear();
    }

    public void Add(GpuTexture colour, GpuTexture depth, Vector4 place, Vector4 source) => _pieces.Add(new(colour, depth, place, source));

    /// <summary>Begins with a piece without land, as the others leave some of the view open.</summary>
    public void AddOpenSea() =>
        _pieces.Insert(0, new(_nothing, _nothing, new(_view.X - _view.Z, _view.Y - _view.W, _view.Z * 2, _view.W * 2), new(0, 0, 1, 1)));

    /// <param name="sea">Fills what the scenery leaves open.</param>
    public void Draw(Camera camera, Matrix4x4 viewProjection, float height, SeaPicture? sea, Action<ShaderProgram, Camera, Matrix4x4> setLight)
    {
        var program = sea is null ? _alone : _withSea;
        setLight(program, camera, viewProjection);
        sea?.Use(program);
        program.Set("view", _view);
        program.Set("planeRight", camera.Right);
        program.Set("planeUp", camera.Up);
        program.Set("keptColour", 5);
        program.Set("keptDepth", 6);
        float pixelsPerUnit = height / (_view.W * 2);
        // Each piece overwrites the depth beneath it, so the later one wins. That is why the open
        // sea goes to the front of the list.
        gl.DepthFunc(DepthFunction.Always);
        foreach (var piece in _pieces)
        {
            piece.Colour.Bind(5);
            // Blends only where the scales differ: at 40 pixels per unit, a texture 512 wide over
            // 12.8 units fits exactly and is left unblended.
            piece.Colour.Blend(MathF.Abs(piece.Colour.Width / piece.Place.Z - pixelsPerUnit) > 0.001f);
            piece.Depth.Bind(6);
            program.Set("piece", piece.Place);
            program.Set("source", piece.Source);
            _quad.Draw();
        }
        gl.DepthFunc(DepthFunction.Lequal);
        gl.ActiveTexture(TextureUnit.Texture0);
    }

    private static unsafe GpuTexture Transparent(GL gl)
    {
        uint pixel = 0;
        return GpuTexture.Colour(gl, 1, 1, &pixel);
    }
}
