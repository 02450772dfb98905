using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

// What moves: shadows, figures, outlines, clouds and sprites.
public sealed partial class Renderer
{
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
        int number = 0;
        gl.BlendFunc(BlendingFactor.SrcAlpha, BlendingFactor.OneMinusSrcAlpha);
        ForEach(views.OrderByDescending(view => view.Opacity), live, skinned, program => SetLight(program, camera, viewProjection), (view, program) =>
        {
            bool solid = view.Opacity >= 1;
            if (!solid)
                gl.Enable(EnableCap.Blend);
            else
                gl.Disable(EnableCap.Blend);
            gl.ColorMask(true, true, true, solid);
            program.Set("tint", view.Tint);
            program.Set("opacity", solid ? FigureEdges.Mark(number++, view.Outlined) : view.Opacity);
            meshes.Draw(view.Mesh!);
        });
        gl.Disable(EnableCap.Blend);
        gl.ColorMask(true, true, true, false);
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
}
