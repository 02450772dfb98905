using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;
using Velmor.Engine.Models;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Rendering;

/// <summary>
/// Pictures of things for the interface, made from their models when they are first wanted. Nobody waits:
/// a model is built and its picture finished on other threads, and no frame draws more of them than it can bear.
/// Finished pictures are kept in a folder, if there is one, for the next start. In memory stay those that were expected
/// and some of the others.
/// </summary>
/// <param name="findModel">Gives the model of a key, null when there is none; runs on any thread.</param>
/// <param name="version">Changes when the models do; old pictures are then made anew.</param>
public sealed class ModelPictures(Renderer renderer, Func<string, Prefab?> findModel, string? folder, string version) : IDisposable
{
    /// <summary>Pixels along a side of a picture that is a part of a window, and of one that fills half the screen's height.</summary>
    public const int Small = 192, Large = 512;

    private const int OutlineSteps = 16;
    private const float OutlineWidth = 3.5f;

    // While nothing is asked for, an expected picture is begun each so many frames.
    private const int QuietFrames = 4;

    // After so many, the painter gives back the memory it paints in.
    private const int RestFrames = 60;

    // Bytes of unexpected pictures that stay in memory while no window shows them.
    private const int MostKept = 8 << 20;

    private static readonly TimeSpan s_shareOfFrame = TimeSpan.FromMilliseconds(6);

    private static readonly SKColor s_outlineColour = new(0x4A, 0x28, 0x18);

    private readonly ConcurrentDictionary<(string Key, int Size), Kept> _pictures = new();
    private readonly ConcurrentQueue<(Prefab Model, int Size, TaskCompletionSource<SKBitmap> Drawn)> _waiting = new();
    private readonly Queue<string> _expected = new();
    private readonly HashSet<string> _lasting = [];
    private ModelPainter? _painter;
    private (Prefab Model, int Size, TaskCompletionSource<SKBitmap> Drawn) _drawn;
    private IEnumerator<SKBitmap?>? _drawing;
    private int _quietFrames, _lastAsked;
    private bool _closed;

    /// <summary>Whether pictures were asked for that are not ready.</summary>
    public bool IsBusy => _pictures.Values.Any(kept => !kept.Picture.IsCompleted);

    /// <summary>The picture, or null as long as it is being made. Ask again in a later frame. Many share it: do not dispose it.</summary>
    public SKImage? Find(string key, int size = Small)
    {
        if (_closed)
            return null; // Nobody would draw it any more.
        var kept = _pictures.GetOrAdd((key, size), wanted => new Kept(Task.Run(() => CreateAsync(wanted.Key, wanted.Size))));
        kept.Asked = Interlocked.Increment(ref _lastAsked);
        return kept.Picture.IsCompletedSuccessfully ? kept.Picture.Result : null;
    }

    /// <summary>Makes these in quiet moments, so that they are there when somebody asks.</summary>
    public void Expect(IEnumerable<string> keys)
    {
        foreach (string key in keys.Where(_lasting.Add))
            _expected.Enqueue(key);
    }

    /// <summary>Draws some of the models that wait for it; call once a frame, where drawing is allowed.</summary>
    public void DrawNext()
    {
        if (_waiting.IsEmpty && _drawing is null)
        {
            if (++_quietFrames % QuietFrames == 0 && _expected.TryDequeue(out string? key))
                Find(key);
            if (_quietFrames == RestFrames)
            {
                _painter?.Rest();
                Forget();
            }
            return;
        }
        _quietFrames = 0;
        long start = Stopwatch.GetTimestamp();
        renderer.PrepareState();
        _painter ??= new ModelPainter(renderer);
        do
        {
            if (_drawing is null)
            {
                if (!_waiting.TryDequeue(out _drawn))
                    return;
                // Drawn at twice its size, it is reduced without steps in its edges.
                _drawing = _painter.Paint(_drawn.Model, _drawn.Size * 2);
            }
            _drawing.MoveNext();
            if (_drawing.Current is not { } picture)
                continue;
            _drawn.Drawn.SetResult(picture);
            _drawing = null;
        }
        while (Stopwatch.GetElapsedTime(start) < s_shareOfFrame);
    }

    public void Dispose()
    {
        _closed = true;
        _painter?.Dispose();
    }

    /// <summary>Lets go of what nobody has asked for in the longest time. Windows that show it keep it.</summary>
    private void Forget()
    {
        long bytes = 0;
        foreach (var (wanted, kept) in _pictures.Where(picture => !_lasting.Contains(picture.Key.Key)).OrderByDescending(picture => picture.Value.Asked))
        {
            bytes += wanted.Size * wanted.Size * 4;
            if (bytes > MostKept && kept.Picture.IsCompleted)
                _pictures.TryRemove(wanted, out _);
        }
    }

    private async Task<SKImage?> CreateAsync(string key, int size)
    {
        try
        {
            string name = string.Concat(key.Select(c => char.IsLetterOrDigit(c) ? c : '_')) + (size == Small ? ".png" : $"-{size}.png");
            string? file = folder is null ? null : Path.Combine(folder, version, name);
            if (File.Exists(file) && SKImage.FromEncodedData(file) is { } kept)
                return kept;
            if (findModel(key) is not { } model)
                return null;
            var drawn = new TaskCompletionSource<SKBitmap>(TaskCreationOptions.RunContinuationsAsynchronously);
            _waiting.Enqueue((model, size, drawn));
            using var bitmap = await drawn.Task.ConfigureAwait(false);
            var picture = Finish(bitmap, size);
            if (file is not null)
                Keep(picture, file);
            return picture;
        }
        catch (Exception error)
        {
            Log.Error(error, $"picture of {key}");
            return null;
        }
    }

    /// <summary>Reduces the drawing, turns it the right way up and surrounds it with a dark line.</summary>
    private static SKImage Finish(SKBitmap drawn, int size)
    {
        using var small = PaintSurface.Create(size, size);
        small.Canvas.Scale(1, -1, 0, size / 2f);
        using (var large = SKImage.FromBitmap(drawn))
            small.Canvas.DrawImage(large, new SKRect(0, 0, size, size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var model = small.Snapshot();

        // Coloured once instead of with each step.
        small.Canvas.DrawColor(s_outlineColour, SKBlendMode.SrcIn);
        using var shape = small.Snapshot();

        using var surface = PaintSurface.Create(size, size);
        for (int i = 0; i < OutlineSteps; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / OutlineSteps);
            surface.Canvas.DrawImage(shape, cos * OutlineWidth, sin * OutlineWidth, new SKSamplingOptions(SKFilterMode.Linear));
        }
        surface.Canvas.DrawImage(model, 0, 0, SKSamplingOptions.Default);
        return surface.Snapshot();
    }

    private static void Keep(SKImage picture, string file)
    {
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            using var data = picture.Encode(SKEncodedImageFormat.Png, 100);
            // Another process may read it: it appears whole or not at all.
            string unfinished = $"{file}.{Environment.ProcessId}";
            File.WriteAllBytes(unfinished, data.ToArray());
            File.Move(unfinished, file, overwrite: true);
        }
        catch (IOException)
        {
            // Only this start was faster for it.
        }
    }

    private sealed class Kept(Task<SKImage?> picture)
    {
        public Task<SKImage?> Picture => picture;

        /// <summary>Counts up with every question.</summary>
        public int Asked { get; set; }
    }
}
