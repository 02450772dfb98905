using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Rules.World;
using Velmor.Social;
using Velmor.Startup;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Fights that two friends have agreed on. The computer plays the simulated neighbours.</summary>
public static class FriendlyFights
{
    private const int FriendlyFight = 4;

    static FriendlyFights() => GameLoop.OnReset(() => Last = null);

    /// <summary>What the last friendly fight was agreed on with; null when the player has fought in the arena since.</summary>
    public static InvitesData? Last { get; set; }

    /// <summary>Asks for another round. The friend may have gone home instead.</summary>
    public static void PlayOn(InvitesData last)
    {
        Prepare(last);
        if (!Vars.blockArena && Neighbours.Of(last.UserId) is null)
            FriendRequestControll.CallFriendlyFight(last.friend_id, last.room).LogFailure();
    }

    /// <summary>
    /// For a player on his way to the fight: the friend's yes to it is no news, and a new challenge of his is answered with the agreed room.
    /// Where each has said yes to another room, both go to the one that they have in common.
    /// </summary>
    /// <returns>Whether the player need not be disturbed with it.</returns>
    public static bool Settle(InvitesData word)
    {
        if (Last is not { } agreed || word.type != InvitesData.Fight || word.UserId != agreed.UserId || InvitePanel.IsRefusal(word))
            return false;
        bool isSameRoom = word.room == agreed.room, asks = word.first == "true";
        if (!asks && !isSameRoom)
        {
            Vars.json_room = CommonRoom.Of(agreed.room, word.room);
            Last = agreed with { room = Vars.json_room };
            InvitePanelLogic.ShouldOpen = false;
            return true;
        }
        if (!isSameRoom)
            FriendRequestControll.AnswerFight(agreed, accepts: true).LogFailure();
        // Both want one more round: should the player turn back, the friend is still owed an answer.
        InvitePanelLogic.ShouldOpen = asks && isSameRoom;
        return true;
    }

    /// <summary>The player turns back on his way to the fight, and the friend need not wait for him.</summary>
    public static void TurnBack()
    {
        // Whoever has asked for another round meanwhile gets his answer on the island.
        if (Last is { } agreed && Neighbours.Of(agreed.UserId) is null && !(InvitePanelLogic.ShouldOpen && InvitePanelLogic.data.UserId == agreed.UserId))
            FriendRequestControll.AnswerFight(agreed, accepts: false).LogFailure();
        Last = null;
    }

    /// <summary>Has the player choose troops for it.</summary>
    public static void Prepare(InvitesData invitation)
    {
        if (Vars.blockArena)
        {
            Refusal.Raise(Refusal.Closed);
            return;
        }
        Last = invitation;
        var launch = FightLaunch.Begin(FightTypeEnum.FriendlyFight, FriendlyFight);
        var neighbour = Neighbours.Of(invitation.UserId);
        (launch.OpponentName, launch.OpponentAvatar) = neighbour is null
            ? (EmbeddedServer.IsUsed ? string.Format(Vars.read_lok("friends_computer"), invitation.user_name) : invitation.user_name,
                People.FaceOf(invitation))
            : (Vars.read_lok($"neighbour_{neighbour.Number}"), neighbour.Avatar);
        launch.Friend = neighbour is null ? invitation.UserId : 0;
        Vars.json_room = invitation.room;
        // Should a friend not come, the computer leads troops like those of the neighbours.
        launch.EnemyUnits = [.. (neighbour ?? Neighbours.All[0]).Units.Select(static unit => (unit, Math.Max(0, PlayerData.PlayerLevel - 1)))];
        GarrisonPanel.Prepare();
    }
}
