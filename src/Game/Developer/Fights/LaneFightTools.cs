/*
 * Fills the developer screen's group for lane fights, with one entry for each kind and a few
 * special ones. Most entries end in Open, which begins a launch with the fight's type and id, adds
 * chosen enemies if there are any, and then opens the lobby.
 */
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Zurazar;

namespace Velmor.Developer;

/// <summary>A lane fight of each kind.</summary>
internal static class LaneFightTools
{
    public static void Offer()
    {
        // The assignment gives back the flipped value, so Tell reports the new state.
        DeveloperScreen.Add("Lane fights", "Arena: change the rules", () => Switchable.Tell(Vars.pVersion = !Vars.pVersion));
        // Lists the defined fights by rising id. The cast is needed because a lambda in a tuple
        // has no type of its own to infer from.
        DeveloperScreen.Add("Lane fights", "All fights",
            () => new ChoicePanel("Lane fights", Vars.MetaFightD.Keys.Order().Select(fight => ($"{fight}", (Action)(() => Open(fight))))).Open());
        DeveloperScreen.Add("Lane fights", "Choose an opponent", () => SceneManager.LoadAsync(OpponentController.Scene));
        DeveloperScreen.Add("Lane fights", "Easy arena", () => LobbyScene.Open(LaneFightKinds.Arena, isEasy: true));
        foreach (var (title, fight) in new[]
        {
            ("First fight", FightIds.FirstGuidedFight), ("Arena", LaneFightKinds.Arena), ("Village", LaneFightKinds.Village), ("Ship", LaneFightKinds.Ship),
            ("First general", 9401), ("Island", 9502), ("Underground", 9601), ("Monster", 9701), ("Lava underground", 9801),
        })
        {
            DeveloperScreen.Add("Lane fights", title, () => Open(fight));
        }
        // As many giants as a side has cards, each of level 0; Open adds the spell.
        DeveloperScreen.Add("Lane fights", "Eight giants",
            static () => Open(LaneFightKinds.Arena, enemies: [.. Enumerable.Repeat(((int)CardTypeE.IceCreamGiant, 0), LaneSide.Cards)]));
        DeveloperScreen.Add("Lane fights", "Forget the first victory", static () => StoredSettings.Set(Vars.WonTutorialPref, 0));
        // The same id as the Monster entry, but with the type given instead of derived.
        DeveloperScreen.Add("Lane fights", "Lava monster", static () => Open(9701, FightTypeEnum.MonsterLava));
    }

    /// <summary>
    /// The type given wins, then the one that belongs to the id, and the arena if neither is known.
    /// Passing enemies also sets their spell to Fear and makes the lobby easy.
    /// </summary>
    private static void Open(int fight, FightTypeEnum? type = null, List<(int Kind, int Level)>? enemies = null)
    {
        var launch = FightLaunch.Begin(type ?? FightIds.TypeOf(FightIds.OfIsland(fight)) ?? FightTypeEnum.Arena, FightIds.OfIsland(fight));
        // The launch has to hold the chosen troops before the lobby opens below.
        if (enemies is not null)
            (launch.EnemyUnits, launch.EnemySpell) = (enemies, (int)SpellTypeE.Fear);
        // Nobody else comes against troops that were chosen.
        LobbyScene.Open(fight, isEasy: enemies is not null);
    }
}
