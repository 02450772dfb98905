using SkiaSharp;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Quests;

/// <summary>The thing that a quest is about, in a ring that fills as the quest nears its end; a finished one shines.</summary>
internal sealed class QuestMedal : Widget
{
    private const float Ring = 6;

    private readonly Icon _picture;
    private readonly Label _sign;
    private float _progress;

    public QuestMedal(float size = 66)
    {
        IsFlat = true;
        Width = Height = size;
        _picture = new Icon("", size * 0.72f) { AlignX = Align.Center, AlignY = Align.Center };
        _sign = new Label("", Theme.Large with { Size = size * 0.45f }) { AlignX = Align.Center, AlignY = Align.Center };
        Add(_picture);
        Add(_sign);
    }

    /// <summary>Without one there is only a question mark.</summary>
    public LiveQuest? Quest
    {
        set
        {
            _picture.Key = value is null ? "" : QuestPicture.Of(value);
            _sign.Text = value is null ? "?" : "";
            Set(ref _progress, value?.Progress ?? 0);
        }
    }

    /// <summary>The quest has come closer to its end, or has reached it.</summary>
    public void Cheer()
    {
        this.Bounce();
        UiRoot.Sound?.Invoke(_progress >= 1 ? "quest_done" : "quest_step");
        if (_progress >= 1 && Parent is Widget place)
            Confetti.Burst(place, new SKPoint(Bounds.MidX, Bounds.MidY), count: 22, power: 0.6f);
    }

    protected override bool IsPainted => true;

    protected override float Bleed => 12;

    protected override void Paint(SKCanvas canvas)
    {
        var area = SKRect.Create(Size);
        float radius = Size.Width / 2;
        bool isDone = _progress >= 1;
        canvas.Shadow(area, radius, 5, 120, 4);
        if (isDone)
            canvas.Fill(area.Grow(5), radius + 5, Theme.Gold.WithAlpha(150));
        canvas.Fill(area.Grow(2.5f), radius + 2.5f, Theme.Rgb(0x4A2818));
        canvas.Fill(area, radius, isDone ? Theme.Gold : Theme.Rgb(0xD9B98C));
        if (_progress is > 0 and < 1)
        {
            using var pen = Engine.Ui.Art.Pen(Theme.Green, Ring);
            canvas.DrawArc(area.Grow(-Ring / 2), -90, (IsMirrored ? -360 : 360) * _progress, false, pen);
        }
        var face = area.Grow(-Ring);
        canvas.Fill(face.Grow(1), radius - Ring + 1, Theme.Rgb(0x4A2818).WithAlpha(150));
        canvas.Fill(face, radius - Ring, isDone ? Theme.Rgb(0xFFF8D8) : Theme.Rgb(0xC4F0FA), isDone ? Theme.Rgb(0xFFDF86) : Theme.Rgb(0x6FBEE4));
    }
}
