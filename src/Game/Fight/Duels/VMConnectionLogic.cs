using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Fight;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Fight;

/// <summary>Fights with a friend, for which each of the two calls this once they have agreed on one.</summary>
public static class VMConnectionLogic
{
    /// <summary>Goes to the fight with what is selected; false when the player was told why not.</summary>
    public static async Task<bool> ConnectToMaster(int friend)
    {
        FightLaunch.Begin(FightTypeEnum.FriendlyFight, 0);
        string? room = await HttpClient.PvpStart(friend);
        if (room is null || room.IsRefusal())
            return Refusal.Raise(Refusal.Closed);
        // The fight itself is one of the arena.
        FightLaunch.Begin(FightTypeEnum.Arena, 0);
        if (!Garrison.AllUnitsSellected)
            Garrison.FillUp();
        Ph_SinglePlayerMainController.Instance.ReadGarrisonData();
        ConnectionLogic.Enter(new()
        {
            action = nameof(FightTypeEnum.Arena),
            // As the server places them: whoever is longer in the game stands on the left.
            attacker_user_id = Math.Min(PlayerData.PlayerID, friend),
            target_user_id = Math.Max(PlayerData.PlayerID, friend),
            room = room,
        }, isFriendly: true);
        _ = SceneManager.LoadAsync(FightScene.Name);
        return true;
    }
}
