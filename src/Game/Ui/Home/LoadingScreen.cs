using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Covers everything while a place is being prepared, and tells line by line what keeps them.</summary>
internal sealed class LoadingScreen : Overlay
{
    private const int Lines = 4;
    private const float SecondsBetweenLines = 0.5f;

    private readonly Column _lines = new() { Gap = 6, AlignY = Align.Center };

    public LoadingScreen()
    {
        (Solid, Active) = (true, false);
        Add(new Box(BoxLook.Dark)
        {
            AlignX = Align.Center,
            AlignY = Align.Center,
            Padding = (20, 12),
            Children = { new Row { Gap = 12, Children = { TurningIcon.Create(34), _lines } } },
        });
    }

    protected override bool IsPainted => true;

    protected override void Switched()
    {
        base.Switched();
        if (!Active)
            return;
        _lines.DestroyChildren();
        for (int i = 0; i < Lines; i++)
        {
            var line = new Label(Vars.read_lok($"txtLoading_{i}"), Theme.Bright) { Opacity = 0 };
            _lines.Add(line);
            line.PopIn(delay: i * SecondsBetweenLines);
        }
    }

    protected override void Paint(SKCanvas canvas) => canvas.Fill(SKRect.Create(Size), 0, Theme.Night.WithAlpha(150));
}
