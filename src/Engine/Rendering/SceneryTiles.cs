using System.Numerics;
using Silk.NET.OpenGL;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// Pictures of the scenery, cut into tiles that lie fixed in a camera's view plane: when the camera moves, the tiles
/// move, and only those at the edge are drawn anew, a few in each frame. While it zooms, the old tiles are
/// shown larger or smaller until those of the new size are ready. What has no tile yet shows in a coarse overview.
/// A tile is painted in halves: where much stands, a whole one takes longer than a frame may, and less than a half leaves
/// cores without work where there is no graphics card.
/// </summary>
internal sealed class SceneryTiles(GL gl, SceneryTiles.Painter paint) : IDisposable
{
    private const int TileSize = 256, OverviewTiles = 4, Samples = 4, SpareTiles = 6, Halves = 2, BothHalves = 0b11;

    /// <summary>Draws the scenery within a rectangle of the view plane, given by its middle and half size.</summary>
    public delegate void Painter(Camera camera, Vector4 view, RenderTarget target);

    /// <summary>Shows a piece of a tile: its place in the view plane (left, bottom, size) and within the picture.</summary>
    public delegate void Shower(GpuTexture colour, GpuTexture depth, Vector4 piece, Vector4 source);

    // So many halves may a frame paint where the camera looks and nothing is yet; so many of what only looks out of date
    // or is not sharp yet; and so many of what nobody sees yet.
    private const int MissingAFrame = 4, StaleAFrame = 1, PreparedAFrame = 1;

    // What nobody waits for takes its time: where much stands, a piece costs as much as a frame.
    private const int FramesBetweenPrepared = 6;

    /// <summary>The lower half is the first bit, the upper one the second.</summary>
    private sealed record Tile(GpuTexture Colour, GpuTexture Depth, RenderTarget Target)
    {
        public int Missing { get; set; }

        public int Stale { get; set; }
    }

    private sealed class Level(float pixelsPerUnit)
    {
        public float PixelsPerUnit => pixelsPerUnit;

        public float TileExtent => TileSize / pixelsPerUnit;

        public Dictionary<(int X, int Y), Tile> Tiles { get; } = [];
    }

    /// <summary>Whoever looks at them now.</summary>
    public required Camera Camera { get; set; }

    /// <summary>The direction and the layers that the tiles were painted for.</summary>
    public required (Vector3 TowardsEye, int Layers) Sight { get; init; }

    private readonly Stack<Tile> _spare = new();
    private RenderTarget? _halfCanvas, _tileCanvas;
    private Level? _shown, _coming, _overview;
    private Vector4 _lastView;
    private float _lastScale;
    private int _steadyFrames, _tilesKept;
    private bool _hasPainted;

    /// <summary>Whether the last call showed the same as the one before.</summary>
    public bool Rests { get; private set; }

