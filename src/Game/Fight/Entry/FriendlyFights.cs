using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Fights that two friends have agreed on. The computer plays the simulated neighbours.</summary>
public static class FriendlyFights
{
    private const int FriendlyFight = 4;

    /// <summary>Has the player choose troops for it.</summary>
    public static void Prepare(InvitesData invitation)
    {
        var launch = FightLaunch.Begin(FightTypeEnum.FriendlyFight, FriendlyFight);
        if (Neighbours.Of(invitation.UserId) is { } neighbour)
        {
            (launch.OpponentName, launch.OpponentAvatar) = (Vars.read_lok($"neighbour_{neighbour.Number}"), neighbour.Avatar);
            launch.EnemyUnits = [.. neighbour.Units.Select(static unit => (unit, Math.Max(0, PlayerData.PlayerLevel - 1)))];
        }
        else
        {
            (launch.OpponentName, launch.OpponentAvatar, launch.Friend) = (invitation.user_name, UIController.DefaultAvatar, invitation.UserId);
        }
        GarrisonPanel.Prepare();
    }
}
