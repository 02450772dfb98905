using System.Numerics;
using Velmor.Engine.Scenes;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Startup;

namespace Velmor.Gallery;

/// <summary>Lane fights that play themselves, and the way into them.</summary>
public static class LaneGallery
{
    private static readonly int[] s_deck = [6101, 6110, 6104, 6122, 6105, 6103, 6114, 6109];
    private static readonly int[] s_bombers = [6120, 6118, 6120, 6123, 6120, 6118, 6120, 6123];

    public static void Register()
    {
        Register("LaneDemo", LaneFightKinds.Arena);
        Register("LaneDemoVillage", LaneFightKinds.Village);
        Register("LaneDemoCellar", 9601);
        Register("LaneDemoFirst", FightIds.FirstGuidedFight);
        Register("LaneDemoBombers", LaneFightKinds.Arena, s_bombers);
        SceneManager.Register("LaneLobby", scene =>
        {
            FightGallery.UseOwnContent();
            PlayerData.PlayerName = "Marmalade";
            LobbyScene.Build(scene);
        });
        SceneManager.Register("LaneChallenge", scene =>
        {
            FightGallery.UseOwnContent();
            Voyage.Show();
            OpponentController.Build(scene);
            OpponentController.Confront(new() { Username = "Coco", ExtraInfo = new() { Avatarid = 3502, Battlepoints = 21_400 } },
                "lane_challenged", "fight_ready", static _ => { });
        });
    }

    /// <param name="both">What either side brings; null for the usual decks.</param>
    private static void Register(string name, int fight, int[]? both = null) => SceneManager.Register(name, scene =>
    {
        FightGallery.UseOwnContent();
        (PlayerData.PlayerName, PlayerData.AvatarId) = ("Marmalade", 3501);
        var lines = new LocalLines();
        while (!lines.Connect())
        {
        }

        var (units, spells) = ComputerDecks.For(fight);
        LaneSession.Begin(new()
        {
            FightId = fight,
            IsTrial = true,
            Server = lines.Server,
            Client = lines.Client,
            Computer = lines.Computer,
            ComputerUnits = both ?? (fight == LaneFightKinds.Village ? s_deck : units),
            ComputerSpells = spells,
            Units = both ?? s_deck,
            Spells = [6005, 6013],
            OpponentName = "Coco",
            OpponentFace = "3502",
        });
        LaneFightScene.Build(scene);
        if (fight != FightIds.FirstGuidedFight)
            scene.Add(new Node("Player") { Components = { new Player() } });
    });

    /// <summary>Plays whatever it can pay for.</summary>
    private sealed class Player : Component
    {
        protected override void OnFrame()
        {
            var fight = SceneManager.FindComponent<LaneClient>()!.Fight;
            for (int slot = 0; slot < fight.Hand.Slots; slot++)
            {
                var place = new Vector2(-8, slot - 3.5f);
                if (fight.Hand.Judge(slot, place) == CardVerdict.Fine)
                    fight.Hand.Play(slot, place);
            }
        }
    }
}
