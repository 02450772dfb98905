using Silk.NET.OpenGL;
using Velmor.Engine.Rendering.Gpu;

namespace Velmor.Engine.Rendering;

/// <summary>All that is drawn once for a ground and then only shown: its painting, shadows, heights and pictures.</summary>
internal sealed class KeptPlace(GL gl, MeshStore meshes, ShaderProgram depth, Ground? ground) : IDisposable
{
    // Tells places apart.
    private readonly GroundPainting? _painted = ground?.Painting;

    public Scenery Scenery { get; } = new(gl, meshes, depth);

    public GpuTexture? Painting { get; } = Upload(gl, ground?.Painting);

    public Dictionary<Camera, SceneryTiles> Tiles { get; } = [];

    public SeaPicture Sea { get; } = new(gl);

    /// <summary>Whether the player comes back to it.</summary>
    public bool IsHome { get; } = ground?.IsHome == true;

    public bool IsOf(Ground? other) => ReferenceEquals(other?.Painting, _painted);

    /// <summary>Gives the tiles of cameras that are gone to new ones that look the same way, and frees the rest.</summary>
    public void PassTilesOn()
    {
        foreach (var gone in Tiles.Keys.Except(Stage.Cameras).ToArray())
        {
            Tiles.Remove(gone, out var left);
            if (Stage.Cameras.Find(camera => !Tiles.ContainsKey(camera) && left!.Sight == (camera.TowardsEye, camera.Layers)) is { } heir)
                (Tiles[heir], left!.Camera) = (left, heir);
            else
                left!.Dispose();
        }
    }

    /// <summary>Frees what only drawing needs, as the player is somewhere else.</summary>
    public void Rest()
    {
        foreach (var cache in Tiles.Values)
            cache.Rest();
    }

    public void Dispose()
    {
        Sea.Dispose();
        foreach (var cache in Tiles.Values)
            cache.Dispose();
        Painting?.Dispose();
        Scenery.Dispose();
    }

    private static GpuTexture? Upload(GL gl, GroundPainting? painting)
    {
        using var picture = painting?.Take();
        return picture is null ? null : GpuTexture.From(gl, picture);
    }
}
