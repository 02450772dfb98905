using System.Diagnostics;
using Topten.RichTextKit;
using Topten.RichTextKit.Utils;
using Velmor.Engine.Ui;

namespace Velmor.Engine.Tests.Ui;

public sealed class TextLifetimeTests
{
    /// <summary>
    /// The text library leaves its fonts to the collector. When one was freed while Skia still read it, the whole process
    /// ended with a segmentation fault, so a failure here shows as a test run that stops.
    /// </summary>
    [Fact]
    public void Fonts_are_not_collected_while_they_are_read()
    {
        using var end = new CancellationTokenSource();
        var collector = new Thread(() =>
        {
            while (!end.IsCancellationRequested)
            {
                GC.Collect(0);
                GC.WaitForPendingFinalizers();
            }
        });
        collector.Start();
        var typeface = Fonts.Get(Fonts.Text);
        int pieces = 0;
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < 2;)
            pieces += FontFallback.GetFontRuns(new Slice<int>(['a', 'b', 'c']), typeface).Count();
        end.Cancel();
        collector.Join();

        Assert.True(pieces > 0);
    }
}
