/*
 * Turns the state of the stage into a finished picture, once for each call of Draw. Draw fits the
 * canvas to the window, resets the OpenGL state, brings the current place up to date in
 * UpdateScene and then runs DrawCamera for each camera, before the final picture goes to the
 * window. Within a camera the order matters: the backdrop comes first because it overwrites its
 * whole area, and shadows, models, clouds and sprites go on top. The methods share _canvas,
 * _place, _sun and _groundArea, so these must be settled before a camera is drawn.
 */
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
    /// <summary>Without a graphics card, a larger window shows the world enlarged from so many pixels.</summary>
    private const float MostPixels = 1280 * 720;

    private readonly GL _gl;
    private readonly MeshStore _meshes;
    private readonly SpriteBatch _sprites;
    private readonly GpuTexture _noise, _meadow;
    private readonly FinalPicture _finalPicture;
    private readonly FigureEdges _edges;
    private readonly StillPicture _standing;
    private readonly Background _background;
    /// <summary>
    /// Null where there is a graphics card, like _picked and _small; PaintScenery tests _picked
    /// before it touches _small.
    /// </summary>
    private readonly PlacedFigures? _placed;
    private readonly PickedFaces? _picked;
    private readonly ShaderProgram? _small;
    private readonly SceneryPicture _sceneryPicture;
    private readonly ShaderProgram _still, _swaying, _live, _skinned, _outline, _skinnedOutline, _shadow, _skinnedShadow, _cloud, _sea, _depth;
    private readonly Matrix4x4[] _bones = new Matrix4x4[Skeleton.MostBones];
    private readonly List<ModelView> _figures = [], _clouds = [];
    private readonly PictureTarget _picture;
    /// <summary>
    /// With Samples at 0 this is the very target inside _picture, otherwise a target of its own.
    /// </summary>
    private RenderTarget? _canvas;
    private KeptPlace _place;
    /// <summary>
    /// A home place that has been left, at rest until its ground is shown again or another home is
    /// left in its turn.
    /// </summary>
    private KeptPlace? _home;

    private Sun _sun = Sun.Default;
    /// <summary>
    /// X and Y are the low corner in world x and z, Z is the length of a side: this one reaches
    /// from -23 to 23 both ways.
    /// </summary>
    private Vector3 _groundArea = new(-23, -23, 46);

    public Renderer(Func<string, nint> findFunction)
    {
        _gl = GL.GetApi(findFunction);
        // A driver that gives no name matches none of the software renderers below and so counts
        // as a card.
        string card = _gl.GetStringS(StringName.Renderer) ?? "";
        // Without a graphics card each sample costs as much as a pixel.
        bool hasCard = !card.Contains("llvmpipe") && !card.Contains("softpipe") && !card.Contains("SwiftShader");
        // Samples and KeepsScenery are only starting values and may be set later. Whether _placed,
        // _picked and _small exist is decided here once and does not follow them.
        Samples = hasCard ? 4 : 0;
        KeepsScenery = !hasCard;
        _meshes = new MeshStore(_gl);
        _sprites = new SpriteBatch(_gl);
        _noise = Noise.Create(_gl);
        _meadow = Meadow(_gl);
        _picture = new PictureTarget(_gl);
        _finalPicture = new FinalPicture(_gl);
        _edges = new FigureEdges(_gl);
        _standing = new StillPicture(_gl);
        _background = new Background(_gl);
        _sceneryPicture = new SceneryPicture(_gl);
        _still = new(_gl, "model.vert", "model.frag");
        _placed = hasCard ? null : new(_gl);
        _picked = hasCard ? null : new(_gl, _meshes);
        _small = hasCard ? null : new(_gl, "model.vert", "placed.frag", "LIT");
        // The same shader files serve several programs, told apart by the words that follow the
        // file names.
        _live = new(_gl, "model.vert", "model.frag", "CLOUDS", "QUICK");
        _swaying = new(_gl, "model.vert", "model.frag", "CLOUDS");
        _skinned = new(_gl, "model.vert", "model.frag", "CLOUDS", "QUICK", "SKINNED");
        _outline = new(_gl, "model.vert", "outline.frag", "HULL");
        _skinnedOutline = new(_gl, "model.vert", "outline.frag", "HULL", "SKINNED");
        _shadow = new(_gl, "model.vert", "shadow.frag", "FLAT");
        _skinnedShadow = new(_gl, "model.vert", "shadow.frag", "FLAT", "SKINNED");
        _cloud = new(_gl, "cloud.vert", "cloud.frag");
        _sea = new(_gl, "model.vert", "sea.frag");
        _depth = new(_gl, "model.vert", "depth.frag");
        // Has to come after the mesh store and the depth program, which it is given. It serves
        // until UpdateScene finds that it does not match the ground on the stage.
        _place = new KeptPlace(_gl, _meshes, _depth, null);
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

    internal GL Gl => _gl;

    internal MeshStore Meshes => _meshes;

    /// <summary>Draws a frame onto the screen.</summary>
    public void Draw(int width, int height)
    {
        Screen.Size = new(width, height);
        // The interface keeps every pixel; so do pictures, for which nobody waits.
        float share = KeepsScenery && !Patient ? MathF.Min(1, MathF.Sqrt(MostPixels / (width * height))) : 1;
        // The square root spreads the saving over both sides: 1920 by 1080 has 2.25 times the
        // pixels allowed, so the share is 2/3 and the canvas 1280 by 720. A window of 800 by 600
        // would give more than 1 and is held at 1.
        var (across, down) = ((int)MathF.Round(width * share), (int)MathF.Round(height * share));
        if (_canvas is null || _canvas.Width != across || _canvas.Height != down || _canvas.Samples != Samples)
            CreateCanvas(across, down);
        // Comes before UpdateScene, which may already draw into the shadow map and relies on this
        // state.
        PrepareState();
        // The old action holds the camera of the last frame. DrawBackdrop sets a new one only
        // where a picture of the sea is kept.
        _drawAhead = null;
        UpdateScene();
        // Updating the scene may have left the target of the shadow map bound.
        _canvas!.Bind();
        if (!Stage.Cameras.Exists(FillsWindow))
        {
            // Without a camera that covers the whole canvas, parts of it could still show the last
            // frame. The still picture goes too, as it serves only a lone camera that fills the
            // window.
            _gl.ClearColor(0.16f, 0.44f, 0.62f, 1);
            _gl.Clear(ClearBufferMask.ColorBufferBit);
            _standing.Forget();
        }
        // The sort is stable, so cameras with the same DrawOrder keep their order on the stage.
        foreach (var camera in Stage.Cameras.OrderBy(camera => camera.DrawOrder))
            DrawCamera(camera);

        // DrawCamera leaves the writing of alpha switched off.
        _gl.ColorMask(true, true, true, true);
        // With samples the canvas must first be resolved into the plain target that the final
        // picture reads. Without them both are the same target and there is nothing to copy.
        if (_canvas != _picture.Target)
            _canvas.CopyTo(_picture.Target.Id, ClearBufferMask.ColorBufferBit);
        _finalPicture.Draw(_picture.Colour, width, height);
        _meshes.EndFrame();
    }

    /// <summary>Draws the world once for a picture of any size.</summary>
    internal unsafe SKImage Picture(int width, int height)
    {
        // Draw overwrites Screen.Size, so that is saved together with the two settings changed
        // here.
        var (window, isKept, isPatient) = (Screen.Size, KeepsScenery, Patient);
        // What is kept fits the window.
        (KeepsScenery, Patient) = (false, true);
        // With KeepsScenery off the share in Draw is 1, so the target has exactly width by height
        // pixels, which the reading below counts on. The next ordinary frame sees the other size
        // and makes its canvas anew.
        Draw(width, height);
        (Screen.Size, KeepsScenery, Patient) = (window, isKept, isPatient);

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _picture.Target.Id);
        // OpenGL begins with the lowest line.
        for (int line = 0; line < height; line++)
            _gl.ReadPixels(0, height - 1 - line, (uint)width, 1, PixelFormat.Rgba,
                PixelType.UnsignedByte, (byte*)bitmap.GetPixels() + (long)line * bitmap.RowBytes);
        // Lets Skia share the pixels with the image instead of copying them; the image keeps them
        // alive after the bitmap is disposed.
        bitmap.SetImmutable();
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>
    /// The canvas is let go before _picture, which may own it, and _gl goes last because the others
    /// need it to free what they hold.
    /// </summary>
    public void Dispose()
    {
        _place.Dispose();
        _home?.Dispose();
        FreeCanvas();
        _picture.Dispose();
        _edges.Dispose();
        _standing.Dispose();
        _gl.Dispose();
    }

    private void CreateCanvas(int width, int height)
    {
        FreeCanvas();
        _picture.Resize(width, height);
        _canvas = Samples == 0 ? _picture.Target : new RenderTarget(_gl, width, height, Samples);
    }

    /// <summary>
    /// Only a canvas with samples is disposed here, since one without belongs to _picture. A null
    /// canvas fails the comparison and simply stays null.
    /// </summary>
    private void FreeCanvas()
    {
        if (_canvas?.Samples > 0)
            _canvas.Dispose();
        _canvas = null;
    }

    /// <summary>Another library may have drawn in this context: takes nothing for granted.</summary>
    internal void PrepareState()
    {
        // A sampler object left on a unit would override the filtering and comparing set on the
        // texture itself.
        for (uint unit = 0; unit < 8; unit++)
            _gl.BindSampler(unit, 0);
        _gl.Disable(EnableCap.ScissorTest);
        _gl.Disable(EnableCap.Blend);
        _gl.Disable(EnableCap.StencilTest);
        // Clearing obeys the write masks, so stencil, depth and colour masks are all opened here
        // for the clears that follow.
        _gl.StencilMask(0xFF);
        _gl.ClearStencil(0);
        _gl.Disable(EnableCap.FramebufferSrgb);
        _gl.Enable(EnableCap.DepthTest);
        _gl.Enable(EnableCap.CullFace);
        _gl.CullFace(TriangleFace.Back);
        _gl.FrontFace(FrontFaceDirection.Ccw);
        _gl.DepthFunc(DepthFunction.Lequal);
        _gl.DepthMask(true);
        _gl.ColorMask(true, true, true, true);
        _gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        // A leftover row length would skew uploads and reads, and a bound unpack buffer would turn
        // the pointers given to uploads into offsets within it.
        _gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        _gl.PixelStore(PixelStoreParameter.PackRowLength, 0);
        _gl.PixelStore(PixelStoreParameter.PackAlignment, 4);
        _gl.BindBuffer(BufferTargetARB.PixelUnpackBuffer, 0);
    }

    /// <summary>
    /// Where the stage has several suns or grounds, the last one counts. The place is switched
    /// before its scenery is updated, so that changes are recorded in the place now shown.
    /// </summary>
    private void UpdateScene()
    {
        _sun = Stage.Suns.LastOrDefault() ?? Sun.Default;
        var ground = Stage.Grounds.LastOrDefault();
        _groundArea = ground?.Area ?? new(-23, -23, 46);
        if (!_place.IsOf(ground))
            GoTo(ground);
        _place.PassTilesOn();
        var changed = _place.Scenery.Update(_groundArea, _sun.Direction, Patient);
        if (changed.Count == 0)
            return;
        // The boxes already include the shadows, and each camera has its own tiles, so each cache
        // is told.
        foreach (var (camera, cache) in _place.Tiles)
            cache.Invalidate(changed, camera);
    }

    /// <summary>
    /// Leaving home H for a room R puts H to rest in _home and builds R. Going from R to a room S
    /// disposes R and leaves H waiting; going back to H disposes R and takes H out of _home with
    /// its tiles and shadows still there.
    /// </summary>
    private void GoTo(Ground? ground)
    {
        if (_place.IsHome)
        {
            _home?.Dispose();
            _home = _place;
            _home.Rest();
        }
        else
        {
            _place.Dispose();
        }
        if (_home?.IsOf(ground) == true)
            (_place, _home) = (_home, null);
        else
            _place = new KeptPlace(_gl, _meshes, _depth, ground);
    }

    /// <summary>The part of the canvas that a camera fills.</summary>
    private (float X, float Y, float Width, float Height) AreaOf(Camera camera)
    {
        // The viewport is in fractions of the canvas: (0.5, 0, 0.5, 1) on 1280 by 720 gives x 640,
        // y 0, width 640 and height 720. Here y counts from the top.
        var part = camera.Viewport;
        return (part.X * _canvas!.Width, part.Y * _canvas.Height, part.Z * _canvas.Width, part.W * _canvas.Height);
    }

    private void DrawCamera(Camera camera)
    {
        var (x, y, width, height) = AreaOf(camera);
        if (width < 1 || height < 1)
            return;
        var viewProjection = camera.ViewProjection(width, height);
        var view = camera.PlaneView(width, height);
        // Turns y round for OpenGL, which counts from the bottom: y 0 with height 360 on a canvas
        // of 720 becomes 360, the upper half.
        var area = new Vector4(x, _canvas!.Height - y - height, width, height);
        FindMoving(camera, view);
        var placing = PlaceFigures(camera, viewProjection, area);
        DrawBackdrop(camera, view, viewProjection, area);
        _gl.ColorMask(true, true, true, false); // From here on the picture is opaque, whatever is blended into it.

        // Waited for only after the backdrop, so that placing can go on while that is drawn. Null
        // means that none was begun, and the calls below are then given null.
        var placed = placing?.GetAwaiter().GetResult();
        if (placed is not null)
            Remember(placed, area);
        DrawShadows(_figures, viewProjection, placed);
        DrawModels(_figures, camera, viewProjection, placed);
        if (Samples > 0)
            DrawOutlines(_figures, viewProjection);
        DrawClouds(_clouds, camera, viewProjection);
        if (Samples == 0)
        {
            // Samples is 0 here, so _picture holds what has just been drawn. Aim then restores the
            // viewport of this camera for the sprites.
            _edges.Draw(_picture);
            Aim(area);
        }
        DrawSprites(camera, viewProjection, view);
    }

    private void Aim(Vector4 area) => _gl.Viewport((int)area.X, (int)area.Y, (uint)area.Z, (uint)area.W);

    /// <summary>
    /// The units 1 to 4 must agree with the numbers that SetLight gives the programs. The shadow
    /// map and heights can be replaced during an update, so they are fetched from the scenery each
    /// time.
    /// </summary>
    private void BindLight()
    {
        _place.Scenery.ShadowMap.Bind(1);
        _noise.Bind(2);
        _place.Scenery.Heights.Bind(3);
        (_place.Painting ?? _meadow).Bind(4);
        _gl.ActiveTexture(TextureUnit.Texture0);
    }

    /// <summary>
    /// Leaves the program in use, so callers can go on setting values of their own. The textures it
    /// names are bound by BindLight.
    /// </summary>
    private void SetLight(ShaderProgram program, Camera camera, Matrix4x4 viewProjection)
    {
        program.Use();
        program.Set("viewProjection", viewProjection);
        program.Set("toShadow", _place.Scenery.ToShadow);
        program.Set("time", (float)Time.Now);
        program.Set("sunDirection", _sun.Direction);
        program.Set("sunColour", _sun.Colour);
        program.Set("skyColour", _sun.Sky);
        program.Set("bounceColour", _sun.Bounce);
        program.Set("rimColour", _sun.Rim);
        program.Set("towardsCamera", camera.TowardsEye);
        program.Set("groundArea", _groundArea);
        program.Set("shadowMap", 1);
        program.Set("noise", 2);
        program.Set("heights", 3);
        program.Set("groundPainting", 4);
        // The last sea counts. Without one the water values keep what they had, and no sea is
        // drawn with them.
        if (Stage.Seas.LastOrDefault() is not { } water)
            return;
        program.Set("deepColour", water.Deep);
        program.Set("middleColour", water.Middle);
        program.Set("shallowColour", water.Shallow);
        program.Set("foamAmount", water.Foam);
    }
}
