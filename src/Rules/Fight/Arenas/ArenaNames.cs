namespace Velmor.Rules.Fight.Arenas;

/// <summary>The arenas in the order in which custom fights number them, and which fight is held where.</summary>
public static class ArenaNames
{
    private const int ForOthers = 1;

    public static readonly IReadOnlyList<string> All =
    [
        "Arena_Arena", "Arena_BaseAttack", "Arena_ShipAttack", "Arena_OneBridge",
        "Arena_UndergroundOne", "Arena_UndergroundTwo", "Arena_PirateAttack", "Arena_TutorialOne",
    ];

    /// <param name="fightId">In a custom fight the number of its arena.</param>
    public static string For(FightTypeEnum type, int fightId) => All[type switch
    {
        FightTypeEnum.CustomFight => fightId >= 0 && fightId < All.Count ? fightId : ForOthers,
        FightTypeEnum.Arena => 0,
        FightTypeEnum.AttackOnShip or FightTypeEnum.PirateAttack => 2,
        FightTypeEnum.MonsterFight or FightTypeEnum.UnlockIsland => 3,
        FightTypeEnum.UndergroundOne => 4,
        FightTypeEnum.UndergroundTwo or FightTypeEnum.MonsterLava => 5,
        FightTypeEnum.TutorialOne => 7,
        _ => ForOthers,
    }];
}
