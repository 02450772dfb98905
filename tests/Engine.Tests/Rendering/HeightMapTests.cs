/*
 * Draws two boxes into a HeightMap, one as land and one as something standing in the water, and
 * reads single cells back. Shore and At translate a place in the world into an index of the flat
 * array.
 */
using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;

namespace Velmor.Engine.Tests.Rendering;

public class HeightMapTests
{
    [Fact]
    public void The_shore_follows_the_land_and_not_what_stands_in_the_water()
    {
        var map = new HeightMap(new(-8, -8, 16));
        map.Add(Box(4, 1), Matrix4x4.Identity, isLand: true);
        map.Add(Box(1, 3), Matrix4x4.CreateTranslation(5, 0, 0), isLand: false);
        float[] values = map.ToValues();

        // The land reaches from -2 to 2, so x = 5 is 3 away from it and z = -6 is 4 away. If the
        // second box counted as land, the distance at x = 5 would be 0.
        Assert.Equal(0, Shore(values, 0, 0), 0.1f);
        Assert.Equal(3, Shore(values, 5, 0), 0.1f);
        Assert.Equal(4, Shore(values, 0, -6), 0.1f);
        Assert.Equal(1, At(values, 0, 0, 0), 0.05f);
    }

    private static float Shore(float[] values, float x, float z) => At(values, x, z, 2);

    /// <summary>
    /// The map covers -8 to 8, rows run along z and each cell has three values. A coordinate of 0
    /// falls on cell Size / 2; x and z must stay below 8.
    /// </summary>
    private static float At(float[] values, float x, float z, int value) =>
        values[((int)((z + 8) / 16 * HeightMap.Size) * HeightMap.Size + (int)((x + 8) / 16 * HeightMap.Size)) * 3 + value];

    private static Mesh Box(float width, float height)
    {
        var builder = new MeshBuilder();
        builder.Box(0, 0, 0, width, height, width, Rgb.White);
        return builder.Build();
    }
}
