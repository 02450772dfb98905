/*
 * Finds the moving models a camera can see and draws them in passes for shadows, bodies, outlines,
 * clouds and sprites. FindMoving sorts them into _figures and _clouds, and PlaceFigures may then
 * work out the figures' corners on another thread. Its result, given to DrawShadows and DrawModels
 * as placed, takes the place of drawing model by model through ForEach. On the way _standing and
 * _edges are told which parts of the picture are touched. Passes that switch blending, depth
 * writing or culling switch them back at their end, but the blend function stays, so each pass
 * that blends sets its own.
 */
using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

// What moves: shadows, figures, outlines, clouds and sprites.
public sealed partial class Renderer
{
    /// <summary>
    /// Runs from 1 to 255 and then starts at 1 again. Only at 1 is the stencil wiped, since marks
    /// of the last round could otherwise be taken for new ones.
    /// </summary>
    private int _shadowMark;

    /// <summary>Looks for what moves within the camera's sight.</summary>
    private void FindMoving(Camera camera, Vector4 view)
    {
        _edges.Begin();
        _standing.Begin();
        _figures.Clear();
        _clouds.Clear();
        foreach (var model in Stage.Models)
        {
            // The camera's layers are bits: with Layers 5, binary 101, models on layers 0 and 2
            // are seen and those on layer 1 are not.
            if (model.IsKept || model.Mesh is not { } mesh || model.Opacity <= 0 || (camera.Layers >> model.Node.Layer & 1) == 0)
                continue;
            bool isCloud = model.Role == ModelRole.Cloud;
            if (camera.IsOrthographic)
            {
                var bounds = mesh.Bounds.Transform(model.Node.WorldMatrix);
                var seen = SceneryTiles.InPlane(bounds, camera);
                float reach = bounds.Size.Y; // Of its shadow, and of arms that are stretched out.
                // X and Y are middles, Z and W half sizes. With a view 10 to each side, a model 1
                // to each side and a height of 2, it is left out once the middles are more than 13
                // apart.
                if (MathF.Abs(seen.X - view.X) > seen.Z + view.Z + reach || MathF.Abs(seen.Y - view.Y) > seen.W + view.W + reach)
                    continue;
                if (isCloud)
                    _standing.DrawnOver(OnScreen(seen, view, camera));
            }
            (isCloud ? _clouds : _figures).Add(model);
        }
    }

    /// <summary>Remembers where figures are drawn, for their edges and for the next frame.</summary>
    private void Remember(PlacedFigures placed, Vector4 area)
    {
        // Seen counts from the corner of the camera's area, the edges and the next frame from that
        // of the whole canvas. Both points of a rectangle move: with an area at 100, 50, the
        // figure 10, 20, 30, 60 becomes 110, 70, 130, 110.
        var corner = new Vector4(area.X, area.Y, area.X, area.Y);
        foreach (var (figure, shadow, isSolid) in placed.Seen)
        {
            if (isSolid && Samples == 0)
                _edges.Add(figure + corner);
            _standing.StoodAt(figure + corner);
            if (shadow is { } place)
                _standing.DrawnOver(place + corner);
        }
    }

    /// <summary>
    /// Turns a middle and half size in the camera's plane into left, bottom, right and top in
    /// pixels. One scale serves both directions: 1080 pixels for a view 9 up and 9 down make 60 a
    /// unit, so a half size of 2 gives 120, and 139 with the room and the extra pixel. It holds
    /// only without perspective, which both callers check first.
    /// </summary>
    private Vector4 OnScreen(Vector4 seen, Vector4 view, Camera camera)
    {
        const float Room = 1.15f;
        var (left, top, width, height) = AreaOf(camera);
        float pixels = height / (view.W * 2);
        // The area's top is measured from above, while the result counts from below, hence the
        // subtraction from the canvas's height.
        var middle = new Vector2(left + width / 2 + (seen.X - view.X) * pixels, _canvas!.Height - top - height / 2 + (seen.Y - view.Y) * pixels);
        var half = new Vector2(seen.Z, seen.W) * pixels * Room + Vector2.One;
        return new(middle - half, (middle + half).X, (middle + half).Y);
    }

