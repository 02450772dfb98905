using System.Numerics;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>
/// A grid over the picture, of which only the cells matter that some places touch. In a crowd many places share their cells,
/// which count once.
/// </summary>
internal sealed class TouchedCells
{
    private const int Size = 16;

    private bool[] _touched = [];

    // For each cell that begins a run of touched ones: where the run ends, and in which row it began with the same ends.
    // Below the last row nothing is touched: afterwards no run is left above.
    private (int End, int Row)[] _above = [], _here = [];

    /// <summary>Covers the touched cells with few rectangles: small ones cost as much as large ones.</summary>
    /// <param name="places">Left, bottom, right and top in pixels.</param>
    /// <param name="within">The part of the picture that counts, given alike.</param>
    public void Find(List<Vector4> places, Vector4 within, Rectangles cover)
    {
        int across = ((int)within.Z + Size) / Size, down = ((int)within.W + Size) / Size;
        Touch(places, across, down);
        if (_here.Length != across)
            (_above, _here) = (new (int, int)[across], new (int, int)[across]);
        for (int y = 0; y <= down; y++)
        {
            Array.Clear(_here);
            for (int x = 0; x < across && y < down; x++)
            {
                int first = x;
                while (x < across && _touched[y * across + x])
                    x++;
                if (x > first)
                    _here[first] = (x, _above[first].End == x ? _above[first].Row : y);
            }
            for (int x = 0; x < across; x++)
            {
                var (end, row) = _above[x];
                if (end > 0 && _here[x] != (end, row))
                    cover.Add(Within(new Vector4(x, row, end, y) * Size, within));
            }
            (_above, _here) = (_here, _above);
        }
    }

    private static Vector4 Within(Vector4 place, Vector4 whole) =>
        Vector4.Clamp(place, new(whole.X, whole.Y, whole.X, whole.Y), new(whole.Z, whole.W, whole.Z, whole.W));

    private void Touch(List<Vector4> places, int across, int down)
    {
        if (_touched.Length != across * down)
            _touched = new bool[across * down];
        Array.Clear(_touched);
        foreach (var place in places)
        {
            int left = Math.Max(0, (int)place.X / Size), right = Math.Min(across - 1, (int)place.Z / Size);
            for (int y = Math.Max(0, (int)place.Y / Size); y <= Math.Min(down - 1, (int)place.W / Size) && right >= left; y++)
                Array.Fill(_touched, true, y * across + left, right - left + 1);
        }
    }
}
