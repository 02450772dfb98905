using System.Numerics;
using Silk.NET.OpenGL;
using SkiaSharp;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

/// <summary>
/// Draws what stands on the stage: for each camera the kept scenery with the sea, then moving models with
/// their shadows and outlines, clouds and sprites. Needs a current OpenGL 3.3 context.
/// </summary>
public sealed partial class Renderer : IDisposable
{
    private readonly GL gl;
    private readonly MeshStore meshes;
    private readonly Scenery scenery;
    private readonly SpriteBatch sprites;
    private readonly GpuTexture noise, meadow;
    private readonly FinalPicture finalPicture;
    private readonly FigureEdges edges;
    private readonly Background background;
    private readonly SceneryPicture sceneryPicture;
    private readonly ShaderProgram still, swaying, live, skinned, outline, skinnedOutline, shadow, skinnedShadow, cloud, sea, depth;
    private readonly Dictionary<Camera, SceneryTiles> tiles = [];
    private readonly Matrix4x4[] bones = new Matrix4x4[Skeleton.MostBones];
    private readonly List<ModelView> figures = [], clouds = [];
    private RenderTarget? canvas, picture;
    private GpuTexture? pictureColour, pictureDepth;
    private GpuTexture? painting;
    private SKImage? paintedFrom;

    private Sun sun = Sun.Default;
    private Vector3 groundArea = new(-23, -23, 46);

    public Renderer(Func<string, nint> findFunction)
    {
        gl = GL.GetApi(findFunction);
        string card = gl.GetStringS(StringName.Renderer) ?? "";
        // Without a graphics card each sample costs as much as a pixel.
        bool hasCard = !card.Contains("llvmpipe") && !card.Contains("softpipe") && !card.Contains("SwiftShader");
        Samples = hasCard ? 4 : 0;
        KeepsScenery = !hasCard;
        meshes = new MeshStore(gl);
        scenery = new Scenery(gl, meshes);
        sprites = new SpriteBatch(gl);
        noise = Noise.Create(gl);
        unsafe
        {
            uint grass = new Rgb(0.49f, 0.73f, 0.26f).Packed;
            meadow = GpuTexture.Colour(gl, 1, 1, &grass);
        }
        finalPicture = new FinalPicture(gl);
        edges = new FigureEdges(gl);
        background = new Background(gl);
        sceneryPicture = new SceneryPicture(gl);
        still = new(gl, "model.vert", "model.frag");
        live = new(gl, "model.vert", "model.frag", "CLOUDS", "QUICK");
        swaying = new(gl, "model.vert", "model.frag", "CLOUDS");
        skinned = new(gl, "model.vert", "model.frag", "CLOUDS", "QUICK", "SKINNED");
        outline = new(gl, "model.vert", "outline.frag", "HULL");
        skinnedOutline = new(gl, "model.vert", "outline.frag", "HULL", "SKINNED");
        shadow = new(gl, "model.vert", "shadow.frag", "FLAT");
        skinnedShadow = new(gl, "model.vert", "shadow.frag", "FLAT", "SKINNED");
        cloud = new(gl, "model.vert", "cloud.frag");
        sea = new(gl, "model.vert", "sea.frag");
        depth = new(gl, "model.vert", "depth.frag");
    }

    /// <summary>Smoothing of edges: 0 or 4.</summary>
    public int Samples { get; set; }

    /// <summary>
    /// Draws scenery once and keeps the picture, which lets machines without a graphics card keep up.
    /// Others draw it in each frame, with plants that sway.
    /// </summary>
    public bool KeepsScenery { get; set; }

    /// <summary>Draws every piece of scenery before a frame ends, for pictures and tests.</summary>
    public bool Patient { get; set; }

    internal GL Gl => gl;

    internal MeshStore Meshes => meshes;

