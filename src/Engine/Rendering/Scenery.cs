/*
 * Keeps a copy of how the still models look and compares it with the stage in each Update. A
 * change has the touched part of the shadow map redrawn at once, while heights are measured in a
 * task and uploaded by a later Update, or by the same one if it is patient. Update therefore may
 * answer boxes twice for one change, and the caller has to redraw both times. Only one measurement
 * runs at a time: _unmeasured gathers boxes for the next, _measured holds those of the current
 * one.
 */
using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;
using Velmor.Engine.Rendering.Views;

namespace Velmor.Engine.Rendering;

/// <summary>Everything that stands still, with what is worked out from it: its shadows, its heights and the shore.</summary>
internal sealed class Scenery : IDisposable
{
    private const int ShadowSize = 2048;

    private readonly GL _gl;
    private readonly MeshStore _meshes;
    private readonly ShaderProgram _depthProgram;
    private RenderTarget? _shadowTarget;
    private readonly Dictionary<ModelView, KeptModel> _models = [];
    private readonly List<Bounds> _unmeasured = [];
    private List<Bounds> _measured = [];
    private Task<float[]>? _measuring;
    /// <summary>
    /// Both start at zero, so the first Update with a real area counts everything as changed.
    /// </summary>
    private Vector3 _shownArea, _shownSun;

    public Scenery(GL gl, MeshStore meshes, ShaderProgram depthProgram)
    {
        _gl = gl;
        _meshes = meshes;
        _depthProgram = depthProgram;
        // Textures of a single texel, so that there is something to bind before the first shadows
        // and heights exist.
        ShadowMap = GpuTexture.Depth(gl, 1, 1, comparing: true);
        Heights = GpuTexture.Values(gl, 1, 1, [0, 0, 9]);
    }

    public IEnumerable<KeptModel> Models => _models.Values;

