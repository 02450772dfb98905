using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;
using Velmor.Engine.Rendering.Views;

namespace Velmor.Engine.Rendering;

/// <summary>Everything that stands still, with what is worked out from it: its shadows, its heights and the shore.</summary>
internal sealed class Scenery
{
    private const int ShadowSize = 2048;

    private readonly GL gl;
    private readonly MeshStore meshes;
    private readonly ShaderProgram depthProgram;
    private readonly RenderTarget shadowTarget;
    private readonly Dictionary<ModelView, KeptModel> models = [];
    private Vector3 measuredArea;
    private Vector3 measuredSun;

    public Scenery(GL gl, MeshStore meshes)
    {
        this.gl = gl;
        this.meshes = meshes;
        depthProgram = new ShaderProgram(gl, "model.vert", "depth.frag");
        ShadowMap = GpuTexture.Depth(gl, ShadowSize, ShadowSize, comparing: true);
        shadowTarget = new RenderTarget(gl, null, ShadowMap);
        Heights = GpuTexture.Values(gl, 1, 1, [0, 0, 9]);
    }

    public IEnumerable<KeptModel> Models => models.Values;

    public GpuTexture ShadowMap { get; }

    public GpuTexture Heights { get; private set; }

    /// <summary>From the world to the shadow map.</summary>
    public Matrix4x4 ToShadow { get; private set; }

    /// <summary>Looks for changes; answers the boxes that look different now, together with their shadows.</summary>
    public List<Bounds> Update(Vector3 area, Vector3 sun)
    {
        var changed = new List<Bounds>();
        var gone = models.Count > 0 ? new HashSet<ModelView>(models.Keys) : null;
        foreach (var view in Stage.Models)
        {
            if (!view.IsKept)
                continue;
            gone?.Remove(view);
            models.TryGetValue(view, out var old);
            if (old?.Shows(view) == true || KeptModel.Of(view) is not { } model)
                continue;
            if (old is not null)
                changed.Add(old.Bounds);
            models[view] = model;
            changed.Add(model.Bounds);
        }
        foreach (var view in gone ?? [])
        {
            if (models.Remove(view, out var model))
                changed.Add(model.Bounds);
        }
        if (changed.Count == 0 && area == measuredArea && sun == measuredSun)
            return changed;

        if (area != measuredArea || sun != measuredSun)
            changed = [new(new(-1000), new(1000))];
        (measuredArea, measuredSun) = (area, sun);
        DrawShadows(area, sun);
        MeasureHeights(area);
        return changed.ConvertAll(bounds => WithShadow(bounds, sun));
    }

    private static Bounds WithShadow(Bounds bounds, Vector3 sun)
    {
        var reach = -sun * (MathF.Max(0, bounds.Max.Y) / sun.Y);
        var soft = new Vector3(1.5f);
        return new(Vector3.Min(bounds.Min, bounds.Min + reach) - soft, Vector3.Max(bounds.Max, bounds.Max + reach) + soft);
    }

    private void DrawShadows(Vector3 area, Vector3 sun)
    {
        var middle = new Vector3(area.X + area.Z / 2, 0, area.Y + area.Z / 2);
        // Depth runs from 0 to 1 here and from -1 to 1 in OpenGL.
        ToShadow = Matrix4x4.CreateLookAt(middle + sun * 60, middle, Vector3.UnitY)
            * Matrix4x4.CreateOrthographic(area.Z * 0.96f, area.Z * 0.80f, 10, 110)
            * new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);
        shadowTarget.Bind();
        gl.Enable(EnableCap.DepthTest);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(1.5f, 2);
        gl.Clear(ClearBufferMask.DepthBufferBit);
        depthProgram.Use();
        depthProgram.Set("viewProjection", ToShadow);
        foreach (var model in models.Values)
        {
            depthProgram.Set("world", model.World);
            meshes.Draw(model.Mesh, asShadow: true);
        }
        gl.Disable(EnableCap.PolygonOffsetFill);
    }

    private void MeasureHeights(Vector3 area)
    {
        var map = new HeightMap(area);
        foreach (var model in models.Values)
            map.Add(model.Mesh, model.World, model.Role == ModelRole.Land);
        Heights.Dispose();
        Heights = GpuTexture.Values(gl, HeightMap.Size, HeightMap.Size, map.ToValues());
    }
}
