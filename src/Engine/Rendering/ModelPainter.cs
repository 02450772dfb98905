using System.Numerics;
using Silk.NET.OpenGL;
using SkiaSharp;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>Draws a single model onto a transparent square, lit from the front and filling it.</summary>
internal sealed class ModelPainter : IDisposable
{
    public const int Size = 384;

    private const float Yaw = 28, Pitch = 20, Filled = 0.86f;

    private static readonly Vector3 sun = Vector3.Normalize(new(-0.42f, 0.72f, 1));

    private readonly GL gl;
    private readonly MeshStore meshes;
    private readonly ShaderProgram colour, depth;
    private readonly RenderTarget smooth, shadow;
    private readonly GpuTexture picture, shadowMap, flat;
    private readonly RenderTarget result;
    private readonly Matrix4x4[] bones = new Matrix4x4[Skeleton.MostBones];

    public ModelPainter(Renderer renderer)
    {
        gl = renderer.Gl;
        meshes = renderer.Meshes;
        colour = new ShaderProgram(gl, "model.vert", "model.frag", "SKINNED");
        depth = new ShaderProgram(gl, "model.vert", "depth.frag", "SKINNED");
        smooth = new RenderTarget(gl, Size, Size, samples: 4);
        picture = GpuTexture.Empty(gl, Size, Size);
        result = new RenderTarget(gl, picture, GpuTexture.Depth(gl, Size, Size, comparing: false));
        shadowMap = GpuTexture.Depth(gl, Size * 2, Size * 2, comparing: true);
        shadow = new RenderTarget(gl, null, shadowMap);
        flat = GpuTexture.Values(gl, 1, 1, [-9, -9, 9]);
    }

    public SKBitmap Paint(Prefab model)
    {
        Array.Fill(bones, Matrix4x4.Identity);
        model.Skeleton?.Pose(default, bones);
        var turned = Matrix4x4.CreateRotationY(-Yaw * MathF.PI / 180) * Matrix4x4.CreateRotationX(Pitch * MathF.PI / 180);
        var seen = BoundsOf(model, turned);
        float extent = MathF.Max(seen.Size.X, seen.Size.Y) / Filled, reach = seen.Size.Length();
        var view = turned * Matrix4x4.CreateTranslation(-seen.Centre) * Scaling(extent / 2, reach);
        Matrix4x4.Invert(turned, out var back);
        var towardsCamera = Vector3.TransformNormal(Vector3.UnitZ, back);
        // The light keeps its side of the picture however the model is turned.
        var sunlight = Vector3.Normalize(Vector3.TransformNormal(sun, back));
        var toShadow = Matrix4x4.CreateLookAt(sunlight, Vector3.Zero, MathF.Abs(sunlight.Y) > 0.99f ? Vector3.UnitX : Vector3.UnitY);
        toShadow = toShadow * Matrix4x4.CreateTranslation(-Vector3.Transform(Vector3.Transform(seen.Centre, back), toShadow)) * Scaling(reach * 0.55f, reach);

        DrawShadow();
        DrawColour();
        smooth.CopyTo(result.Id, ClearBufferMask.ColorBufferBit);
        return Read();

        void DrawShadow()
        {
            shadow.Bind();
            gl.Clear(ClearBufferMask.DepthBufferBit);
            gl.Enable(EnableCap.PolygonOffsetFill);
            gl.PolygonOffset(1.5f, 2);
            depth.Use();
            depth.Set("viewProjection", toShadow);
            Draw(model, depth, asShadow: true);
            gl.Disable(EnableCap.PolygonOffsetFill);
        }

        void DrawColour()
        {
            smooth.Bind();
            gl.ClearColor(0, 0, 0, 0);
            gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
            colour.Use();
            colour.Set("viewProjection", view);
            colour.Set("toShadow", toShadow);
            colour.Set("sunDirection", sunlight);
            colour.Set("sunColour", Sun.Default.Colour);
            colour.Set("skyColour", Sun.Default.Sky * 1.5f);
            colour.Set("bounceColour", Sun.Default.Bounce);
            colour.Set("rimColour", new Vector3(1.1f, 1.1f, 1.25f));
            colour.Set("towardsCamera", towardsCamera);
            colour.Set("groundArea", new Vector3(0, 0, 1));
            colour.Set("opacity", 1f);
            colour.Set("tint", Vector4.Zero);
            colour.Set("shadowMap", 1);
            colour.Set("noise", 2);
            colour.Set("heights", 3);
            colour.Set("groundPainting", 4);
            shadowMap.Bind(1);
            flat.Bind(2);
            flat.Bind(3);
            flat.Bind(4);
            Draw(model, colour, asShadow: false);
        }
    }

    public void Dispose()
    {
        smooth.Dispose();
        result.Dispose();
        shadow.Dispose();
        picture.Dispose();
        shadowMap.Dispose();
        flat.Dispose();
    }

    private void Draw(Prefab model, ShaderProgram program, bool asShadow)
    {
        program.Set("bones", bones);
        meshes.Draw(model.Mesh, asShadow);
        foreach (var (place, part) in model.LiveParts)
        {
            var mesh = part switch { TurningPart turning => turning.Mesh, WavingPart waving => waving.Mesh, _ => null };
            if (mesh is null)
                continue;
            program.Set("bones", [place]); // These have no bones but the first.
            meshes.Draw(mesh, asShadow);
        }
    }

    private Bounds BoundsOf(Prefab model, Matrix4x4 turned)
    {
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var vertex in model.Mesh.Vertices)
        {
            var place = Vector3.Transform(Vector3.Transform(vertex.Position, bones[vertex.Bone]), turned);
            (min, max) = (Vector3.Min(min, place), Vector3.Max(max, place));
        }
        return new(min, max);
    }

    /// <summary>Fits half an extent and a depth into OpenGL's cube from -1 to 1, near at -1.</summary>
    private static Matrix4x4 Scaling(float half, float reach) => Matrix4x4.CreateScale(1 / half, 1 / half, -1 / reach);

    private unsafe SKBitmap Read()
    {
        var bitmap = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul));
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, result.Id);
        gl.ReadPixels(0, 0, Size, Size, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)bitmap.GetPixels());
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        return bitmap;
    }
}
