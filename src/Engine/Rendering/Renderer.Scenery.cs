using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

// What stands still, and the sea.
public sealed partial class Renderer
{
    private void DrawKeptScenery(Camera camera, Vector4 view, int height)
    {
        var sight = (camera.TowardsEye, camera.Layers);
        if (!tiles.TryGetValue(camera, out var cache) || cache.Sight != sight)
        {
            cache?.Dispose(); // Seen from elsewhere nothing of it fits.
            tiles[camera] = cache = new SceneryTiles(gl, (part, target) => PaintScenery(camera, part, target)) { Sight = sight };
        }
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
        background.Draw(camera.Background); // At the far end: where there is sea, nothing of it is left to draw.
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
}
