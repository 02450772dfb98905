using Velmor.Rules.Entities;
using Velmor.Server.Domain;

namespace Velmor.Server.Tests.FirstDay;

/// <summary>What a player earned and spent of each currency, by day.</summary>
internal sealed class Ledger
{
    public const int KingSoup = 243, DonutShards = Rules.Entities.EntityIds.DonutShards, ChocolateShards = 3011;

    public static readonly (int Id, string Name)[] Currencies =
    [
        (EntityIds.Gold, "gold"), (EntityIds.Experience, "experience"), (EntityIds.Rubies, "rubies"), (EntityIds.SkillPoints, "talent points"),
        (KingSoup, "king soup"), (DonutShards, "donut shards"), (ChocolateShards, "chocolate shards"),
    ];

    private readonly Dictionary<(int Day, int Id), (long In, long Out)> _flow = [];
    private readonly int[] _before = new int[Currencies.Length];

    public void Open(Turn turn)
    {
        for (int i = 0; i < Currencies.Length; i++)
            _before[i] = turn.Amount(Currencies[i].Id);
    }

    public void Close(Turn turn, int day)
    {
        for (int i = 0; i < Currencies.Length; i++)
        {
            int change = turn.Amount(Currencies[i].Id) - _before[i];
            var (earned, spent) = Of(day, Currencies[i].Id);
            _flow[(day, Currencies[i].Id)] = (earned + Math.Max(0, change), spent + Math.Max(0, -change));
        }
    }

    public (long In, long Out) Of(int day, int id) => _flow.GetValueOrDefault((day, id));

    /// <summary>A week's average for a day.</summary>
    public (long In, long Out) AWeek(int lastDay, int id)
    {
        var days = Enumerable.Range(lastDay - 6, 7).Select(day => Of(day, id)).ToArray();
        return (days.Sum(day => day.In) / 7, days.Sum(day => day.Out) / 7);
    }
}
