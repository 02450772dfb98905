using System.Numerics;

namespace Velmor.Rules.Fight;

/// <summary>How the unit makes room for others.</summary>
public partial class FightUnit : ICrowded
{
    internal const float Room = 1;

    private const float MostPush = 0.05f;

    CrowdPlace ICrowded.CrowdPlace => new(SpawnId, Ground, Stats.Flies, IsReady && IsAlive && !Stats.IsKamikaze && !Squeezes);

    void ICrowded.GiveWay(Vector2 push)
    {
        if (Stats.MoveSpeed <= 0 || IsRooted)
            return;
        if (IsAttacking)
        {
            // Fighters make room sideways, so that they keep their target in reach.
            var side = new Vector2(-Facing.Y, Facing.X);
            push = side * Vector2.Dot(push, side);
        }
        else if (IsWalking)
        {
            float against = Vector2.Dot(push, Heading);
            if (against < 0)
            {
                // Whoever stands right ahead is passed on the side to which the unit leans already.
                var side = new Vector2(-Heading.Y, Heading.X);
                float leaning = Vector2.Dot(push, side);
                float turn = MathF.Abs(leaning) > 1e-4f ? MathF.Sign(leaning) : SpawnId % 2 == 0 ? 1 : -1;
                push += side * (turn * -against) - Heading * (against * 0.5f);
            }
        }
        Place(Ground + Crowd.Soften(push, MostPush));
    }
}
