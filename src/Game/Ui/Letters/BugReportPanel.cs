using System.Globalization;
using System.Runtime.InteropServices;
using SkiaSharp;
using Velmor.Engine.Rendering;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;

namespace Velmor.Ui;

/// <summary>Something is broken: what the player saw, and what it should have been.</summary>
public sealed class BugReportPanel : LetterPanel
{
    private const int PictureWidth = 640;

    /// <summary>A window takes that long to be gone from the picture.</summary>
    private const double ClosingSeconds = 0.3;

    private readonly SKImage? _screen;
    private readonly Picture _picture;

    /// <param name="screen">What the player saw; nothing where there is no window.</param>
    public BugReportPanel(SKImage? screen) : base(Vars.read_lok("btnReportBug"), Vars.read_lok("txtBugHint"), height: 96)
    {
        _screen = screen is null ? null : Shrink(screen);
        // A letter that was begun tells of what its own picture shows.
        _picture = new(Begun.Picture ?? _screen) { Height = 190, AlignX = Align.Center };
        if (_picture.Source is not null)
        {
            Add(new Box(BoxLook.Inset) { Padding = 8, Children = { _picture } });
            Add(new Label(Vars.read_lok("txtBugPicture"), Theme.Small) { TextAlign = Align.Center });
        }
        if (Vars.IsDevelopmentBuild)
            Add(new Label(Facts(), Theme.Small) { Wraps = true });
        Add(Letter);
        AddEnd();
    }

    /// <summary>Takes a picture of the screen, once other windows have left it, and asks what is wrong with it.</summary>
    public static async Task CatchBug(UIController hub)
    {
        await Engine.Scenes.Time.RealDelay(ClosingSeconds);
        if (UiRoot.Window is null)
            hub.Show(() => new BugReportPanel(null));
        else
            Screen.Capture(screen => hub.Show(() => new BugReportPanel(screen)));
    }

    private protected override Draft Written => new(Letter.Text, Picture: _picture.Source);

    private protected override void Keep()
    {
        // Whoever begins anew means what he sees now.
        if (!HasText)
            _picture.Source = _screen;
        base.Keep();
    }

    private protected override Task<ReportAnswer> Post()
    {
        using var png = _picture.Source?.Encode(SKEncodedImageFormat.Png, quality: 100);
        return ReportBug.SendBug(Letter.Text, png is null ? "" : Convert.ToBase64String(png.AsSpan()));
    }

    /// <summary>For whoever tests on several machines.</summary>
    private static string Facts()
    {
        string time = Engine.Scenes.Time.Clock.GetUtcNow().ToString("HH:mm dd MMMM, yyyy", CultureInfo.InvariantCulture);
        return $"Name: {PlayerData.PlayerName}\nInfo: {RuntimeInformation.OSDescription}\n"
            + $"Time: {time}\nTimeZone: {TimeZoneInfo.Local.DisplayName}";
    }

    private static SKImage Shrink(SKImage screen)
    {
        using var small = new SKBitmap(new SKImageInfo(PictureWidth, PictureWidth * screen.Height / screen.Width, SKColorType.Rgba8888, SKAlphaType.Opaque));
        screen.ScalePixels(small.PeekPixels(), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        small.SetImmutable();
        return SKImage.FromBitmap(small);
    }
}
