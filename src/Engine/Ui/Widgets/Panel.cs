using SkiaSharp;

namespace Velmor.Engine.Ui;

/// <summary>A window of the game: wooden frame, title, corner button. Its children stand in a column.</summary>
public class Panel : Column
{
    /// <summary>Room for the ribbon's folded ends and the corner button.</summary>
    private const float RibbonEnds = 84;

    private readonly Ribbon _ribbon;
    private readonly IconButton _close;
    private bool _isClosing;

    public Panel(string title = "")
    {
        (AlignX, AlignY) = (Align.Center, Align.Center);
        Padding = (28, 28, 28, 26);
        Gap = 12;
        Margin = (44, 30, 44, 12);
        Solid = true;
        _ribbon = new Ribbon(title) { Floats = true, AlignX = Align.Center, AlignY = Align.Start, Margin = (RibbonEnds, -20, RibbonEnds, 0) };
        _close = new IconButton("close", 46, ButtonKind.Destroy)
        {
            Name = "Close",
            Sound = "ClosePanelAudio",
            Floats = true,
            AlignX = Align.End,
            AlignY = Align.Start,
            Margin = (0, -13, -12, 0),
            Clicked = () =>
            {
                Confetti.Crumbs(new(_close!.ScreenBounds.MidX, _close.ScreenBounds.MidY));
                Close();
            },
        };
        Add(_ribbon);
        Add(_close);
        Title = title;
    }

    public string Title
    {
        get => _ribbon.Text;
        set
        {
            _ribbon.Text = value;
            _ribbon.Active = value.Length > 0;
            Padding = Padding with { Top = value.Length > 0 ? 42 : 28 };
        }
    }

    /// <summary>Name of the corner button, for a guide that points at it.</summary>
    public string CloseName { get => _close.Name; set => _close.Name = value; }

    public SKColor TitleColor { get => _ribbon.Color; set => _ribbon.Color = value; }

    /// <summary>Whether the player may close it: by the corner button, Escape or a press beside it.</summary>
    public bool CanClose { get => _close.Active; set => _close.Active = value; }

    /// <summary>What Enter presses as long as the keyboard has chosen nothing else.</summary>
    public Button? Confirm { get; set; }

    /// <summary>It belongs to something in the world, which stays in sight beside it.</summary>
    public bool LeavesView { get; set; }

    /// <summary>Called once the panel begins to close.</summary>
    public Action? Closed { get; set; }

    protected override bool IsPainted => true;

    protected override float Bleed => 34;

    /// <summary>Shows the panel over everything else, which is dimmed and waits.</summary>
    public void Open() => Modals.Open(this);

    /// <summary>Takes the panel away: one that was opened is destroyed, one that belongs to a screen is hidden.</summary>
    public void Close()
    {
        if (_isClosing || !Active)
            return;
        _isClosing = true;
        if (!Modals.Close(this))
            this.PopOut(() => Active = false);
        Closed?.Invoke();
    }

    protected override void Switched()
    {
        base.Switched();
        if (!Active)
            return;
        _isClosing = false;
        this.PopIn();
    }

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        canvas.Frame(area);
        canvas.Stud(17, area.Bottom - 17);
        canvas.Stud(area.Right - 17, area.Bottom - 17);
        canvas.Stud(IsMirrored ? area.Right - 17 : 17, 17);
        if (!CanClose)
            canvas.Stud(IsMirrored ? 17 : area.Right - 17, 17);
    }
}
