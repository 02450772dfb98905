using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering;

/// <summary>
/// Looks at its node from a fixed direction: moving the node moves the picture. Without a field of view
/// it is orthographic and shows <see cref="Height"/> units from the lower to the upper edge.
/// </summary>
public sealed class Camera : Component
{
    // Far enough for any scene; the same for every place of the camera, so that kept scenery keeps its depth.
    internal const float DepthRange = 100;

    private static readonly Matrix4x4 s_depthToOpenGl = new(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 2, 0, 0, 0, -1, 1);

    /// <summary>Degrees above the horizon.</summary>
    public float Pitch { get; set; } = 41;

    /// <summary>Degrees around the upright axis; at 0 it looks along -z.</summary>
    public float Yaw { get; set; }

    public float Height { get; set; } = 24.6f;

    /// <summary>Degrees from the lower to the upper edge; 0 draws without perspective.</summary>
    public float FieldOfView { get; set; }

    /// <summary>From the node to the eye, for perspective.</summary>
    public float Distance { get; set; } = 40;

    /// <summary>The part of the window that it fills, from the upper left corner, 0 to 1.</summary>
    public Vector4 Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>Cameras of higher numbers draw later, over the others.</summary>
    public int DrawOrder { get; set; }

    /// <summary>One bit for each node layer that it shows.</summary>
    public int Layers { get; set; } = -1;

    /// <summary>Seen where there is neither scenery nor sea.</summary>
    public Rgb Background { get; set; } = 0x2A6F9E;

    /// <summary>The first camera that shows.</summary>
    public static Camera? Main => Stage.Cameras.Count > 0 ? Stage.Cameras.MinBy(camera => camera.DrawOrder) : null;

    public bool IsOrthographic => FieldOfView <= 0;

    /// <summary>From the scene towards the eye.</summary>
    public Vector3 TowardsEye
    {
        get
        {
            var (sinPitch, cosPitch) = MathF.SinCos(Pitch * MathF.PI / 180);
            var (sinYaw, cosYaw) = MathF.SinCos(Yaw * MathF.PI / 180);
            return new(sinYaw * cosPitch, sinPitch, cosYaw * cosPitch);
        }
    }

    public Vector3 Right => Vector3.Normalize(Vector3.Cross(Vector3.UnitY, TowardsEye));

    public Vector3 Up => Vector3.Cross(TowardsEye, Right);

    protected internal override void OnShown() => Stage.Cameras.Add(this);

    protected internal override void OnHidden() => Stage.Cameras.Remove(this);

    /// <summary>Where something appears, in pixels of the window from its upper left corner.</summary>
    public Vector2 WorldToScreen(Vector3 place)
    {
        var area = PixelArea;
        var seen = Vector4.Transform(new Vector4(place, 1), ViewProjection(area.Width, area.Height));
        return new(area.X + (seen.X / seen.W * 0.5f + 0.5f) * area.Width, area.Y + (0.5f - seen.Y / seen.W * 0.5f) * area.Height);
    }

    /// <summary>Everything that a pixel of the window shows, from near to far.</summary>
    public Ray ScreenToRay(Vector2 pixel)
    {
        var area = PixelArea;
        Matrix4x4.Invert(ViewProjection(area.Width, area.Height), out var inverse);
        float x = (pixel.X - area.X) / area.Width * 2 - 1, y = 1 - (pixel.Y - area.Y) / area.Height * 2;
        Vector3 At(float depth)
        {
            var place = Vector4.Transform(new Vector4(x, y, depth, 1), inverse);
            return new Vector3(place.X, place.Y, place.Z) / place.W;
        }
        var near = At(-1);
        return new(near, Vector3.Normalize(At(1) - near));
    }

    /// <summary>The place on a level plane that a pixel of the window shows.</summary>
    public Vector3 ScreenToGround(Vector2 pixel, float height = 0)
    {
        var ray = ScreenToRay(pixel);
        return ray.At((height - ray.Origin.Y) / ray.Direction.Y);
    }

    internal (float X, float Y, float Width, float Height) PixelArea
    {
        get
        {
            var window = Screen.Size;
            return (Viewport.X * window.X, Viewport.Y * window.Y, Viewport.Z * window.X, Viewport.W * window.Y);
        }
    }

    /// <summary>The middle and half the size of what an orthographic camera sees, measured along its right and up.</summary>
    internal Vector4 PlaneView(float width, float height)
    {
        float pixel = Height / height, halfWidth = pixel * width / 2, halfHeight = Height / 2;
        // The edges keep to whole pixels: kept scenery then needs no smoothing, and stays sharp while it moves.
        float left = MathF.Round((Vector3.Dot(Node.WorldPosition, Right) - halfWidth) / pixel) * pixel;
        float bottom = MathF.Round((Vector3.Dot(Node.WorldPosition, Up) - halfHeight) / pixel) * pixel;
        return new(left + halfWidth, bottom + halfHeight, halfWidth, halfHeight);
    }

    internal Matrix4x4 ViewProjection(float width, float height) =>
        IsOrthographic ? PlaneProjection(PlaneView(width, height)) : Perspective(width / height);

    /// <summary>Shows a rectangle of the view plane, given by its middle and half size.</summary>
    internal Matrix4x4 PlaneProjection(Vector4 view)
    {
        var (right, up, eye) = (Right / view.Z, Up / view.W, -TowardsEye / DepthRange);
        return new(
            right.X, up.X, eye.X, 0,
            right.Y, up.Y, eye.Y, 0,
            right.Z, up.Z, eye.Z, 0,
            -view.X / view.Z, -view.Y / view.W, 0, 1);
    }

    private Matrix4x4 Perspective(float aspect)
    {
        var target = Node.WorldPosition;
        return Matrix4x4.CreateLookAt(target + TowardsEye * Distance, target, Vector3.UnitY)
            * Matrix4x4.CreatePerspectiveFieldOfView(FieldOfView * MathF.PI / 180, aspect, Distance * 0.05f, Distance * 6) * s_depthToOpenGl;
    }
}
