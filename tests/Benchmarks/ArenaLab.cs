using System.Globalization;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Benchmarks;

/// <summary>Shows how the quick battles go that a player of each start meets first.</summary>
internal static class ArenaLab
{
    private const int TopLevel = 8;

    public static void Run(int times)
    {
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        var content = GameContent.Load(ContentFolder.Path);
        var arena = Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), ArenaNames.For(FightTypeEnum.Arena, 0));
        Console.WriteLine("start    player level  wins  seconds (a tenth is shorter, a tenth longer)");
        foreach (string name in (string[])["new", "settled"])
        {
            var start = content.ReadStart<StartVillage>(name);
            for (int playerLevel = start.Level; playerLevel <= Math.Min(TopLevel, start.Level + 2); playerLevel++)
            {
                var request = new FightRequest
                {
                    FightId = 0,
                    PlayerLevel = playerLevel,
                    SpellId = start.Deck.Spell,
                    Cards = start.Deck.Units,
                    CardLevels = [.. start.Deck.Units.Select(unit => start.Techs.GetValueOrDefault(unit + EntityIds.UnitToTech))],
                };
                var battles = new Battle[times];
                Parallel.For(0, times, new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, round =>
                {
                    ulong seed = (ulong)round + 1;
                    var definitions = new FightDefinitions(content.Units, content.Spells, content.Fights);
                    var setup = FightPlanner.Plan(request, definitions, new(seed)) with { WaitsForPlayer = false };
                    battles[round] = FightTrial.Play(new(definitions, arena, setup, seed), Skill.Average, seed);
                });
                double[] seconds = [.. battles.Select(battle => battle.Now).Order()];
                Console.WriteLine(
                    $"{name,-8} {playerLevel,12}  {battles.Count(battle => battle.Result == FightResult.WON) / (double)times,4:P0}  "
                    + $"{seconds.Average():0} ({seconds[times / 10]:0}, {seconds[times * 9 / 10]:0})");
            }
        }
    }
}
