/*
 * Turns finished fights and produced goods into counters, which are granted through the turn just
 * like goods, so that a daily task can have one as its goal.
 */
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;

namespace Velmor.Server.Domain;

/// <summary>The counters that quests and daily events watch.</summary>
public static class Counting
{
    public const int BattlePoints = 11016;
    private const int FirstUnit = 6101;
    private const int LastCountedUnit = 6130;

    public static void Fought(Turn turn, FightReport report)
    {
        turn.Grant(11134, 1);
        int? kind = report.Type switch
        {
            FightTypeEnum.AttackOnVillage => 11001,
            FightTypeEnum.AttackOnShip => 11005,
            FightTypeEnum.MonsterFight => 11017,
            FightTypeEnum.MonsterLava => 11132,
            _ => null,
        };
        // Other types of fight raise only 11134 and the battle points.
        if (kind is { } counter)
            turn.Grant(counter, 1);
        // A lost fight still earns 200.
        turn.Grant(BattlePoints, report.Result switch
        {
            FightResult.WON => 600,
            FightResult.DRAW => 400,
            _ => 200,
        });
    }

    public static void Produced(Turn turn, int id, int amount)
    {
        // Units map one to one: 6105 raises 11105, and 6130, the last, 11130.
        int? counter = id switch
        {
            101 => 11015,
            211 => 11140,
            >= FirstUnit and <= LastCountedUnit => 11101 + id - FirstUnit,
            _ => EntityKinds.Of(id) == ItemTypeE.SPELL ? 11014 : null,
        };
        if (counter is { } known)
            turn.Grant(known, amount);
        // Comes on top of the unit's own counter: three of 6101 add 3 to both 11101 and 11009.
        if (id == FirstUnit)
            turn.Grant(11009, amount);
    }
}