    public void Invalidate(List<Bounds> changed, Camera camera)
    {
        foreach (var level in new[] { _shown, _coming, _overview })
        {
            foreach (var ((x, y), tile) in level?.Tiles ?? [])
            {
                for (int half = 0; half < Halves; half++)
                {
                    var part = PartOf(level!, (x, y), half);
                    if (changed.Exists(bounds => Touches(bounds, camera, part)))
                        tile.Stale |= 1 << half;
                }
            }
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
        _hasPainted = false;
        var (missing, stale) = patient ? (int.MaxValue, int.MaxValue) : (MissingAFrame, StaleAFrame);
        bool complete = Paint(_shown!, Visible(_shown!, view), ref missing, ref stale);
        if (_coming is { } next && Paint(next, Visible(next, view), ref stale, ref stale))
        {
            Replace(ref _shown, next);
            (_coming, complete) = (null, true);
        }
        // While the camera draws back, there may be more places than are kept: then one picture has made room for another.
        complete = complete && Visible(_shown!, view).All(place => _shown!.Tiles.TryGetValue(place, out var tile) && tile.Missing == 0);
        Rests = !_hasPainted && view == _lastView;
        _lastView = view;
        if (!patient && !_hasPainted && _steadyFrames > 3 && _steadyFrames % FramesBetweenPrepared == 0)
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
        _halfCanvas?.Dispose();
        _tileCanvas?.Dispose();
        (_halfCanvas, _tileCanvas) = (null, null);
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
            if (level.Tiles.TryGetValue((x, y), out var tile) && tile.Missing == 0)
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

    /// <summary>Uses a quiet moment for what the camera may want next.</summary>
    private void Prepare(Level level, Vector4 view, Vector4 wholeScenery)
    {
        _overview ??= new Level(OverviewTiles * TileSize / (wholeScenery.Z * 2));
        int halves = PreparedAFrame;
        if (Paint(_overview, Visible(_overview, wholeScenery), ref halves, ref halves) && halves > 0)
            Paint(level, Visible(level, view, margin: 1), ref halves, ref halves);
    }

    /// <summary>Paints what some places lack, and answers whether each has a picture, be it an old one.</summary>
    /// <param name="missing">How many halves may still be painted where there is nothing.</param>
    /// <param name="stale">The same where there is an old picture.</param>
    private bool Paint(Level level, IEnumerable<(int X, int Y)> places, ref int missing, ref int stale)
    {
        bool complete = true;
        foreach (var place in places)
        {
            if (!level.Tiles.TryGetValue(place, out var tile))
            {
                if (missing <= 0)
                {
                    complete = false;
                    continue;
                }
                tile = AddTile(level, place);
            }
            if (tile.Missing == BothHalves && missing >= Halves)
            {
                // Keeps more of the processor busy than its halves one by one.
                missing -= Halves;
                PaintWhole(level, place, tile);
            }
            for (int half = 0; half < Halves && (tile.Missing | tile.Stale) != 0; half++)
            {
                int bit = 1 << half;
                ref int left = ref (tile.Missing & bit) != 0 ? ref missing : ref stale;
                if (((tile.Missing | tile.Stale) & bit) == 0 || left <= 0)
                    continue;
                left--;
                Paint(level, place, tile, half);
            }
            complete &= tile.Missing == 0;
        }
        return complete;
    }

    private void Paint(Level level, (int X, int Y) place, Tile tile, int half)
    {
        _hasPainted = true;
        _halfCanvas ??= new RenderTarget(gl, TileSize, TileSize / 2, Samples);
        paint(Camera, PartOf(level, place, half), _halfCanvas);
        _halfCanvas.CopyTo(tile.Target.Id, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit, 0, half * TileSize / 2);
        tile.Missing &= ~(1 << half);
        tile.Stale &= ~(1 << half);
    }

    private void PaintWhole(Level level, (int X, int Y) place, Tile tile)
    {
        _hasPainted = true;
        float half = level.TileExtent / 2;
        _tileCanvas ??= new RenderTarget(gl, TileSize, TileSize, Samples);
        paint(Camera, new((place.X * 2 + 1) * half, (place.Y * 2 + 1) * half, half, half), _tileCanvas);
        _tileCanvas.CopyTo(tile.Target.Id, ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
        (tile.Missing, tile.Stale) = (0, 0);
    }

    /// <summary>The middle and half size of a tile's half in the view plane.</summary>
    private static Vector4 PartOf(Level level, (int X, int Y) place, int half)
    {
        float quarter = level.TileExtent / 4;
        return new((place.X * 4 + 2) * quarter, (place.Y * 4 + half * 2 + 1) * quarter, quarter * 2, quarter);
    }

    /// <summary>Finds room for a tile, if need be that of the farthest.</summary>
    private Tile AddTile(Level level, (int X, int Y) place)
    {
        if (level.Tiles.Count >= _tilesKept)
        {
            var farthest = level.Tiles.Keys.MaxBy(other => Math.Max(Math.Abs(other.X - place.X), Math.Abs(other.Y - place.Y)));
            level.Tiles.Remove(farthest, out var old);
            _spare.Push(old!);
        }
        var tile = _spare.Count > 0 ? _spare.Pop() : CreateTile();
        (tile.Missing, tile.Stale) = (BothHalves, 0);
        return level.Tiles[place] = tile;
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

    private static bool Touches(Bounds bounds, Camera camera, Vector4 part)
    {
        var seen = InPlane(bounds, camera);
        return MathF.Abs(seen.X - part.X) < seen.Z + part.Z && MathF.Abs(seen.Y - part.Y) < seen.W + part.W;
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
