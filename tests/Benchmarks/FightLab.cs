using System.Globalization;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Benchmarks;

/// <summary>
/// Shows how hard the authored fights are. The measure is the level at which a plain player with everyday cards wins
/// half of the time: along a row of fights it should rise steadily and stay within what players can reach.
/// </summary>
internal static class FightLab
{
    private const int TopLevel = 15;
    private const int TimesToSearch = 60;

    /// <summary>What most players train first.</summary>
    private static readonly int[] s_cards = [6101, 6104, 6110, 6105, 6114, 6121, 6102, 6122];

    public static void Run(string[] options)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        int times = options is [.., "--times", var number] ? int.Parse(number) : 1000;
        var ranges = options.TakeWhile(option => option != "--times").Select(option => option.Split('-').Select(int.Parse).ToArray()).ToList();
        var content = GameContent.Load(ContentFolder.Path);
        var arenas = ArenaNames.All.ToDictionary(name => name, name => Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), name));

        Console.WriteLine("fight  enemy level  gate   even  needed  wins  seconds  useless cards");
        foreach (var fight in content.Fights.Values.Where(fight => ranges.Count == 0 || ranges.Any(range => fight.id >= range[0] && fight.id <= range[^1])))
        {
            Summary Play(int level, int count) => Repeat(content, arenas, fight, level, count);
            int enemyLevel = (int)Math.Round(fight.units.Average(unit => unit.level));
            float even = Play(enemyLevel, TimesToSearch).Wins;
            int low = 0, high = TopLevel + 1;
            while (low < high)
            {
                int middle = (low + high) / 2;
                if (Play(middle, TimesToSearch).Wins >= 0.5f)
                    high = middle;
                else
                    low = middle + 1;
            }
            var summary = Play(Math.Min(low, TopLevel), times);
            string needed = low > TopLevel ? "none" : low.ToString();
            string useless = string.Join(", ", summary.Useless.Select(kind => content.Units[kind].name));
            Console.WriteLine(
                $"{fight.id,5}  {enemyLevel,11}  {fight.enemyHp,4:0}  {even,5:P0}  {needed,6}  {summary.Wins,4:P0}  {summary.Seconds,7:0}  {useless}");
        }
    }

    private static Summary Repeat(GameContent content, Dictionary<string, Arena> arenas, Fight_Conf fight, int level, int times)
    {
        var battles = new Battle[times];
        // Half of the processors: whoever tunes fights wants to go on working meanwhile.
        Parallel.For(0, times, new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, round =>
        {
            var definitions = new FightDefinitions(content.Units, content.Spells, content.Fights);
            var request = new FightRequest { FightId = fight.id, Cards = s_cards, CardLevels = [.. s_cards.Select(_ => level)] };
            ulong seed = (ulong)round + 1;
            var setup = FightPlanner.Plan(request, definitions, new(seed)) with { WaitsForPlayer = false };
            battles[round] = FightTrial.Play(new(definitions, arenas[ArenaNames.For(setup.Type, setup.FightId)], setup, seed), Skill.Average, seed);
        });
        return new(battles);
    }

    private sealed class Summary(Battle[] battles)
    {
        public float Wins => battles.Count(battle => battle.Result == FightResult.WON) / (float)battles.Length;

        public double Seconds => battles.Average(battle => battle.Now);

        /// <summary>
        /// Cards of either side that do less than a quarter of what their energy should bring, with the units that they make.
        /// </summary>
        public IEnumerable<int> Useless
        {
            get
            {
                var entries = battles.SelectMany(battle => new[] { 0, 1 }.SelectMany(side => battle.Side(side).Statistics.Values
                    .Select(entry => (
                        entry.Kind,
                        entry.DamageDealt,
                        Energy: EnergySpent(battle, entry),
                        battle.Definitions.Unit(entry.Kind, 0).Production)))).ToList();
                // Nobody is credited with the hits of units that are gone when they land, so their makers cannot be judged.
                entries.RemoveAll(entry => entry.Production is { } made && battles[0].Definitions.Unit(made.Kind, 0).DiesOnAttack);
                var damage = entries.GroupBy(entry => entry.Kind).ToDictionary(group => group.Key, group => group.Sum(entry => entry.DamageDealt));
                var cards = entries.GroupBy(entry => entry.Kind)
                    .Select(group => (
                        Kind: group.Key,
                        Energy: group.Sum(entry => entry.Energy),
                        Made: damage.GetValueOrDefault(group.First().Production?.Kind ?? 0)))
                    .Where(card => card.Energy > 0)
                    .Select(card => (card.Kind, Worth: (damage[card.Kind] + card.Made) / card.Energy))
                    .ToList();
                float average = cards.Average(card => card.Worth);
                return cards.Where(card => card.Worth < average / 4).Select(card => card.Kind);
            }
        }

        private static float EnergySpent(Battle battle, KindStatistics entry)
        {
            var stats = battle.Definitions.Unit(entry.Kind, entry.Level);
            return entry.TimesSpawned * stats.Energy / (float)Math.Max(1, stats.Count);
        }
    }
}
