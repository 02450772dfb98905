using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

// What stands still, and the sea.
public sealed partial class Renderer
{
    private SceneryTiles? _lastTiles;
    private Action? _drawAhead;
    private bool _rollsOn;

    /// <summary>
    /// Draws some of what the next frame shows. Without a graphics card that goes on beside the program, as soon as it has
    /// shown this one.
    /// </summary>
    public void DrawAhead()
    {
        if (_drawAhead is null)
            return;
        PrepareState();
        _drawAhead();
        _gl.Flush();
    }

    /// <summary>Draws what stands still, from what is kept of it where that is quicker, and all behind it.</summary>
    private void DrawBackdrop(Camera camera, Vector4 view, Matrix4x4 viewProjection, Vector4 area)
    {
        bool keeps = KeepsScenery && camera.IsOrthographic, hasSeaPicture = keeps && !Patient && Stage.Seas.Count > 0;
        if (keeps)
            DrawKeptScenery(camera, view, (int)area.W);
        if (hasSeaPicture)
            _place.Sea.Follow(camera.TowardsEye, view, new(area.Z, area.W), part => PaintSea(part, camera));
        if (hasSeaPicture && Samples == 0 && Stage.Cameras.Count == 1 && FillsWindow(camera))
        {
            _standing.Show(_canvas!, HasRested(camera), DrawKept);
        }
        else
        {
            _standing.Forget();
            // Painting a tile changes target and viewport.
            _canvas!.Bind();
            Aim(area);
            DrawStanding(camera, viewProjection, area, keeps, hasSeaPicture);
        }
        // Drivers without a graphics card fill pixels beside the program, but only begin when told to.
        _gl.Flush();
        // They take but a few pictures at a time, and then hold up the program: so one or the other.
        _rollsOn = !_rollsOn;
        if (hasSeaPicture)
            _drawAhead = _rollsOn ? () => _place.Sea.RollOn(part => PaintSea(part, camera)) : () => _standing.Renew(DrawKept);

        void DrawKept()
        {
            BindLight();
            _sceneryPicture.Draw(camera, viewProjection, area.W, _place.Sea, SetLight);
        }
    }

    private static bool FillsWindow(Camera camera) => camera.Viewport == new Vector4(0, 0, 1, 1);

