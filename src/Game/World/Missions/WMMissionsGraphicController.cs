using SkiaSharp;
using Velmor.Engine.Ui;
using Zurazar;

namespace Velmor.World;

/// <summary>The slips of both missions over the way home. They slide in from the side.</summary>
public sealed class WMMissionsGraphicController : Column
{
    private const float Aside = 420, SlideSeconds = 0.28f, Apart = 0.1f;

    private readonly MissionSlip _ships = new(EventType.SHIP), _monsters = new(EventType.ISLAND);

    public WMMissionsGraphicController()
    {
        (AlignX, AlignY) = (Align.End, Align.End);
        Margin = (0, 0, 26, 156);
        Gap = 12;
        foreach (var slip in Slips)
        {
            slip.Button.Clicked = () => Collected?.Invoke(slip.Type);
            Add(slip);
        }
    }

    /// <summary>The player wants what a mission brings.</summary>
    public Action<EventType>? Collected { get; set; }

    public bool IsOut { get; private set; }

    /// <summary>Whether there is a mission at all.</summary>
    public bool Any => Slips.Any(static slip => slip.Active);

    private MissionSlip[] Slips => [_ships, _monsters];

    public void InitiateElements(EventType type, DailyEvent? mission)
    {
        var slip = Slips.Single(slip => slip.Type == type);
        slip.Active = mission is not null;
        if (mission is not null)
            slip.Show(mission);
    }

    public void Slide(bool isOut)
    {
        IsOut = isOut;
        Active = true;
        float delay = 0, aside = IsMirrored ? -Aside : Aside;
        foreach (var slip in Slips)
        {
            float from = isOut ? aside : slip.Offset.X, to = isOut ? 0 : aside;
            Motion.Run(slip, SlideSeconds, share => slip.Offset = new SKPoint(from + (to - from) * share, 0),
                () => Active = IsOut, delay: delay, name: "slide");
            delay += Apart;
        }
    }
}
