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
public sealed class Renderer : IDisposable
{
    private readonly GL gl;
    private readonly MeshStore meshes;
    private readonly Scenery scenery;
    private readonly SpriteBatch sprites;
    private readonly GpuTexture noise, meadow;
    private readonly Vignette vignette;
    private readonly Background background;
    private readonly SceneryPicture sceneryPicture;
    private readonly ShaderProgram still, swaying, live, skinned, outline, skinnedOutline, shadow, skinnedShadow, cloud, sea, depth;
    private readonly Dictionary<Camera, SceneryTiles> tiles = [];
    private readonly Matrix4x4[] bones = new Matrix4x4[Skeleton.MostBones];
    private RenderTarget? canvas;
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
        vignette = new Vignette(gl);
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
        {
            canvas?.Dispose();
            canvas = new RenderTarget(gl, width, height, Samples);
        }
        PrepareState();
        UpdateScene();

        canvas.Bind();
        gl.ClearColor(0.16f, 0.44f, 0.62f, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        foreach (var camera in Stage.Cameras.OrderBy(camera => camera.DrawOrder))
            DrawCamera(camera);

        gl.Viewport(0, 0, (uint)width, (uint)height);
        gl.ColorMask(true, true, true, false);
        vignette.Draw();
        gl.ColorMask(true, true, true, true);
        canvas.CopyTo(0, ClearBufferMask.ColorBufferBit);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, 0);
        meshes.EndFrame();
    }

    public void Dispose()
    {
        foreach (var cache in tiles.Values)
            cache.Dispose();
        canvas?.Dispose();
        gl.Dispose();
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

        var moving = Stage.Models.Where(view => !view.IsKept && view.Mesh is not null && (camera.Layers >> view.Node.Layer & 1) != 0).ToLookup(view => view.Role == ModelRole.Cloud);
        DrawShadows(moving[false], viewProjection);
        DrawModels(moving[false], camera, viewProjection);
        DrawOutlines(moving[false], viewProjection);
        DrawClouds(moving[true], camera, viewProjection);
        DrawSprites(camera, viewProjection);
    }

    private void DrawKeptScenery(Camera camera, Vector4 view, int height)
    {
        if (!tiles.TryGetValue(camera, out var cache))
            tiles[camera] = cache = new SceneryTiles(gl, (part, target) => PaintScenery(camera, part, target));
        var whole = SceneryTiles.InPlane(new(new(groundArea.X, -1, groundArea.Y), new(groundArea.X + groundArea.Z, 6, groundArea.Y + groundArea.Z)), camera);
        sceneryPicture.Begin(view);
        cache.Show(view, height, whole, Patient, sceneryPicture.Add);
    }

    /// <summary>Draws what stands still, with the sea left open.</summary>
    private void PaintScenery(Camera camera, Vector4 view, RenderTarget target)
    {
        target.Bind();
        gl.ColorMask(true, true, true, true);
        gl.ClearColor(0, 0, 0, 0);
        gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthMask(true);
        BindLight();
        var projection = camera.PlaneProjection(view);
        HideWhatIsUnderWater(projection);
        SetLight(still, camera, projection);
        foreach (var model in scenery.Models)
        {
            var seen = SceneryTiles.InPlane(model.Bounds, camera);
            if (MathF.Abs(seen.X - view.X) > seen.Z + view.Z || MathF.Abs(seen.Y - view.Y) > seen.W + view.W || (camera.Layers >> model.Layer & 1) == 0)
                continue;
            DrawStill(still, model);
        }
    }

    private void DrawSceneryAnew(Camera camera, Matrix4x4 viewProjection)
    {
        HideWhatIsUnderWater(viewProjection);
        SetLight(swaying, camera, viewProjection);
        foreach (var model in scenery.Models)
        {
            if ((camera.Layers >> model.Layer & 1) != 0)
                DrawStill(swaying, model);
        }
    }

    private void HideWhatIsUnderWater(Matrix4x4 viewProjection)
    {
        if (Stage.Seas.Count == 0)
            return;
        gl.ColorMask(false, false, false, false);
        gl.Enable(EnableCap.PolygonOffsetFill); // A little deeper than the water that is drawn over it later.
        gl.PolygonOffset(1, 1);
        DrawSeaPlane(depth, viewProjection);
        gl.Disable(EnableCap.PolygonOffsetFill);
        gl.ColorMask(true, true, true, true);
    }

    /// <summary>Fills what the scenery leaves open with the sea or, without one, with the background.</summary>
    private void DrawBehindScenery(Camera camera, Matrix4x4 viewProjection)
    {
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.OneMinusDstAlpha, BlendingFactor.One);
        if (Stage.Seas.Count > 0)
        {
            SetLight(sea, camera, viewProjection);
            DrawSeaPlane(sea, viewProjection);
        }
        background.Draw(camera.Background);
        gl.Disable(EnableCap.Blend);
    }

    private void DrawStill(ShaderProgram program, KeptModel model)
    {
        program.Set("world", model.World);
        program.Set("tint", model.Tint);
        program.Set("opacity", 1f);
        meshes.Draw(model.Mesh);
    }

    private void DrawSeaPlane(ShaderProgram program, Matrix4x4 projection)
    {
        program.Use();
        program.Set("viewProjection", projection);
        program.Set("world", Matrix4x4.CreateTranslation(groundArea.X + groundArea.Z / 2, 0, groundArea.Y + groundArea.Z / 2));
        meshes.Draw(SeaPlane.Mesh);
    }

    private void DrawShadows(IEnumerable<ModelView> views, Matrix4x4 viewProjection)
    {
        gl.Enable(EnableCap.StencilTest); // Darkens each place once, however many parts lie over it.
        gl.StencilFunc(StencilFunction.Notequal, 1, 0xFF);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Replace);
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.DstColor, BlendingFactor.Zero);
        gl.DepthMask(false);
        ForEach(views.Where(view => view.CastsShadow), shadow, skinnedShadow, program =>
        {
            program.Set("viewProjection", viewProjection);
            program.Set("sunDirection", sun.Direction);
            program.Set("time", (float)Time.Now);
        }, (view, program) =>
        {
            program.Set("shadowHeight", view.ShadowHeight ?? view.Node.WorldPosition.Y);
            meshes.Draw(view.Mesh!, asShadow: true);
        });
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
        gl.Disable(EnableCap.StencilTest);
    }

    private void DrawModels(IEnumerable<ModelView> views, Camera camera, Matrix4x4 viewProjection)
    {
        gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        ForEach(views.OrderByDescending(view => view.Opacity), live, skinned, program => SetLight(program, camera, viewProjection), (view, program) =>
        {
            if (view.Opacity <= 0)
                return;
            if (view.Opacity < 1)
                gl.Enable(EnableCap.Blend);
            program.Set("tint", view.Tint);
            program.Set("opacity", view.Opacity);
            meshes.Draw(view.Mesh!);
        });
        gl.Disable(EnableCap.Blend);
    }

    private void DrawOutlines(IEnumerable<ModelView> views, Matrix4x4 viewProjection)
    {
        gl.CullFace(TriangleFace.Front);
        ForEach(views.Where(view => view.Outlined && view.Opacity >= 1), outline, skinnedOutline, program =>
        {
            program.Set("viewProjection", viewProjection);
            program.Set("outlineWidth", 0.028f);
            program.Set("time", (float)Time.Now);
        }, (view, _) => meshes.Draw(view.Mesh!));
        gl.CullFace(TriangleFace.Back);
    }

    private void DrawClouds(IEnumerable<ModelView> views, Camera camera, Matrix4x4 viewProjection)
    {
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthMask(false); // Far ones first, each fading into those behind it.
        ForEach(views.OrderBy(view => Vector3.Dot(view.Node.WorldPosition, camera.TowardsEye)), cloud, cloud, program => SetLight(program, camera, viewProjection), (view, program) =>
        {
            program.Set("opacity", view.Opacity);
            meshes.Draw(view.Mesh!);
        });
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
    }

    private void DrawSprites(Camera camera, Matrix4x4 viewProjection)
    {
        gl.Enable(EnableCap.Blend);
        gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        gl.DepthMask(false);
        gl.Disable(EnableCap.CullFace);
        sprites.Begin(viewProjection, camera.Right, camera.Up, camera.TowardsEye);
        foreach (var view in Stage.Sprites)
        {
            if ((camera.Layers >> view.Node.Layer & 1) != 0)
                view.Draw(sprites);
        }
        sprites.Flush();
        gl.Enable(EnableCap.CullFace);
        gl.DepthMask(true);
        gl.Disable(EnableCap.Blend);
    }

    /// <summary>Draws models without bones first, then those with them: few changes of program.</summary>
    private void ForEach(IEnumerable<ModelView> views, ShaderProgram plain, ShaderProgram withBones, Action<ShaderProgram> prepare, Action<ModelView, ShaderProgram> draw)
    {
        ShaderProgram? current = null;
        foreach (var view in views.OrderBy(view => view.Skeleton is null ? 0 : 1))
        {
            var program = view.Skeleton is null ? plain : withBones;
            if (program != current)
            {
                current = program;
                program.Use();
                prepare(program);
            }
            if (view.Skeleton is { } skeleton)
            {
                skeleton.Pose(view.Motion, bones);
                for (int i = 0; i < skeleton.Bones; i++)
                    bones[i] *= view.Node.WorldMatrix;
                program.Set("bones", bones.AsSpan(0, skeleton.Bones));
            }
            else
            {
                program.Set("world", view.Node.WorldMatrix);
            }
            draw(view, program);
        }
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
