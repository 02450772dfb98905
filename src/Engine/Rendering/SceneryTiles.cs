using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// Pictures of the scenery, cut into tiles that lie fixed in a camera's view plane: when the camera moves, the tiles
/// move, and only those at the edge are drawn anew, a few in each frame. While it zooms, the old tiles are
/// shown larger or smaller until those of the new size are ready. What has no tile yet shows in a coarse overview.
/// </summary>
internal sealed class SceneryTiles(GL gl, SceneryTiles.Painter paint) : IDisposable
{
    private const int TileSize = 256, OverviewTiles = 4, Samples = 4, SpareTiles = 6;

    /// <summary>Draws the scenery within a rectangle of the view plane, given by its middle and half size.</summary>
    public delegate void Painter(Vector4 view, RenderTarget target);

    /// <summary>Shows a piece of a tile: its place in the view plane (left, bottom, size) and within the picture.</summary>
    public delegate void Shower(GpuTexture colour, GpuTexture depth, Vector4 piece, Vector4 source);

    // A frame may draw so many missing tiles; one that only looks out of date still shows something, so one of them is enough.
    private const int TilesAFrame = 2;

    private sealed record Tile(GpuTexture Colour, GpuTexture Depth, RenderTarget Target)
    {
        public bool Stale { get; set; }
    }

    private sealed class Level(float pixelsPerUnit)
    {
        public float PixelsPerUnit => pixelsPerUnit;

        public float TileExtent => TileSize / pixelsPerUnit;

        public Dictionary<(int X, int Y), Tile> Tiles { get; } = [];
    }

    /// <summary>The direction and the layers that the tiles were painted for.</summary>
    public required (Vector3 TowardsEye, int Layers) Sight { get; init; }

    private readonly Stack<Tile> _spare = new();
    private RenderTarget? _tileCanvas;
    private Level? _shown, _coming, _overview;
    private float _lastScale;
    private int _steadyFrames, _tilesKept;

    public void Invalidate(List<Bounds> changed, Camera camera)
    {
        foreach (var level in new[] { _shown, _coming, _overview })
        {
            foreach (var ((x, y), tile) in level?.Tiles ?? [])
                tile.Stale |= changed.Exists(bounds => Touches(bounds, camera, x * level!.TileExtent, y * level.TileExtent, level.TileExtent));
        }
    }

    /// <summary>Shows the scenery, and answers whether there is a tile for every place. A patient call waits for them; others draw at most a few.</summary>
    public bool Show(Vector4 view, int height, Vector4 wholeScenery, bool patient, Shower show)
    {
        float scale = height / (view.W * 2);
        _steadyFrames = scale == _lastScale ? _steadyFrames + 1 : 0;
        _lastScale = scale;
        // One row more than fit may show in part, and another is prepared on each side.
        _tilesKept = ((int)MathF.Ceiling(view.Z * 2 * scale / TileSize) + 3) * ((int)MathF.Ceiling(view.W * 2 * scale / TileSize) + 3) + SpareTiles;
        if (_shown is null || patient && _shown.PixelsPerUnit != scale)
            Replace(ref _shown, new Level(scale));
        else if (_shown.PixelsPerUnit != scale && _coming?.PixelsPerUnit != scale && _steadyFrames > 3)
            Replace(ref _coming, new Level(scale));
        else if (_shown.PixelsPerUnit == scale && _coming is not null)
            Replace(ref _coming, null);

        if (_shown!.Tiles.Count == 0 && _coming is null)
            patient = true; // Nothing to show yet.
        int budget = patient ? int.MaxValue : TilesAFrame;
        if (_coming is { } next && Complete(next, view, ref budget))
        {
            Replace(ref _shown, next);
            _coming = null;
        }
        bool complete = Complete(_shown!, view, ref budget);
        if (!patient && budget > 0 && _steadyFrames > 3 && _steadyFrames % 2 == 0)
            Prepare(_shown!, view, wholeScenery);

        if (!complete && _overview is not null)
            Show(_overview, view, show);
        Show(_shown!, view, show);
        return complete;
    }

    /// <summary>Keeps no more than what shows first when the player comes back.</summary>
    public void Rest()
    {
        Replace(ref _coming, null);
        while (_spare.TryPop(out var tile))
            Free(tile);
        _tileCanvas?.Dispose();
        _tileCanvas = null;
    }

    public void Dispose()
    {
        Replace(ref _shown, null);
        Replace(ref _overview, null);
        Rest();
    }

