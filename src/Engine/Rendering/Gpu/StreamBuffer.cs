using Silk.NET.OpenGL;

namespace Velmor.Engine.Rendering.Gpu;

/// <summary>Memory for what is made anew again and again. It stays: new memory costs more than what is written to it.</summary>
internal sealed unsafe class StreamBuffer(GL gl)
{
    private int _held;

    public uint Id { get; } = gl.GenBuffer();

    /// <param name="target">Where it is bound, and stays so.</param>
    public void Fill<T>(BufferTargetARB target, ReadOnlySpan<T> values) where T : unmanaged
    {
        gl.BindBuffer(target, Id);
        if (values.Length > _held)
        {
            _held = values.Length + values.Length / 2;
            gl.BufferData(target, (nuint)(_held * sizeof(T)), null, BufferUsageARB.StreamDraw);
        }
        gl.BufferSubData(target, 0, values);
    }
}
