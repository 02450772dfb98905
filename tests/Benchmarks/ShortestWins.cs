/*
 * Plays random decks against the fights of one kind after another and prints the quickest win
 * found for each kind. Run spreads the rounds over several threads; a round picks a fight, a deck
 * and a spell, then alternates Battle.Step with Rush, which plays the cards, until the battle ends
 * or is no longer quicker than the record. The record, best, is shared by the rounds of one kind
 * and replaced under a lock. Odd rounds also read it to build their deck, so the search climbs
 * from earlier wins, and two runs may differ although a round's seed is its number.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Benchmarks;

/// <summary>
/// Shows how soon each kind of fight can be won, by somebody who has every card at its best and does nothing but run for
/// the gate. The server believes no result that comes sooner, so what it asks for has to stay below these figures.
/// </summary>
internal static class ShortestWins
{
    private const int Cards = 8, MostAhead = 14;

    public static void Run(int times)
    {
        var content = GameContent.Load(ContentFolder.Path);
        var arenas = new ConcurrentDictionary<string, Arena>();
        int[] spells = [.. content.Spells.Keys, -1];
        // Only units with a tech are drawn, because the card levels below are looked up by that
        // same key and a missing one would throw.
        int[] units = [.. content.Units.Keys.Where(unit => content.Techs.ContainsKey(unit + EntityIds.UnitToTech))];
        Console.WriteLine("kind              soonest  fight  cards");
        foreach (var fights in content.Fights.Keys.Append(0).GroupBy(static fight => FightIds.TypeOf(fight)))
        {
            int[] ids = [.. fights];
            var best = (Seconds: double.MaxValue, Fight: 0, Deck: Array.Empty<int>());
            var gate = new Lock();
            // Half the processors, but at least one: on a single processor the division gives 0,
            // which MaxDegreeOfParallelism rejects.
            Parallel.For(0, times, new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, round =>
            {
                var random = new Random(round);
                int fight = ids[random.Next(ids.Length)];
                int[] deck = random.GetItems(units, Cards).Distinct().ToArray();
                // What has been quick once is tried again, with one other card.
                lock (gate)
                {
                    // Skipping the first card and appending the new one makes A, B, C into B, C,
                    // D, so repeated success replaces the whole deck in turn. If the new card is
                    // already there, Distinct leaves the deck one shorter.
                    if (round % 2 == 1 && best.Deck.Length > 1)
                        (fight, deck) = (random.Next(2) == 0 ? best.Fight : fight, [.. best.Deck.Skip(1).Append(units[random.Next(units.Length)]).Distinct()]);
                }
                var definitions = new FightDefinitions(content.Units, content.Spells, content.Fights);
                var request = new FightRequest
                {
                    FightId = fight,
                    Cards = deck,
                    CardLevels = [.. deck.Select(unit => content.Techs[unit + EntityIds.UnitToTech].max_level)],
                    SpellId = spells[random.Next(spells.Length)],
                };
                var setup = FightPlanner.Plan(request, definitions, new((ulong)round)) with { WaitsForPlayer = false };
                // Rounds share loaded arenas. GetOrAdd may run the loader twice when two threads
                // miss at once, but both then get the same stored arena.
                var arena = arenas.GetOrAdd(ArenaNames.For(setup.Type, setup.FightId), name => Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), name));
                var battle = new Battle(definitions, arena, setup, (ulong)round) { EnemyGateMayFall = true, BossMayCome = true, CanPlayCards = true };
                while (battle.Result is null && battle.Now < best.Seconds)
                {
                    battle.Step();
                    Rush(battle, random);
                }
                lock (gate)
                {
                    // Compared again under the lock, since another round may have set a better
                    // time after this battle's last step.
                    if (battle.Result == FightResult.WON && battle.Now < best.Seconds)
                        best = (battle.Now, fight, deck);
                }
            });
            string cards = string.Join(", ", best.Deck.Select(unit => content.Units[unit].name));
            Console.WriteLine($"{fights.Key,-16}  {best.Seconds,7:0.0}  {best.Fight,5}  {cards}");
        }
    }

    /// <summary>Every card as soon as it can be paid, as far ahead as it may stand.</summary>
    private static void Rush(Battle battle, Random random)
    {
        if (battle.StepCount % 5 != 0 || battle.Side(0).Deck is not { } deck)
            return;
        foreach (var unit in battle.Units)
        {
            // A friendly spell goes only to units of side 0, any other only to units of the other
            // side. The first cast that succeeds ends the search.
            if (battle.Side(0).Spell is { } spell && battle.Side(0).SpellCooldown <= 0 && unit.Side == 0 == spell.friend && battle.CastSpell(0, unit.Ground))
                break;
        }
        for (int slot = 0; slot < deck.Hand.Count; slot++)
        {
            if (battle.CardOf(0, slot) is not { } card || card.Energy > battle.Side(0).Energy)
                continue;
            float y = random.NextSingle() * 6 - 3;
            // Tries 14, 13.5 and so on down to -13.5, and stops at the first place where PlayCard
            // accepts the card. If it refuses all 56 places, the card stays for a later call.
            for (float x = MostAhead; x > -MostAhead && !battle.PlayCard(0, slot, new Vector2(x, y)); x -= 0.5f)
            {
            }
        }
    }
}