    private static void Show(Level level, Vector4 view, Shower show)
    {
        foreach (var (x, y) in Visible(level, view))
        {
            if (level.Tiles.TryGetValue((x, y), out var tile))
                show(tile.Colour, tile.Depth, new(x * level.TileExtent, y * level.TileExtent, level.TileExtent, level.TileExtent), new(0, 0, 1, 1));
        }
    }

    private static IEnumerable<(int X, int Y)> Visible(Level level, Vector4 view, int margin = 0)
    {
        // A hair less than the view, so that rounding does not ask for tiles beyond its edge.
        float extent = level.TileExtent, hair = 0.01f / level.PixelsPerUnit;
        int left = (int)MathF.Floor((view.X - view.Z + hair) / extent) - margin, right = (int)MathF.Floor((view.X + view.Z - hair) / extent) + margin;
        int bottom = (int)MathF.Floor((view.Y - view.W + hair) / extent) - margin, top = (int)MathF.Floor((view.Y + view.W - hair) / extent) + margin;
        for (int y = bottom; y <= top; y++)
        {
            for (int x = left; x <= right; x++)
                yield return (x, y);
        }
    }

    private bool Complete(Level level, Vector4 view, ref int budget)
    {
        bool complete = true;
        foreach (var place in Visible(level, view))
        {
            if (level.Tiles.TryGetValue(place, out var tile) && !tile.Stale)
                continue;
            if (budget <= 0)
            {
                complete &= tile is not null;
                continue;
            }
            budget -= tile is null ? 1 : TilesAFrame;
            Paint(level, place);
        }
        return complete;
    }

    /// <summary>Uses a quiet moment for what the camera may want next.</summary>
    private void Prepare(Level level, Vector4 view, Vector4 wholeScenery)
    {
        _overview ??= new Level(OverviewTiles * TileSize / (wholeScenery.Z * 2));
        if (!PaintOne(_overview, Visible(_overview, wholeScenery)))
            PaintOne(level, Visible(level, view, margin: 1));
    }

    private bool PaintOne(Level level, IEnumerable<(int X, int Y)> places)
    {
        foreach (var place in places)
        {
            if (level.Tiles.TryGetValue(place, out var tile) && !tile.Stale)
                continue;
            Paint(level, place);
            return true;
        }
        return false;
    }

    private void Paint(Level level, (int X, int Y) place)
    {
        if (!level.Tiles.TryGetValue(place, out var tile))
        {
            if (level.Tiles.Count >= _tilesKept)
            {
                var farthest = level.Tiles.Keys.MaxBy(other => Math.Max(Math.Abs(other.X - place.X), Math.Abs(other.Y - place.Y)));
                level.Tiles.Remove(farthest, out var old);
                _spare.Push(old!);
            }
            level.Tiles[place] = tile = _spare.Count > 0 ? _spare.Pop() : CreateTile();
        }
        float half = level.TileExtent / 2;
        _tileCanvas ??= new RenderTarget(gl, TileSize, TileSize, Samples);
        paint(new(place.X * level.TileExtent + half, place.Y * level.TileExtent + half, half, half), _tileCanvas);
        _tileCanvas.CopyTo(tile.Target.Id, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        tile.Stale = false;
    }

    private Tile CreateTile()
    {
        var (colour, depth) = (GpuTexture.Empty(gl, TileSize, TileSize), GpuTexture.Depth(gl, TileSize, TileSize, comparing: false));
        return new(colour, depth, new RenderTarget(gl, colour, depth));
    }

    private void Replace(ref Level? level, Level? next)
    {
        foreach (var tile in level?.Tiles.Values ?? Enumerable.Empty<Tile>())
            _spare.Push(tile);
        while (_spare.Count > SpareTiles)
            Free(_spare.Pop());
        level = next;
    }

    private static void Free(Tile tile)
    {
        tile.Target.Dispose();
        tile.Colour.Dispose();
        tile.Depth.Dispose();
    }

    private static bool Touches(Bounds bounds, Camera camera, float left, float bottom, float extent)
    {
        var seen = InPlane(bounds, camera);
        return seen.X - seen.Z < left + extent && seen.X + seen.Z > left && seen.Y - seen.W < bottom + extent && seen.Y + seen.W > bottom;
    }

    /// <summary>The middle and half size of a box as the camera sees it.</summary>
    public static Vector4 InPlane(Bounds bounds, Camera camera)
    {
        var half = bounds.Size / 2;
        var (right, up) = (camera.Right, camera.Up);
        return new(
            Vector3.Dot(bounds.Centre, right), Vector3.Dot(bounds.Centre, up),
            Vector3.Dot(half, Vector3.Abs(right)), Vector3.Dot(half, Vector3.Abs(up)));
    }
}
