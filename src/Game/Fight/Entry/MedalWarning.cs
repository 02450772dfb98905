using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Tells how far the player is from the medal that fights against other players ask for.</summary>
public sealed class MedalWarning : Panel
{
    public MedalWarning() : base(Vars.read_lok("txtMedal_1"))
    {
        Width = 460;
        int points = PlayerData.GetValueForID(CounterIds.CounterPowerPoints), needed = Needed;
        Add(new Row
        {
            Gap = 16,
            Children =
            {
                new RankSign(RankKind.Medal, 80) { Rank = 1, AlignY = Align.Center },
                new RichLabel(Vars.read_lok("arena_needs_medal"), Theme.Body with { Size = 17 }) { Grow = 1, AlignY = Align.Center },
            },
        });
        Add(new ProgressBar(points / (float)needed, Theme.Gold) { Height = 26, Text = $"{points.Grouped()} / {needed.Grouped()}" });
        Add(Confirm = new Button(Vars.read_lok("btnAllRight")) { AlignX = Align.Center, MinWidth = 150, Clicked = Close });
    }

    public static bool IsDue => PlayerData.GetValueForID(CounterIds.CounterPowerPoints) < Needed;

    private static int Needed => PlayerData.medalPointsRequirement[0];
}
