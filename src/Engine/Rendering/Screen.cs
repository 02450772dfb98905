using System.Numerics;

namespace Velmor.Engine.Rendering;

/// <summary>The window's size in pixels; a test may set one without a window.</summary>
public static class Screen
{
    public static Vector2 Size { get; set; } = new(1280, 720);
}