    /// <summary>Has the figures placed by the program where no graphics card does it, beside the drawing of what stands behind them.</summary>
    private Task<PlacedFigures>? PlaceFigures(Camera camera, Matrix4x4 viewProjection, Vector4 area)
    {
        // Null tells the drawing methods to send each model through the shaders instead.
        if (_placed is null || !camera.IsOrthographic)
            return null;
        // Sun, time and samples are read before the task starts, so it works with one fixed state.
        // It does read _figures while it runs: the list must not change until it has ended.
        var places = new ScreenPlaces(viewProjection, new((int)area.Z, (int)area.W), Samples, _sun.Direction, (float)Time.Now);
        return Task.Run(() =>
        {
            _placed.Begin(places);
            int number = 0;
            // Solid figures come first, so that those that shine through blend with them. Only
            // solid ones are numbered; the others give their opacity, rounded: 0.5 becomes 128.
            foreach (var view in _figures.OrderByDescending(view => view.Opacity))
                _placed.Add(view, view.Opacity >= 1 ? FigureEdges.Mark(number++, view.Outlined) : (byte)(view.Opacity * 255 + 0.5f));
            return _placed;
        });
    }

    private void DrawShadows(IEnumerable<ModelView> views, Matrix4x4 viewProjection, PlacedFigures? placed)
    {
        _gl.Enable(EnableCap.StencilTest); // Darkens each place once, however many parts lie over it.
        // The mark changes, so that the old ones need not be wiped away each time.
        _shadowMark = _shadowMark % byte.MaxValue + 1;
        if (_shadowMark == 1)
            _gl.Clear(ClearBufferMask.StencilBufferBit);
        // A pixel passes only while it does not bear this mark, and passing writes the mark. A
        // second shadow over it in the same call is then refused.
        _gl.StencilFunc(StencilFunction.Notequal, _shadowMark, 0xFF);
        _gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Replace);
        _gl.Enable(EnableCap.Blend);
        // Multiplies what is there by the shadow's colour: 0.5 under a shadow of 0.7 becomes 0.35.
        // Without the stencil, two overlapping parts would make it 0.245.
        _gl.BlendFunc(BlendingFactor.DstColor, BlendingFactor.Zero);
        _gl.DepthMask(false);
        if (placed is not null)
        {
            placed.DrawShadows(viewProjection);
        }
        else
        {
            ForEach(views.Where(view => view.CastsShadow), _shadow, _skinnedShadow, program =>
            {
                program.Set("viewProjection", viewProjection);
                program.Set("sunDirection", _sun.Direction);
                program.Set("time", (float)Time.Now);
            }, (view, program) =>
            {
                // Without a height of its own, the shadow lies at the model's origin, as it does
                // in PlacedFigures.
                program.Set("shadowHeight", view.ShadowHeight ?? view.Node.WorldPosition.Y);
                _meshes.Draw(view.Mesh!, asShadow: true);
            });
        }
        _gl.DepthMask(true);
        _gl.Disable(EnableCap.Blend);
        _gl.Disable(EnableCap.StencilTest);
    }

    private void DrawModels(IEnumerable<ModelView> views, Camera camera, Matrix4x4 viewProjection, PlacedFigures? placed)
    {
        _gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        if (placed is not null)
            placed.Draw(program => SetLight(program, camera, viewProjection));
        else
            DrawOneByOne(views, camera, viewProjection);
        _gl.Disable(EnableCap.Blend);
        _gl.ColorMask(true, true, true, false);
    }

    private void DrawOneByOne(IEnumerable<ModelView> views, Camera camera, Matrix4x4 viewProjection)
    {
        int number = 0;
        // ForEach sorts again by skeleton, but its sort is stable: solid before translucent still
        // holds among models without bones and among those with them. The marks are counted in the
        // order of drawing.
        ForEach(views.OrderByDescending(view => view.Opacity), _live, _skinned, program => SetLight(program, camera, viewProjection), (view, program) =>
        {
            bool solid = view.Opacity >= 1;
            if (!solid)
                _gl.Enable(EnableCap.Blend);
            else
                _gl.Disable(EnableCap.Blend);
            _gl.ColorMask(true, true, true, solid);
            program.Set("tint", view.Tint);
            program.Set("opacity", solid ? FigureEdges.Mark(number++, view.Outlined) / 255f : view.Opacity);
            _meshes.Draw(view.Mesh!);
        });
    }

    private void DrawOutlines(IEnumerable<ModelView> views, Matrix4x4 viewProjection)
    {
        // Only the faces turned away are drawn, so the widened shape shows as a rim around the
        // figure instead of covering it.
        _gl.CullFace(TriangleFace.Front);
        ForEach(views.Where(view => view.Outlined && view.Opacity >= 1), _outline, _skinnedOutline, program =>
        {
            program.Set("viewProjection", viewProjection);
            program.Set("outlineWidth", 0.028f);
            program.Set("time", (float)Time.Now);
        }, (view, _) => _meshes.Draw(view.Mesh!));
        _gl.CullFace(TriangleFace.Back);
    }

    private void DrawClouds(IEnumerable<ModelView> views, Camera camera, Matrix4x4 viewProjection)
    {
        _gl.Enable(EnableCap.Blend);
        // What a cloud covers has no edges any more; what stands before it is smoothed against it.
        _gl.BlendFuncSeparate(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha, BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        _gl.ColorMask(true, true, true, true);
        _gl.DepthMask(false); // Far ones first, each fading into those behind it.
        // A smaller product lies farther from the eye. The one program serves both kinds, so it is
        // prepared once; yet ForEach puts models with a skeleton last, so far before near holds
        // only among clouds of the same kind.
        ForEach(views.OrderBy(view => Vector3.Dot(view.Node.WorldPosition, camera.TowardsEye)),
            _cloud, _cloud, program => SetLight(program, camera, viewProjection), (view, program) =>
        {
            program.Set("opacity", view.Opacity);
            program.Set("tint", view.Tint);
            _meshes.Draw(view.Mesh!);
        });
        _gl.DepthMask(true);
        _gl.ColorMask(true, true, true, false);
        _gl.Disable(EnableCap.Blend);
    }

    private void DrawSprites(Camera camera, Matrix4x4 viewProjection, Vector4 view)
    {
        _gl.Enable(EnableCap.Blend);
        // Expects colours already multiplied by their opacity; the source is added as it is.
        _gl.BlendFunc(BlendingFactor.One, BlendingFactor.OneMinusSrcAlpha);
        _gl.DepthMask(false);
        _gl.Disable(EnableCap.CullFace);
        _sprites.Begin(viewProjection, camera.Right, camera.Up, camera.TowardsEye,
            camera.IsOrthographic ? seen => _standing.DrawnOver(OnScreen(seen, view, camera)) : null);
        foreach (var sprites in Stage.Sprites)
        {
            if ((camera.Layers >> sprites.Node.Layer & 1) != 0)
                sprites.Draw(_sprites);
        }
        // Has to come before the states below are put back, as sprites still gathered are drawn
        // with them.
        _sprites.Flush();
        _gl.Enable(EnableCap.CullFace);
        _gl.DepthMask(true);
        _gl.Disable(EnableCap.Blend);
    }

    /// <summary>Draws models without bones first, then those with them: few changes of program.</summary>
    private void ForEach(IEnumerable<ModelView> views, ShaderProgram plain, ShaderProgram withBones,
        Action<ShaderProgram> prepare, Action<ModelView, ShaderProgram> draw)
    {
        // Prepare runs only when the program changes and sets what all its models share; whatever
        // differs between models belongs in draw. With no views, neither is called and no program
        // is chosen.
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
                // _bones is reused for each model, so the matrices must be handed over before the
                // next one is posed. PlacedFigures has an array of its own and can work at the
                // same time.
                skeleton.Pose(view.Motion, _bones);
                for (int i = 0; i < skeleton.Bones; i++)
                    _bones[i] *= view.Node.WorldMatrix;
                program.Set("bones", _bones.AsSpan(0, skeleton.Bones));
            }
            else
            {
                program.Set("world", view.Node.WorldMatrix);
            }
            draw(view, program);
        }
    }
}
