/*
 * Wraps an OpenGL texture together with its size. Each factory method creates and binds the
 * texture, fills or reserves its storage, then sets filters and wrapping. These steps act on
 * whatever texture is bound to the active unit, so their order matters and nothing else may be
 * bound in between. The owner disposes of it while the OpenGL context is still current.
 */
using Silk.NET.OpenGL;
using SkiaSharp;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>A picture on the graphics card.</summary>
internal sealed unsafe class GpuTexture : IDisposable
{
    private readonly GL _gl;

    private GpuTexture(GL gl, int width, int height)
    {
        _gl = gl;
        (Width, Height) = (width, height);
        Id = gl.GenTexture();
        // Stays bound on return, which Fill, Sample and the factory methods rely on.
        gl.BindTexture(TextureTarget.Texture2D, Id);
    }

    public uint Id { get; }

    public int Width { get; }

    public int Height { get; }

    /// <summary>
    /// Without pixels this only reserves storage, and the content is undefined until something
    /// draws into it. Given pixels must be rows of four bytes a point, without gaps.
    /// </summary>
    public static GpuTexture Colour(GL gl, int width, int height, void* pixels = null, bool repeat = false)
    {
        var texture = new GpuTexture(gl, width, height);
        texture.Fill(0, width, height, pixels);
        texture.Sample(TextureMinFilter.Linear, TextureMagFilter.Linear, repeat);
        return texture;
    }

    public static GpuTexture Empty(GL gl, int width, int height) => Colour(gl, width, height);

    public static GpuTexture From(GL gl, SKImage image)
    {
        // May be disposed of on return, since OpenGL has copied the pixels by the time each upload
        // call ends.
        using var picture = new MipPicture(image);
        return From(gl, picture);
    }

    public static GpuTexture From(GL gl, MipPicture picture)
    {
        var texture = new GpuTexture(gl, picture.Levels[0].Width, picture.Levels[0].Height);
        foreach (var (level, bitmap) in picture.Levels.Index())
            texture.Fill(level, bitmap.Width, bitmap.Height, (void*)bitmap.GetPixels());
        // This filter reads the smaller levels, so the texture is only complete if they halve all
        // the way down to 1 × 1.
        texture.Sample(TextureMinFilter.LinearMipmapLinear, TextureMagFilter.Linear, false);
        return texture;
    }

    /// <summary>Three numbers of full range for each point.</summary>
    public static GpuTexture Values(GL gl, int width, int height, ReadOnlySpan<float> rgb)
    {
        // OpenGL reads width × height × 3 floats from a bare pointer, so the span must hold as
        // many: 12 for 2 × 2 points. They are stored as half floats.
        var texture = new GpuTexture(gl, width, height);
        fixed (float* values = rgb)
            gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgb16f, (uint)width, (uint)height, 0, PixelFormat.Rgb, PixelType.Float, values);
        texture.Sample(TextureMinFilter.Linear, TextureMagFilter.Linear, false);
        return texture;
    }

    /// <summary>Distances from the camera or the sun; comparing ones answer how much of a place is lit.</summary>
    public static GpuTexture Depth(GL gl, int width, int height, bool comparing)
    {
        var texture = new GpuTexture(gl, width, height);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Depth24Stencil8, (uint)width,
            (uint)height, 0, PixelFormat.DepthStencil, PixelType.UnsignedInt248, null);
        // With comparison on, linear filtering blends the results of neighbouring comparisons and
        // so softens the edge; plain depths are read unblended.
        texture.Sample(comparing ? TextureMinFilter.Linear : TextureMinFilter.Nearest, comparing ? TextureMagFilter.Linear : TextureMagFilter.Nearest, false);
        if (comparing)
        {
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareMode, (int)TextureCompareMode.CompareRefToTexture);
            // A place passes when its depth is at most the stored one: 0.4 against a stored 0.5
            // counts as lit, 0.6 doesn't.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureCompareFunc, (int)DepthFunction.Lequal);
            // Beyond the map nothing throws a shadow.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, (int)TextureWrapMode.ClampToBorder);
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, (int)TextureWrapMode.ClampToBorder);
            // The border holds the greatest depth, 1, so each comparison out there passes. The
            // wrapping set above must follow Sample, which sets clamping to the edge.
            gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureBorderColor, [1f, 1f, 1f, 1f]);
        }
        return texture;
    }

    public void Bind(int unit)
    {
        // The unit stays active afterwards, so later texture calls act on it. A shader's sampler
        // must be given the same number.
        _gl.ActiveTexture(TextureUnit.Texture0 + unit);
        _gl.BindTexture(TextureTarget.Texture2D, Id);
    }

    /// <summary>Whether points between the picture's own are blended from them. Where none are needed, the nearest costs less.</summary>
    public void Blend(bool blends)
    {
        // Changes the texture bound to the active unit, not necessarily this one, so call Bind
        // first. Neither filter reads smaller levels.
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)(blends ? TextureMinFilter.Linear : TextureMinFilter.Nearest));
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)(blends ? TextureMagFilter.Linear : TextureMagFilter.Nearest));
    }

    /// <summary>Takes the picture's nearest size instead of blending two. Soft shapes look alike, at a fifth less.</summary>
    public void TakeNearestSize()
    {
        _gl.BindTexture(TextureTarget.Texture2D, Id);
        // Needs a texture with all its smaller levels, as From makes; one with a single level
        // would be incomplete.
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)TextureMinFilter.LinearMipmapNearest);
    }

    public void Dispose() => _gl.DeleteTexture(Id);

    private void Fill(int level, int width, int height, void* pixels)
    {
        // Rows of four-byte points always end on a multiple of 4, so no padding is assumed: 3
        // points take 12 bytes.
        _gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        _gl.TexImage2D(TextureTarget.Texture2D, level, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, pixels);
    }

    private void Sample(TextureMinFilter smaller, TextureMagFilter larger, bool repeat)
    {
        int wrap = (int)(repeat ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge);
        // OpenGL's default filter expects smaller levels, so a texture with only one can't be
        // sampled properly until this is set.
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)smaller);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)larger);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapS, wrap);
        _gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureWrapT, wrap);
    }
}
