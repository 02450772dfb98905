using Velmor.Rules.Entities;

namespace Velmor.Server.Domain;

/// <summary>The counters that quests and daily events watch.</summary>
public static class Counting
{
    public const int MonsterFights = 11017;
    public const int AnyFights = 11134;
    public const int BattlePoints = 11016;
    private const int FirstUnit = 6101;
    private const int LastCountedUnit = 6133;

    public static void Produced(Turn turn, int id, int amount)
    {
        int? counter = id switch
        {
            101 => 11015,
            211 => 11140,
            >= FirstUnit and <= LastCountedUnit => 11101 + id - FirstUnit,
            _ => EntityKinds.Of(id) == ItemTypeE.SPELL ? 11014 : null,
        };
        if (counter is { } known)
            turn.Grant(known, amount);
        if (id == FirstUnit)
            turn.Grant(11009, amount);
    }
}
