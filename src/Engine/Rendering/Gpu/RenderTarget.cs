/*
 * Wraps an OpenGL framebuffer that draws either into renderbuffers it creates and owns or into
 * textures it is given. Both public constructors first run the private one, which creates the
 * framebuffer and leaves it bound, so that the attachments and the final Check apply to it.
 * Afterwards Bind selects it for drawing, and CopyTo passes its content to another framebuffer.
 */
using Silk.NET.OpenGL;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>Somewhere to draw to that is not the screen: colour with depth and stencil, smoothed by several samples if wanted.</summary>
internal sealed class RenderTarget : IDisposable
{
    private readonly GL _gl;
    private readonly uint _colourBuffer, _depthBuffer;

    private RenderTarget(GL gl, int width, int height)
    {
        _gl = gl;
        (Width, Height) = (width, height);
        Id = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, Id);
    }

    /// <summary>Can be drawn to and copied from, not sampled.</summary>
    public RenderTarget(GL gl, int width, int height, int samples) : this(gl, width, height)
    {
        Samples = samples;
        _colourBuffer = Buffer(FramebufferAttachment.ColorAttachment0, InternalFormat.Rgba8);
        _depthBuffer = Buffer(FramebufferAttachment.DepthStencilAttachment, InternalFormat.Depth24Stencil8);
        Check();

        uint Buffer(FramebufferAttachment place, InternalFormat format)
        {
            uint buffer = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
            // Zero samples gives ordinary storage with a single sample of each point.
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)samples, format, (uint)width, (uint)height);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
            return buffer;
        }
    }

    /// <summary>Draws into textures; without a colour texture only depth is kept.</summary>
    public RenderTarget(GL gl, GpuTexture? colour, GpuTexture depth) : this(gl, depth.Width, depth.Height)
    {
        // With no colour attachment the draw buffer is switched off, as colour output has nowhere
        // to go.
        if (colour is not null)
            gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, colour.Id, 0);
        else
            gl.DrawBuffer(DrawBufferMode.None);
        // This attachment point covers depth and stencil together, so the texture's format needs
        // both.
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthStencilAttachment, TextureTarget.Texture2D, depth.Id, 0);
        Check();
    }

    public uint Id { get; }

    public int Width { get; }

    public int Height { get; }

    public int Samples { get; }

    public void Bind()
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, Id);
        // The viewport is not part of the framebuffer's state, so it has to be set along with the
        // target.
        _gl.Viewport(0, 0, (uint)Width, (uint)Height);
    }

    /// <param name="x">Where the picture goes within the target, in pixels from its left.</param>
    /// <param name="y">The same from its lower edge.</param>
    public void CopyTo(uint target, ClearBufferMask what, int x = 0, int y = 0)
    {
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, Id);
        _gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, target);
        // Both areas are equally large, so nothing is scaled; several samples are merged if the
        // target has only one. Nearest is the only filter OpenGL accepts for depth and stencil.
        _gl.BlitFramebuffer(0, 0, Width, Height, x, y, x + Width, y + Height, what, BlitFramebufferFilter.Nearest);
    }

    public void Dispose()
    {
        _gl.DeleteFramebuffer(Id);
        // Zero means that the texture constructor was used; those textures are left for their
        // owner to free.
        if (_colourBuffer != 0)
            _gl.DeleteRenderbuffer(_colourBuffer);
        if (_depthBuffer != 0)
            _gl.DeleteRenderbuffer(_depthBuffer);
    }

    private void Check()
    {
        var status = _gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer);
        if (status != GLEnum.FramebufferComplete)
            throw new InvalidOperationException($"The graphics card refuses a drawing target of {Width} x {Height}: {status}");
    }
}
