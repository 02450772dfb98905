using System.Numerics;
using Velmor.Rules.Fight;

namespace Velmor.Rules.LaneFight;

/// <summary>How the unit makes room for others.</summary>
public sealed partial class UnitObject : ICrowded
{
    internal const float Room = 0.9f;

    private const float MostPush = 0.06f;

    CrowdPlace ICrowded.CrowdPlace => new(UnitID, Ground, CanFly, IsReady);

    void ICrowded.GiveWay(Vector2 push)
    {
        if (MoveSpeed <= 0 || IsRooted)
            return;

        // Whoever stands right ahead is passed on one side.
        var heading = Logic.Heading;
        float against = Vector2.Dot(push, heading);
        if (against < 0)
            push += new Vector2(-heading.Y, heading.X) * (UnitID % 2 == 0 ? -against : against);
        var place = Ground + Crowd.Soften(push, MostPush);
        Ground = CanFly ? _match.Ways.KeepInside(place) : _match.Ways.Nearest(place);
    }
}
