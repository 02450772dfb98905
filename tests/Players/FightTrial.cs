using System.Collections.Concurrent;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Players;

public enum Skill
{
    Practised,
    Average,
    Random,
}

/// <summary>Fights an authored fight again and again with the deck that somebody has when meeting it.</summary>
public sealed class FightTrial(GameContent content)
{
    /// <summary>What most players train first.</summary>
    private static readonly int[] s_cards = [6101, 6104, 6110, 6114, 6122, 6121, 6102, 6105];

    private readonly ConcurrentDictionary<string, Arena> _arenas = [];

    /// <param name="fight">Its id; 0 for a quick battle in the arena.</param>
    /// <param name="deck">The average level of the player's cards.</param>
    /// <param name="skill">Who plays.</param>
    /// <param name="times">How many fights, each with a seed of its own.</param>
    /// <param name="playerLevel">It sets the opponent of quick battles.</param>
    /// <param name="spell">The spell that the player brings.</param>
    /// <returns>Wins in per cent.</returns>
    public int Wins(int fight, double deck, Skill skill, int times, int playerLevel = 2, int spell = 6005)
    {
        int kinds = deck < 1 ? 5 : deck < 1.6 ? 6 : s_cards.Length;
        int[] levels = [.. Enumerable.Range(0, kinds).Select(card => (int)Math.Floor(deck * (card + 1) + 1e-6) - (int)Math.Floor(deck * card + 1e-6))];
        int wins = 0;
        // Half of the processors: whoever tunes fights wants to go on working meanwhile.
        Parallel.For(1, times + 1, new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, round =>
        {
            ulong seed = (ulong)round;
            var definitions = new FightDefinitions(content.Units, content.Spells, content.Fights);
            var request = new FightRequest
            {
                FightId = fight,
                Cards = s_cards[..kinds],
                CardLevels = levels,
                SpellId = spell,
                PlayerLevel = playerLevel,
                EnemyUnits = BotDeck.DrawFor(playerLevel, new(seed)),
            };
            var setup = FightPlanner.Plan(request, definitions, new(seed)) with { WaitsForPlayer = false };
            var battle = new Battle(definitions, ArenaOf(setup), setup, seed);
            if (Play(battle, skill, seed).Result == FightResult.WON)
                Interlocked.Increment(ref wins);
        });
        return 100 * wins / times;
    }

    public static Battle Play(Battle battle, Skill skill, ulong seed)
    {
        battle.EnemyGateMayFall = battle.BossMayCome = battle.CanPlayCards = true;
        battle.SparesWounded = false;
        IFightPlayer player = skill switch
        {
            Skill.Practised => new PractisedPlayer(battle, seed),
            Skill.Average => new PlainPlayer(battle, seed),
            _ => new RandomPlayer(battle, seed),
        };
        while (battle.Result is null)
        {
            battle.Step();
            player.Step();
        }
        return battle;
    }

    private Arena ArenaOf(FightSetup setup) =>
        _arenas.GetOrAdd(ArenaNames.For(setup.Type, setup.FightId), name => Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), name));
}