    /// <summary>Draws what stands still and all behind it.</summary>
    private void DrawStanding(Camera camera, Matrix4x4 viewProjection, Vector4 area, bool keeps, bool hasSeaPicture)
    {
        _gl.Scissor((int)area.X, (int)area.Y, (uint)area.Z, (uint)area.W);
        _gl.Enable(EnableCap.ScissorTest);
        _gl.ColorMask(true, true, true, true);
        _gl.ClearColor(0, 0, 0, 0);
        _gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit | ClearBufferMask.StencilBufferBit);
        BindLight();
        if (keeps)
            _sceneryPicture.Draw(camera, viewProjection, area.W, hasSeaPicture ? _place.Sea : null, SetLight);
        else
            DrawSceneryAnew(camera, viewProjection);
        if (!hasSeaPicture)
            DrawBehindScenery(camera, viewProjection);
        _gl.Disable(EnableCap.ScissorTest);
    }

    private void DrawKeptScenery(Camera camera, Vector4 view, int height)
    {
        var sight = (camera.TowardsEye, camera.Layers);
        if (!_place.Tiles.TryGetValue(camera, out var cache) || cache.Sight != sight)
        {
            cache?.Dispose(); // Seen from elsewhere nothing of it fits.
            _place.Tiles[camera] = cache = new SceneryTiles(_gl, PaintScenery) { Camera = camera, Sight = sight };
        }
        var whole = SceneryTiles.InPlane(
            new(new(_groundArea.X, -1, _groundArea.Y), new(_groundArea.X + _groundArea.Z, 6, _groundArea.Y + _groundArea.Z)), camera);
        _sceneryPicture.Begin(view);
        if (!cache.Show(view, height, whole, Patient, _sceneryPicture.Add))
            _sceneryPicture.AddOpenSea();
    }

    /// <summary>Whether the camera still sees what it saw in the last frame.</summary>
    private bool HasRested(Camera camera)
    {
        var (last, now) = (_lastTiles, _place.Tiles[camera]);
        _lastTiles = now;
        return now == last && now.Rests;
    }

    /// <summary>Draws what stands still, with the sea left open.</summary>
    private void PaintScenery(Camera camera, Vector4 view, RenderTarget target)
    {
        target.Bind();
        _gl.ColorMask(true, true, true, true);
        _gl.ClearColor(0, 0, 0, 0);
        _gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        _gl.Enable(EnableCap.DepthTest);
        _gl.DepthMask(true);
        BindLight();
        var projection = camera.PlaneProjection(view);
        HideWhatIsUnderWater(projection);
        SetLight(_still, camera, projection);
        var places = new ScreenPlaces(projection, new(target.Width, target.Height), target.Samples, _sun.Direction, (float)Time.Now);
        _picked?.Begin();
        foreach (var model in _place.Scenery.Models)
        {
            var seen = SceneryTiles.InPlane(model.Bounds, camera);
            if (MathF.Abs(seen.X - view.X) > seen.Z + view.Z || MathF.Abs(seen.Y - view.Y) > seen.W + view.W || (camera.Layers >> model.Layer & 1) == 0)
                continue;
            if (_picked is null)
                DrawStill(_still, model);
            else
                _picked.Add(model, places);
        }
        if (_picked is null)
            return;
        _picked.Draw(small: false, model => Prepare(_still, model));
        SetLight(_small!, camera, projection);
        _picked.Draw(small: true, model => Prepare(_small!, model));
    }

    private void DrawSceneryAnew(Camera camera, Matrix4x4 viewProjection)
    {
        HideWhatIsUnderWater(viewProjection);
        SetLight(_swaying, camera, viewProjection);
        foreach (var model in _place.Scenery.Models)
        {
            if ((camera.Layers >> model.Layer & 1) != 0)
                DrawStill(_swaying, model);
        }
    }

    private void HideWhatIsUnderWater(Matrix4x4 viewProjection)
    {
        if (Stage.Seas.Count == 0)
            return;
        _gl.ColorMask(false, false, false, false);
        _gl.Enable(EnableCap.PolygonOffsetFill); // A little deeper than the water that is drawn over it later.
        _gl.PolygonOffset(1, 1);
        DrawSeaPlane(_depth, viewProjection);
        _gl.Disable(EnableCap.PolygonOffsetFill);
        _gl.ColorMask(true, true, true, true);
    }

    /// <summary>Fills what the scenery leaves open with the sea or, without one, with the background.</summary>
    private void DrawBehindScenery(Camera camera, Matrix4x4 viewProjection)
    {
        _gl.Enable(EnableCap.Blend);
        _gl.BlendFunc(BlendingFactor.OneMinusDstAlpha, BlendingFactor.One);
        if (Stage.Seas.Count > 0)
        {
            SetLight(_sea, camera, viewProjection);
            DrawSeaPlane(_sea, viewProjection);
        }
        _background.Draw(camera.Background); // At the far end: where there is sea, nothing of it is left to draw.
        _gl.Disable(EnableCap.Blend);
    }

    private void PaintSea(Vector4 part, Camera camera)
    {
        BindLight();
        var projection = camera.PlaneProjection(part);
        SetLight(_sea, camera, projection);
        DrawSeaPlane(_sea, projection);
    }

    private static unsafe GpuTexture Meadow(GL gl)
    {
        uint grass = new Rgb(0.49f, 0.73f, 0.26f).Packed;
        return GpuTexture.Colour(gl, 1, 1, &grass);
    }

    private void DrawStill(ShaderProgram program, KeptModel model)
    {
        Prepare(program, model);
        _meshes.Draw(model.Mesh);
    }

    private static void Prepare(ShaderProgram program, KeptModel model)
    {
        program.Set("world", model.World);
        program.Set("tint", model.Tint);
        program.Set("opacity", 1f);
    }

    private void DrawSeaPlane(ShaderProgram program, Matrix4x4 projection)
    {
        program.Use();
        program.Set("viewProjection", projection);
        program.Set("world", Matrix4x4.CreateTranslation(_groundArea.X + _groundArea.Z / 2, 0, _groundArea.Y + _groundArea.Z / 2));
        _meshes.Draw(SeaPlane.Mesh);
    }
}
