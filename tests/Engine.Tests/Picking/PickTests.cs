/*
 * Casts rays at colliders in an otherwise empty scene and checks what is hit and how far away,
 * then does the same from pixels through a camera. The constructor loads the scene for each test,
 * and the tests add their nodes to it. The loop is reset before and after, since scenes are shared
 * by the whole process.
 */
using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Tests.Picking;

public class PickTests : IDisposable
{
    private readonly Scene _scene;

    public PickTests()
    {
        GameLoop.Reset();
        SceneManager.Register("Test", _ => { });
        SceneManager.Load("Test");
        // A load takes effect only with the next step, so the current scene is read after it.
        GameLoop.Step();
        _scene = SceneManager.Current!;
    }

    public void Dispose() => GameLoop.Reset();

    /// <summary>
    /// The ray starts at z = 10. A box of size 2 reaches to z = 1, hence 9, and ends at x = 1, so
    /// 1.1 misses. At x = 0.6 the unit sphere's surface lies at z = 0.8, hence 9.2; the point (0.8,
    /// 0.8) is 1.13 from its middle and misses.
    /// </summary>
    public static TheoryData<Collider, Vector3, float?> Shapes => new()
    {
        { new BoxCollider { Size = new(2, 2, 2) }, new(0, 0, 0), 9 },
        { new BoxCollider { Size = new(2, 2, 2) }, new(1.1f, 0, 0), null },
        { new SphereCollider { Radius = 1 }, new(0.6f, 0, 0), 9.2f },
        { new SphereCollider { Radius = 1 }, new(0.8f, 0.8f, 0), null },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void A_ray_from_the_front_meets_a_shape_at_its_surface(Collider shape, Vector3 aside, float? distance)
    {
        _scene.Add(new Node("Target") { Components = { shape } });
        var hit = Pick.First(new Ray(aside + new Vector3(0, 0, 10), -Vector3.UnitZ));
        Assert.Equal(distance is null, hit is null);
        if (distance is { } expected)
            Assert.Equal(expected, hit!.Value.Distance, 0.001f);
    }

    /// <summary>
    /// The rays pass through both boxes, the Mill being nearer. (0, -0.5) lies in the Mill's
    /// triangle. (0.8, 0.5) lies only in the Bank's, which wins although it is behind. (-0.8, 0.5)
    /// lies in neither, so the nearer box counts.
    /// </summary>
    [Theory]
    [InlineData(0, -0.5f, "Mill")]
    [InlineData(0.8f, 0.5f, "Bank")]
    [InlineData(-0.8f, 0.5f, "Mill")]
    public void Of_two_boxes_in_a_row_the_one_whose_model_shows_is_picked_and_else_the_nearer(float x, float y, string picked)
    {
        // Both boxes are alike; only the triangle of the model inside differs.
        static BoxCollider Around(params Vector3[] face) =>
            new() { Size = new(2, 2, 2), Model = new([.. face.Select(corner => new MeshVertex { Position = corner })], [0, 1, 2], []) };
        _scene.Add(new Node("Mill") { Components = { Around(new(-1, -1, 0), new(1, -1, 0), new(0, 1, 0)) } });
        _scene.Add(new Node("Bank") { Position = new(0, 0, -3), Components = { Around(new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0)) } });
        Assert.Equal(picked, Pick.First(new Ray(new(x, y, 10), -Vector3.UnitZ))?.Collider.Node.Name);
    }

    [Fact]
    public void A_click_finds_the_nearest_building_however_its_node_is_turned_and_scaled()
    {
        _scene.Add(new Node("Camera") { Components = { new Camera() } });
        _scene.Add(new Node("Ground") { Layer = 3, Components = { new BoxCollider { Size = new(50, 0.1f, 50) } } });
        var far = new Node("Far")
        {
            Position = new(2, 0, -3),
            Tag = "Building",
            Components = { new BoxCollider { Size = new(1, 4, 1), Centre = new(0, 2, 0) } },
        };
        // Scaled by two, its box is 4 high and stands on the ground, so the point (2, 2, 1) looked
        // at below is its middle.
        var near = new Node("Near")
        {
            Position = new(2, 0, 1),
            Tag = "Building",
            Heading = 45,
            Scale = new(2),
            Components = { new BoxCollider { Size = new(1, 2, 1), Centre = new(0, 1, 0) } },
        };
        _scene.Add(far);
        _scene.Add(near);
        GameLoop.Step();

        var pixel = Camera.Main!.WorldToScreen(new(2, 2, 1));
        Assert.Same(near, Pick.AtPixel(pixel)!.Value.Collider.Node);
        // The mask lets only layer 3 through, so the building in front is passed over.
        Assert.Equal("Ground", Pick.AtPixel(pixel, 1 << 3)!.Value.Collider.Node.Name);
        // An inactive node is not picked, which leaves the far building to be found.
        near.Active = false;
        Assert.Same(far, Pick.AtPixel(Camera.Main.WorldToScreen(new(2, 2, -3)), tag: "Building")!.Value.Collider.Node);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    public void Ground_and_pixels_convert_both_ways(float fieldOfView)
    {
        _scene.Add(new Node("Camera")
        {
            Position = new(3, 0, -2),
            Components = { new Camera { FieldOfView = fieldOfView, Yaw = 20, Viewport = new(0.5f, 0, 0.5f, 1) } },
        });
        var place = new Vector3(4, 1, -1);
        var pixel = Camera.Main!.WorldToScreen(place);
        // The viewport is the right half of the screen, so the pixel has to lie in the right half
        // of 1280.
        Assert.InRange(pixel.X, 640, 1280);
        // A pixel stands for a whole line of places. Only with the height of the place, 1, does
        // the way back lead to the same point.
        Assert.True(Vector3.Distance(place, Camera.Main.ScreenToGround(pixel, height: 1)) < 0.01f);
    }
}
