using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Fight;

namespace Velmor.Fight;

/// <summary>Which fight the player has chosen, as the island sees it.</summary>
public static class FightOver
{
    public const int NoFight = FightLaunch.NoFight;

    static FightOver() => GameLoop.OnReset(static () => CurrentArenaType = ArenaType.None);

    /// <summary>Against whom the last fight in the arena went: one more round is one of its kind.</summary>
    public static ArenaType CurrentArenaType { get; set; }

    /// <summary>
    /// The chosen fight as the island numbers it: 1 a village, 2 a ship, 3 the pirates, 4 a friend. The fight itself
    /// counts these differently, see <see cref="FightIds.OfIsland"/>.
    /// </summary>
    public static int fightID
    {
        get => FightIds.ToIsland(FightLaunch.Current.FightId);
        set
        {
            FightLaunch.Current.FightId = FightIds.OfIsland(value);
            Log.Info($"fightID: {value}");
        }
    }

    /// <summary>Where the player looked on the island when the fight began, as <see cref="CameraMover.Goal"/>.</summary>
    public static Vector2? camPosBeforeFight
    {
        get => FightLaunch.Current.ViewBefore;
        set => FightLaunch.Current.ViewBefore = value;
    }

    /// <summary>From 1 to 5; -1 for other fights.</summary>
    public static int MonsterIslandDificultyByFightId(int fight) =>
        FightIds.IsIn(FightIds.Monsters, fight) ? (fight - FightIds.Monsters.First) / 20 + 1 : -1;

    /// <summary>From 1 to 6.</summary>
    public static int WhichGeneralFightActive => GetFightAgainstGeneralId() - FightIds.FirstGeneral + 1;

    /// <summary>The general after the highest one that was beaten.</summary>
    public static int GetFightAgainstGeneralId()
    {
        for (int id = FightIds.LastGeneral - 1; id >= FightIds.FirstGeneral; id--)
        {
            if (PlayerData.GetValueForID(id) > 0)
                return id + 1;
        }
        return FightIds.FirstGeneral;
    }
}
