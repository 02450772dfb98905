using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;
using Velmor.Engine.Models;

namespace Velmor.Engine.Rendering;

/// <summary>
/// Pictures of things for the interface, made from their models when they are first wanted. Nobody waits:
/// a model is built and its picture finished on other threads, and no frame draws more of them than it can bear.
/// Finished pictures are kept in a folder, if there is one, for the next start.
/// </summary>
/// <param name="findModel">Gives the model of a key, null when there is none; runs on any thread.</param>
/// <param name="version">Changes when the models do; old pictures are then made anew.</param>
public sealed class ModelPictures(Renderer renderer, Func<string, Prefab?> findModel, string? folder, string version) : IDisposable
{
    private const int Size = 192, OutlineSteps = 16;
    private const float OutlineWidth = 3.5f;

    // While nothing is asked for, an expected picture is begun each so many frames.
    private const int QuietFrames = 4;

    private static readonly TimeSpan shareOfFrame = TimeSpan.FromMilliseconds(6);

    private static readonly SKColor outlineColour = new(0x4A, 0x28, 0x18);

    private readonly ConcurrentDictionary<string, Task<SKImage?>> pictures = new();
    private readonly ConcurrentQueue<(Prefab Model, TaskCompletionSource<SKBitmap> Drawn)> waiting = new();
    private readonly Queue<string> expected = new();
    private ModelPainter? painter;
    private int quietFrames;
    private bool closed;

    /// <summary>Whether pictures were asked for that are not ready.</summary>
    public bool IsBusy => pictures.Values.Any(picture => !picture.IsCompleted);

    /// <summary>The picture, or null as long as it is being made. Ask again in a later frame. Many share it: do not dispose it.</summary>
    public SKImage? Find(string key)
    {
        if (closed)
            return null; // Nobody would draw it any more.
        var picture = pictures.GetOrAdd(key, wanted => Task.Run(() => CreateAsync(wanted)));
        return picture.IsCompletedSuccessfully ? picture.Result : null;
    }

    /// <summary>Makes these in quiet moments, so that they are there when somebody asks.</summary>
    public void Expect(IEnumerable<string> keys)
    {
        foreach (string key in keys)
            expected.Enqueue(key);
    }

    /// <summary>Draws some of the models that wait for it; call once a frame, where drawing is allowed.</summary>
    public void DrawNext()
    {
        if (waiting.IsEmpty)
        {
            if (++quietFrames % QuietFrames == 0 && expected.TryDequeue(out string? key))
                Find(key);
            return;
        }
        long start = Stopwatch.GetTimestamp();
        renderer.PrepareState();
        painter ??= new ModelPainter(renderer);
        while (waiting.TryDequeue(out var next))
        {
            next.Drawn.SetResult(painter.Paint(next.Model));
            if (Stopwatch.GetElapsedTime(start) > shareOfFrame)
                return;
        }
    }

    public void Dispose()
    {
        closed = true;
        painter?.Dispose();
    }

    private async Task<SKImage?> CreateAsync(string key)
    {
        try
        {
            string? file = folder is null ? null : Path.Combine(folder, version, string.Concat(key.Select(c => char.IsLetterOrDigit(c) ? c : '_')) + ".png");
            if (File.Exists(file) && SKImage.FromEncodedData(file) is { } kept)
                return kept;
            if (findModel(key) is not { } model)
                return null;
            var drawn = new TaskCompletionSource<SKBitmap>(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Enqueue((model, drawn));
            using var bitmap = await drawn.Task.ConfigureAwait(false);
            var picture = Finish(bitmap);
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
    private static SKImage Finish(SKBitmap drawn)
    {
        var info = new SKImageInfo(Size, Size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var small = SKSurface.Create(info);
        small.Canvas.Scale(1, -1, 0, Size / 2f);
        using (var large = SKImage.FromBitmap(drawn))
            small.Canvas.DrawImage(large, new SKRect(0, 0, Size, Size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using var model = small.Snapshot();

        using var surface = SKSurface.Create(info);
        using (var dark = new SKPaint { ColorFilter = SKColorFilter.CreateBlendMode(outlineColour, SKBlendMode.SrcIn) })
        {
            for (int i = 0; i < OutlineSteps; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / OutlineSteps);
                surface.Canvas.DrawImage(model, cos * OutlineWidth, sin * OutlineWidth, new SKSamplingOptions(SKFilterMode.Linear), dark);
            }
        }
        surface.Canvas.DrawImage(model, 0, 0);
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
}
