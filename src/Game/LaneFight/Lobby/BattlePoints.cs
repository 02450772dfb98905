using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.LaneFight;

/// <summary>How strong somebody is said to be: his medal and the points behind it.</summary>
internal sealed class BattlePoints : Row
{
    public BattlePoints(int points)
    {
        (Gap, Pack) = (8, Align.Center);
        Add(new RankSign(RankKind.Medal, 38) { Rank = UIController.MedalOf(points, PlayerData.medalPointsRequirement) });
        Add(new Label(points.Grouped(), Theme.Heading) { AlignY = Align.Center });
    }
}
