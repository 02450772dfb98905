using System.Numerics;
using System.Runtime.CompilerServices;
using Silk.NET.OpenGL;
using SkiaSharp;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Rendering;

/// <summary>Draws a single model onto a transparent square, lit from the front and filling it.</summary>
internal sealed class ModelPainter : IDisposable
{
    private const float Yaw = 28, Pitch = 20, Filled = 0.86f;

    private static readonly Vector3 s_sun = Vector3.Normalize(new(-0.42f, 0.72f, 1));

    /// <summary>Beyond this size a picture is smooth by its reduction alone; several samples of each point would take 32 MB more.</summary>
    private const int LargestSampled = 512, ShadowSize = 1024;

    private readonly GL _gl;
    private readonly MeshStore _meshes;
    private readonly ShaderProgram _colour, _depth;
    private readonly GpuTexture _flat;
    private readonly Matrix4x4[] _bones = new Matrix4x4[Skeleton.MostBones];
    private readonly Dictionary<int, Easel> _easels = [];

    public ModelPainter(Renderer renderer)
    {
        _gl = renderer.Gl;
        _meshes = renderer.Meshes;
        _colour = new ShaderProgram(_gl, "model.vert", "model.frag", "SKINNED");
        _depth = new ShaderProgram(_gl, "model.vert", "depth.frag", "SKINNED");
        _flat = GpuTexture.Values(_gl, 1, 1, [-9, -9, 9]);
    }

    /// <summary>
    /// Draws in steps that may lie in different frames, for one picture after the other; the last step gives it.
    /// </summary>
    /// <param name="model">Fills the picture.</param>
    /// <param name="size">Pixels along a side.</param>
    public IEnumerator<SKBitmap?> Paint(Prefab model, int size)
    {
        if (!_easels.TryGetValue(size, out var easel))
        {
            _easels[size] = easel = new Easel(_gl, size);
            yield return null;
        }
        bool isLarge = size > LargestSampled;
        Array.Fill(_bones, Matrix4x4.Identity);
        model.Skeleton?.Pose(default, _bones);
        var turned = Matrix4x4.CreateRotationY(-Yaw * MathF.PI / 180) * Matrix4x4.CreateRotationX(Pitch * MathF.PI / 180);
        var seen = BoundsOf(model, turned);
        float extent = MathF.Max(seen.Size.X, seen.Size.Y) / Filled, reach = seen.Size.Length();
        var view = turned * Matrix4x4.CreateTranslation(-seen.Centre) * Scaling(extent / 2, reach);
        Matrix4x4.Invert(turned, out var back);
        var towardsCamera = Vector3.TransformNormal(Vector3.UnitZ, back);
        // The light keeps its side of the picture however the model is turned.
        var sunlight = Vector3.Normalize(Vector3.TransformNormal(s_sun, back));
        var toShadow = Matrix4x4.CreateLookAt(sunlight, Vector3.Zero, MathF.Abs(sunlight.Y) > 0.99f ? Vector3.UnitX : Vector3.UnitY);
        toShadow = toShadow * Matrix4x4.CreateTranslation(-Vector3.Transform(Vector3.Transform(seen.Centre, back), toShadow)) * Scaling(reach * 0.55f, reach);

        DrawShadow();
        if (isLarge)
            yield return null;
        DrawColour();
        if (isLarge)
            yield return null;
        if (easel.Result != easel.Canvas)
            easel.Canvas.CopyTo(easel.Result.Id, ClearBufferMask.ColorBufferBit);
        yield return Read(easel.Result);

        void DrawShadow()
        {
            easel.Shadow.Bind();
            _gl.Clear(ClearBufferMask.DepthBufferBit);
            _gl.Enable(EnableCap.PolygonOffsetFill);
            _gl.PolygonOffset(1.5f, 2);
            _depth.Use();
            _depth.Set("viewProjection", toShadow);
            Draw(model, _depth, asShadow: true);
            _gl.Disable(EnableCap.PolygonOffsetFill);
        }

        void DrawColour()
        {
            easel.Canvas.Bind();
            _gl.ClearColor(0, 0, 0, 0);
            _gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
            _colour.Use();
            _colour.Set("viewProjection", view);
            _colour.Set("toShadow", toShadow);
            _colour.Set("sunDirection", sunlight);
            _colour.Set("sunColour", Sun.Default.Colour);
            _colour.Set("skyColour", Sun.Default.Sky * 1.5f);
            _colour.Set("bounceColour", Sun.Default.Bounce);
            _colour.Set("rimColour", new Vector3(1.1f, 1.1f, 1.25f));
            _colour.Set("towardsCamera", towardsCamera);
            _colour.Set("groundArea", new Vector3(0, 0, 1));
            _colour.Set("opacity", 1f);
            _colour.Set("tint", Vector4.Zero);
            _colour.Set("shadowMap", 1);
            _colour.Set("noise", 2);
            _colour.Set("heights", 3);
            _colour.Set("groundPainting", 4);
            easel.ShadowMap.Bind(1);
            _flat.Bind(2);
            _flat.Bind(3);
            _flat.Bind(4);
            Draw(model, _colour, asShadow: false);
        }
    }

