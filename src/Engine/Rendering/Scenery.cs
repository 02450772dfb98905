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
    private readonly List<Bounds> unmeasured = [];
    private List<Bounds> measured = [];
    private Task<float[]>? measuring;
    private Vector3 shownArea, shownSun;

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

    /// <summary>
    /// Looks for changes; answers the boxes that look different now, together with their shadows.
    /// Heights are measured beside the game and count a little later, unless <paramref name="patient"/>.
    /// </summary>
    public List<Bounds> Update(Vector3 area, Vector3 sun, bool patient)
    {
        var changed = FindChanges(out bool landChanged);
        patient |= landChanged; // Another scene: nobody should see its sea run along the old shore.
        if (area != shownArea || sun != shownSun)
        {
            (shownArea, shownSun) = (area, sun);
            changed.Add(new(new(-1000), new(1000)));
        }
        if (changed.Count > 0)
        {
            DrawShadows(area, sun);
            changed = changed.ConvertAll(bounds => WithShadow(bounds, sun));
            unmeasured.AddRange(changed);
        }
        MeasureHeights(area, patient, changed);
        return changed;
    }

    private List<Bounds> FindChanges(out bool landChanged)
    {
        landChanged = false;
        var changed = new List<Bounds>();
        var gone = new HashSet<ModelView>(models.Keys);
        foreach (var view in Stage.Models)
        {
            if (!view.IsKept)
                continue;
            gone.Remove(view);
            models.TryGetValue(view, out var old);
            if (old?.Shows(view) == true || KeptModel.Of(view) is not { } model)
                continue;
            if (old is not null)
                changed.Add(old.Bounds);
            landChanged |= model.Role == ModelRole.Land;
            models[view] = model;
            changed.Add(model.Bounds);
        }
        foreach (var view in gone)
        {
            models.Remove(view, out var model);
            landChanged |= model!.Role == ModelRole.Land;
            changed.Add(model.Bounds);
        }
        return changed;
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

    private void MeasureHeights(Vector3 area, bool patient, List<Bounds> changed)
    {
        do
        {
            if (measuring is not null && (patient || measuring.IsCompleted))
            {
                Heights.Dispose();
                Heights = GpuTexture.Values(gl, HeightMap.Size, HeightMap.Size, measuring.Result);
                measuring = null;
                changed.AddRange(measured);
            }
            if (measuring is null && unmeasured.Count > 0)
            {
                measured = [.. unmeasured];
                unmeasured.Clear();
                KeptModel[] standing = [.. models.Values];
                measuring = Task.Run(() => HeightMap.Measure(standing, area));
            }
        }
        while (patient && measuring is not null);
    }
}
