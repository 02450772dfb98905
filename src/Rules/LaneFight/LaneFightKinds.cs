using Velmor.Rules.Fight;

namespace Velmor.Rules.LaneFight;

/// <summary>What a fight's id says about its rules.</summary>
public static class LaneFightKinds
{
    public const int Arena = 0;
    public const int Village = 1;
    public const int Ship = 2;

    /// <summary>Own units take a third of the damage.</summary>
    public const int SoftFight = 9503;

    /// <summary>Both sides may win by the clock: whose gate has more left.</summary>
    public static bool IsEven(int fightId) => fightId == Arena || FightIds.IsGeneral(fightId);

    /// <summary>Seconds for which the fallen gate is seen before the result.</summary>
    public static float EndShows(int fightId) => fightId switch
    {
        FightIds.FirstGuidedFight => 3,
        Village or Ship or > FightIds.FirstGuidedFight => 2.5f,
        _ => 0.1f,
    };

    public static float Duration(int fightId) => fightId switch
    {
        FightIds.FirstGuidedFight => 300,
        Village => 150,
        _ => 180,
    };
}