    /// <summary>Frees what only painting needs, many times the size of a picture; the next one takes it anew.</summary>
    public void Rest()
    {
        foreach (var easel in _easels.Values)
            easel.Dispose();
        _easels.Clear();
    }

    public void Dispose()
    {
        Rest();
        _flat.Dispose();
    }

    private void Draw(Prefab model, ShaderProgram program, bool asShadow)
    {
        program.Set("bones", _bones);
        _meshes.Draw(model.Mesh, asShadow);
        foreach (var (place, part) in model.LiveParts)
        {
            var mesh = part switch { TurningPart turning => turning.Mesh, WavingPart waving => waving.Mesh, _ => null };
            if (mesh is null)
                continue;
            program.Set("bones", [place]); // These have no bones but the first.
            _meshes.Draw(mesh, asShadow);
        }
    }

    // Its first call already goes through a hundred thousand corners.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private Bounds BoundsOf(Prefab model, Matrix4x4 turned)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var vertex in model.Mesh.Vertices)
        {
            var place = Vector3.Transform(Vector3.Transform(vertex.Position, _bones[vertex.Bone]), turned);
            (min, max) = (Vector3.Min(min, place), Vector3.Max(max, place));
        }
        return new(min, max);
    }

    /// <summary>Fits half an extent and a depth into OpenGL's cube from -1 to 1, near at -1.</summary>
    private static Matrix4x4 Scaling(float half, float reach) => Matrix4x4.CreateScale(1 / half, 1 / half, -1 / reach);

    private unsafe SKBitmap Read(RenderTarget result)
    {
        var bitmap = new SKBitmap(PaintSurface.Info(result.Width, result.Height));
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, result.Id);
        _gl.ReadPixels(0, 0, (uint)result.Width, (uint)result.Height, PixelFormat.Bgra, PixelType.UnsignedByte, (void*)bitmap.GetPixels());
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        return bitmap;
    }

    /// <summary>Everything that is drawn to on the way to a picture.</summary>
    private sealed class Easel : IDisposable
    {
        public Easel(GL gl, int size)
        {
            Canvas = new(gl, size, size, size > LargestSampled ? 0 : 4);
            Result = Canvas.Samples == 0 ? Canvas : new(gl, size, size, samples: 0);
            ShadowMap = GpuTexture.Depth(gl, ShadowSize, ShadowSize, comparing: true);
            Shadow = new(gl, null, ShadowMap);
        }

        public RenderTarget Canvas { get; }

        /// <summary>Can be read; the canvas itself where it has one sample of each point.</summary>
        public RenderTarget Result { get; }

        public GpuTexture ShadowMap { get; }

        public RenderTarget Shadow { get; }

        public void Dispose()
        {
            Canvas.Dispose();
            if (Result != Canvas)
                Result.Dispose();
            Shadow.Dispose();
            ShadowMap.Dispose();
        }
    }
}