    /// <summary>
    /// Replaced when shadows are first drawn, as Heights is after each measurement, so users must
    /// ask again instead of keeping the texture.
    /// </summary>
    public GpuTexture ShadowMap { get; private set; }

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
        if (area != _shownArea || sun != _shownSun)
        {
            (_shownArea, _shownSun) = (area, sun);
            // A box from -1000 to 1000 on each axis stands for everything.
            changed.Add(new(new(-1000), new(1000)));
        }
        if (changed.Count > 0)
        {
            // The caller needs boxes that include the shadow on the ground. DrawShadows gets the
            // bare ones, because seen from the sun a model covers its own shadow.
            var shaded = changed.ConvertAll(bounds => WithShadow(bounds, sun));
            _unmeasured.AddRange(shaded);
            // Begun before the shadows are drawn, so that both go on together even if TakeHeights
            // then waits.
            Measure(area, patient);
            DrawShadows(area, sun, changed);
            changed = shaded;
        }
        // Runs without changes too, since a measurement begun in an earlier frame may have
        // finished; its boxes are added to the list.
        TakeHeights(area, patient, changed);
        return changed;
    }

    public void Dispose()
    {
        _shadowTarget?.Dispose();
        ShadowMap.Dispose();
        Heights.Dispose();
    }

    private List<Bounds> FindChanges(out bool landChanged)
    {
        List<KeptModel> lost = [], found = [];
        // Starts with every known view and loses those still on the stage; the rest have vanished.
        var gone = new HashSet<ModelView>(_models.Keys);
        foreach (var view in Stage.Models)
        {
            if (!view.IsKept)
                continue;
            gone.Remove(view);
            _models.TryGetValue(view, out var old);
            // Skips a view that looks as before. One that yields no model now is skipped as well,
            // and keeps its old entry because it has already left the gone set.
            if (old?.Shows(view) == true || KeptModel.Of(view) is not { } model)
                continue;
            // A changed model counts as both lost and found, so that its old place is redrawn as
            // well as its new one.
            if (old is not null)
                lost.Add(old);
            _models[view] = model;
            found.Add(model);
        }
        foreach (var view in gone)
        {
            _models.Remove(view, out var model);
            lost.Add(model!);
        }
        // A scene that is entered again has new nodes, but most of it looks as it did.
        lost.RemoveAll(found.Remove);
        // Equal models have struck each other out one for one: two lost and three found of the
        // same look leave a single found one.
        KeptModel[] changed = [.. lost, .. found];
        landChanged = changed.Any(model => model.Role == ModelRole.Land);
        return [.. changed.Select(model => model.Bounds)];
    }

    /// <summary>
    /// Stretches a box along the sunlight until its top meets height 0, then adds 1.5 on each side.
    /// With sun (0.6, 0.8, 0) and a top at 4 the reach is (-3, -4, 0), so a box from (0, 0, 0) to
    /// (2, 4, 2) becomes (-4.5, -5.5, -1.5) to (3.5, 5.5, 3.5). The sun has to stand above the
    /// horizon, as its Y is the divisor.
    /// </summary>
    private static Bounds WithShadow(Bounds bounds, Vector3 sun)
    {
        var reach = -sun * (MathF.Max(0, bounds.Max.Y) / sun.Y);
        var soft = new Vector3(1.5f);
        return new(Vector3.Min(bounds.Min, bounds.Min + reach) - soft, Vector3.Max(bounds.Max, bounds.Max + reach) + soft);
    }

    /// <summary>Draws the part of the shadow map where something has changed: all of it takes longer than a frame may.</summary>
    private void DrawShadows(Vector3 area, Vector3 sun, List<Bounds> changed)
    {
        var middle = new Vector3(area.X + area.Z / 2, 0, area.Y + area.Z / 2);
        // Depth runs from 0 to 1 here and from -1 to 1 in OpenGL.
        ToShadow = Matrix4x4.CreateLookAt(middle + sun * 60, middle, Vector3.UnitY)
            * Matrix4x4.CreateOrthographic(area.Z * 0.96f, area.Z * 0.80f, 10, 110)
            * new Matrix4x4(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);
        // Begins inside out, so that the first box sets both ends; the result is then cut to the
        // map, which runs from -1 to 1.
        var (min, max) = (Vector3.One, -Vector3.One);
        foreach (var part in changed.Select(bounds => bounds.Transform(ToShadow)))
            (min, max) = (Vector3.Min(min, part.Min), Vector3.Max(max, part.Max));
        (min, max) = (Vector3.Max(min, -Vector3.One), Vector3.Min(max, Vector3.One));
        // What changed lies outside the map, so nothing of it needs drawing.
        if (min.X >= max.X || min.Y >= max.Y)
            return;

        if (_shadowTarget is null)
        {
            ShadowMap.Dispose();
            ShadowMap = GpuTexture.Depth(_gl, ShadowSize, ShadowSize, comparing: true);
            _shadowTarget = new RenderTarget(_gl, null, ShadowMap);
        }
        _shadowTarget.Bind();
        _gl.Enable(EnableCap.ScissorTest);
        var (left, bottom) = (ToPixel(min.X), ToPixel(min.Y));
        // One pixel more takes in the pixel that the far edge only partly covers: -0.5 to 0.5
        // gives pixels 512 to 1536, a width of 1025.
        _gl.Scissor(left, bottom, (uint)(ToPixel(max.X) + 1 - left), (uint)(ToPixel(max.Y) + 1 - bottom));
        _gl.Enable(EnableCap.DepthTest);
        _gl.Enable(EnableCap.PolygonOffsetFill);
        // Pushes the stored depth a little away from the sun, which keeps lit faces from shading
        // themselves.
        _gl.PolygonOffset(1.5f, 2);
        // The scissor limits the clearing too, so the rest of the map survives.
        _gl.Clear(ClearBufferMask.DepthBufferBit);
        _depthProgram.Use();
        _depthProgram.Set("viewProjection", ToShadow);
        // Goes through all models and not just the changed ones, because the clearing has also
        // wiped unchanged neighbours in this part.
        foreach (var model in _models.Values)
        {
            var place = model.Bounds.Transform(ToShadow);
            if (place.Max.X < min.X || place.Min.X > max.X || place.Max.Y < min.Y || place.Min.Y > max.Y)
                continue;
            _depthProgram.Set("world", model.World);
            _meshes.Draw(model.Mesh, asShadow: true);
        }
        _gl.Disable(EnableCap.PolygonOffsetFill);
        _gl.Disable(EnableCap.ScissorTest);

        static int ToPixel(float place) => (int)((place + 1) / 2 * ShadowSize);
    }

    /// <summary>Begins to measure what changed, unless that goes on already.</summary>
    private void Measure(Vector3 area, bool patient)
    {
        if (_measuring is not null || _unmeasured.Count == 0)
            return;
        _measured = [.. _unmeasured];
        _unmeasured.Clear();
        // A copy, as the task must not read the dictionary while a later Update changes it.
        KeptModel[] standing = [.. _models.Values];
        _measuring = Task.Run(() => HeightMap.Measure(standing, area, patient));
    }

    private void TakeHeights(Vector3 area, bool patient, List<Bounds> changed)
    {
        // When patient, Result blocks until the task is done, and the loop goes on until no boxes
        // wait. Otherwise it takes only what has finished.
        while (_measuring is { } heights && (patient || heights.IsCompleted))
        {
            Heights.Dispose();
            Heights = GpuTexture.Values(_gl, HeightMap.Size, HeightMap.Size, heights.Result);
            _measuring = null;
            // Must come before Measure, which replaces _measured with the boxes of the next run.
            changed.AddRange(_measured);
            Measure(area, patient);
        }
    }
}
