namespace Zurazar;

/// <summary>Cuts frames out of a stream that comes in pieces.</summary>
public sealed class FrameReader
{
    private byte[] _bytes = new byte[2048];
    private int _length;

    /// <summary>Adds what has just come.</summary>
    public void Add(ReadOnlySpan<byte> piece)
    {
        if (_length + piece.Length > _bytes.Length)
            Array.Resize(ref _bytes, Math.Max(_bytes.Length * 2, _length + piece.Length));
        piece.CopyTo(_bytes.AsSpan(_length));
        _length += piece.Length;
    }

    /// <summary>Takes the next frame that is whole.</summary>
    /// <exception cref="InvalidDataException">It says that it is longer than any of ours.</exception>
    public bool TryTake(out ushort id, out byte[] payload)
    {
        (id, payload) = (0, []);
        if (_length < Serializer.HeaderSize)
            return false;
        (id, uint length) = Serializer.Header(_bytes);
        if (length > Serializer.MostPayload)
            throw new InvalidDataException($"a frame of {length} bytes");
        int end = Serializer.HeaderSize + (int)length;
        if (_length < end)
            return false;

        payload = _bytes[Serializer.HeaderSize..end];
        _bytes.AsSpan(end, _length - end).CopyTo(_bytes);
        _length -= end;
        return true;
    }
}