    /// <summary>Draws a frame onto the screen.</summary>
    public void Draw(int width, int height)
    {
        Screen.Size = new(width, height);
        if (canvas is null || canvas.Width != width || canvas.Height != height || canvas.Samples != Samples)
            CreateCanvas(width, height);
        PrepareState();
        UpdateScene();
        canvas!.Bind();
        gl.ClearColor(0.16f, 0.44f, 0.62f, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        foreach (var camera in Stage.Cameras.OrderBy(camera => camera.DrawOrder))
            DrawCamera(camera);

        gl.ColorMask(true, true, true, true);
        if (canvas != picture)
            canvas.CopyTo(picture!.Id, ClearBufferMask.ColorBufferBit);
        finalPicture.Draw(pictureColour!);
        meshes.EndFrame();
    }

    public void Dispose()
    {
        foreach (var cache in tiles.Values)
            cache.Dispose();
        FreeCanvas();
        edges.Dispose();
        gl.Dispose();
    }

    private void CreateCanvas(int width, int height)
    {
        FreeCanvas();
        (pictureColour, pictureDepth) = (GpuTexture.Empty(gl, width, height), GpuTexture.Depth(gl, width, height, comparing: false));
        picture = new RenderTarget(gl, pictureColour, pictureDepth);
        canvas = Samples == 0 ? picture : new RenderTarget(gl, width, height, Samples);
    }

    private void FreeCanvas()
    {
        if (canvas != picture)
            canvas?.Dispose();
        picture?.Dispose();
        pictureColour?.Dispose();
        pictureDepth?.Dispose();
    }

    /// <summary>Another library may have drawn in this context: takes nothing for granted.</summary>
    internal void PrepareState()
    {
        for (uint unit = 0; unit < 8; unit++)
            gl.BindSampler(unit, 0);
        gl.Disable(EnableCap.ScissorTest);
        gl.Disable(EnableCap.Blend);
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.FramebufferSrgb);
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.CullFace);
        gl.CullFace(TriangleFace.Back);
        gl.FrontFace(FrontFaceDirection.Ccw);
        gl.DepthFunc(DepthFunction.Lequal);
        gl.DepthMask(true);
        gl.ColorMask(true, true, true, true);
        gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        gl.PixelStore(PixelStoreParameter.PackRowLength, 0);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        gl.BindBuffer(BufferTargetARB.PixelUnpackBuffer, 0);
    }

    private void UpdateScene()
    {
        sun = Stage.Suns.LastOrDefault() ?? Sun.Default;
        var ground = Stage.Grounds.LastOrDefault();
        groundArea = ground?.Area ?? new(-23, -23, 46);
        bool repainted = !ReferenceEquals(ground?.Painting, paintedFrom);
        if (repainted)
        {
            painting?.Dispose();
            paintedFrom = ground?.Painting;
            painting = paintedFrom is null ? null : GpuTexture.From(gl, paintedFrom, mipmaps: true);
        }
        var changed = scenery.Update(groundArea, sun.Direction, Patient);
        if (repainted)
            changed.Add(new(new(-1000), new(1000)));

        foreach (var gone in tiles.Keys.Except(Stage.Cameras).ToArray())
        {
            tiles[gone].Dispose();
            tiles.Remove(gone);
        }
        if (changed.Count == 0)
            return;
        foreach (var (camera, cache) in tiles)
            cache.Invalidate(changed, camera);
    }

    private void DrawCamera(Camera camera)
    {
        var (x, y, width, height) = camera.PixelArea;
        if (width < 1 || height < 1)
            return;
        var viewProjection = camera.ViewProjection(width, height);
        bool keeps = KeepsScenery && camera.IsOrthographic;
        if (keeps)
            DrawKeptScenery(camera, camera.PlaneView(width, height), (int)height);
        // Painting a tile changes target and viewport.
        canvas!.Bind();
        gl.Viewport((int)x, (int)(canvas.Height - y - height), (uint)width, (uint)height);
        gl.Scissor((int)x, (int)(canvas.Height - y - height), (uint)width, (uint)height);
        gl.Enable(EnableCap.ScissorTest);
        gl.ColorMask(true, true, true, true);
        gl.ClearColor(0, 0, 0, 0);
        gl.StencilMask(0xFF);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        gl.Disable(EnableCap.ScissorTest);
        BindLight();
        if (keeps)
            sceneryPicture.Draw(camera, SetLight);
        else
            DrawSceneryAnew(camera, viewProjection);
        DrawBehindScenery(camera, viewProjection);
        gl.ColorMask(true, true, true, false); // From here on the picture is opaque, whatever is blended into it.

        FindMoving(camera, camera.PlaneView(width, height));
        DrawShadows(figures, viewProjection);
        DrawModels(figures, camera, viewProjection);
        if (Samples > 0)
            DrawOutlines(figures, viewProjection);
        else
            edges.Draw(canvas);
        DrawClouds(clouds, camera, viewProjection);
        DrawSprites(camera, viewProjection);
    }

    /// <summary>Looks for what moves within the camera's sight.</summary>
    private void FindMoving(Camera camera, Vector4 view)
    {
        edges.Begin();
        figures.Clear();
        clouds.Clear();
        foreach (var model in Stage.Models)
        {
            if (model.IsKept || model.Mesh is not { } mesh || model.Opacity <= 0 || (camera.Layers >> model.Node.Layer & 1) == 0)
                continue;
            bool isCloud = model.Role == ModelRole.Cloud;
            if (camera.IsOrthographic)
            {
                var bounds = mesh.Bounds.Transform(model.Node.WorldMatrix);
                var seen = SceneryTiles.InPlane(bounds, camera);
                float reach = bounds.Size.Y; // Of its shadow, and of arms that are stretched out.
                if (MathF.Abs(seen.X - view.X) > seen.Z + view.Z + reach || MathF.Abs(seen.Y - view.Y) > seen.W + view.W + reach)
                    continue;
                if (Samples == 0 && !isCloud && model.Opacity >= 1)
                    edges.Add(OnScreen(seen, view, camera));
            }
            (isCloud ? clouds : figures).Add(model);
        }
    }

    private Vector4 OnScreen(Vector4 seen, Vector4 view, Camera camera)
    {
        const float Room = 1.15f;
        var (left, top, width, height) = camera.PixelArea;
        float pixels = height / (view.W * 2);
        var middle = new Vector2(left + width / 2 + (seen.X - view.X) * pixels, canvas!.Height - top - height / 2 + (seen.Y - view.Y) * pixels);
        var half = new Vector2(seen.Z, seen.W) * pixels * Room + Vector2.One;
        return new(middle - half, (middle + half).X, (middle + half).Y);
    }

    private void BindLight()
    {
        scenery.ShadowMap.Bind(1);
        noise.Bind(2);
        scenery.Heights.Bind(3);
        (painting ?? meadow).Bind(4);
        gl.ActiveTexture(TextureUnit.Texture0);
    }

    private void SetLight(ShaderProgram program, Camera camera, Matrix4x4 viewProjection)
    {
        program.Use();
        program.Set("viewProjection", viewProjection);
        program.Set("toShadow", scenery.ToShadow);
        program.Set("time", (float)Time.Now);
        program.Set("sunDirection", sun.Direction);
        program.Set("sunColour", sun.Colour);
        program.Set("skyColour", sun.Sky);
        program.Set("bounceColour", sun.Bounce);
        program.Set("rimColour", sun.Rim);
        program.Set("towardsCamera", camera.TowardsEye);
        program.Set("groundArea", groundArea);
        program.Set("shadowMap", 1);
        program.Set("noise", 2);
        program.Set("heights", 3);
        program.Set("groundPainting", 4);
        if (Stage.Seas.LastOrDefault() is not { } water)
            return;
        program.Set("deepColour", water.Deep);
        program.Set("middleColour", water.Middle);
        program.Set("shallowColour", water.Shallow);
        program.Set("foamAmount", water.Foam);
    }
}
