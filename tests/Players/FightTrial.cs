using System.Collections.Concurrent;
using Velmor.Rules;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Players;

public enum Skill
{
    Practised,

    /// <summary>New, but he thinks about what he sees.</summary>
    Thoughtful,
    Average,
    Random,

    /// <summary>Looks at nothing but his cards, and drops all of them in the middle.</summary>
    Blind,

    /// <summary>The same, but each card has a spot of its own.</summary>
    BlindApart,
}

/// <summary>How a fight ended.</summary>
/// <param name="IsWon">Whether the player won.</param>
/// <param name="Gate">What was left of his gate, from 0 to 1.</param>
/// <param name="Seconds">How long it took.</param>
public readonly record struct Outcome(bool IsWon, float Gate, double Seconds);

/// <summary>Fights an authored fight again and again with the deck that somebody has when meeting it.</summary>
public sealed class FightTrial(GameContent content)
{
    private const int ChickenSoup = 6005;

    /// <summary>What most players train first.</summary>
    private static readonly int[] s_cards = [6101, 6104, 6110, 6114, 6122, 6121, 6102, 6105];

    private readonly ConcurrentDictionary<string, Arena> _arenas = [];

    /// <param name="fight">Its id; 0 for a quick battle in the arena.</param>
    /// <param name="deck">The average level of the player's six best cards; on the first day he has but five.</param>
    /// <param name="skill">Who plays.</param>
    /// <param name="times">How many fights, each with a seed of its own.</param>
    /// <param name="playerLevel">It sets the opponent of quick battles.</param>
    /// <param name="spell">The spell that the player brings.</param>
    /// <returns>Wins in per cent.</returns>
    public int Wins(int fight, double deck, Skill skill, int times, int playerLevel = 2, int spell = ChickenSoup)
    {
        int kinds = deck < 1.6 ? 5 : s_cards.Length;
        double level = kinds < 6 ? deck * 6 / kinds : deck;
        int[] levels = [.. Enumerable.Range(0, kinds).Select(card => (int)Math.Floor(level * (card + 1) + 1e-6) - (int)Math.Floor(level * card + 1e-6))];
        var outcomes = Repeat(times, skill, seed => new()
        {
            FightId = fight,
            Cards = s_cards[..kinds],
            CardLevels = levels,
            SpellId = spell,
            PlayerLevel = playerLevel,
            EnemyUnits = BotDeck.DrawFor(playerLevel, new(seed)),
        });
        return 100 * outcomes.Count(outcome => outcome.IsWon) / times;
    }

    public Outcome[] Try(FirstFight fight, Skill skill, int times) => Repeat(times, skill, seed => new()
    {
        FightId = fight.Fights[(int)(seed % (ulong)fight.Fights.Count)],
        Cards = [.. fight.Deck.Select(card => card.Kind)],
        CardLevels = [.. fight.Deck.Select(card => card.Level)],
        SpellId = ChickenSoup,
        PlayerLevel = fight.PlayerLevel,
        // The first ships are manned by whoever could be found.
        EnemyUnits = fight.Fights[0] == FightIds.Ship ? [.. BotDeck.Draw(0, new(seed)).Select(kind => (kind, 0))]
            : BotDeck.DrawFor(fight.PlayerLevel, new(seed)),
    });

    public static Battle Play(Battle battle, Skill skill, ulong seed)
    {
        battle.EnemyGateMayFall = battle.BossMayCome = true;
        // All other fights hand out the cards when the countdown ends.
        battle.CanPlayCards = battle.Setup.IsGuided;
        battle.SparesWounded = false;
        IFightPlayer player = skill switch
        {
            Skill.Practised => new PractisedPlayer(battle, seed),
            Skill.Thoughtful => new PractisedPlayer(battle, seed, pause: 2),
            Skill.Average => new PlainPlayer(battle, seed),
            Skill.Blind => new BlindPlayer(battle, seed, 0),
            Skill.BlindApart => new BlindPlayer(battle, seed, 2.5f),
            _ => new RandomPlayer(battle, seed),
        };
        while (battle.Result is null)
        {
            battle.Step();
            player.Step();
        }
        return battle;
    }

    private Outcome[] Repeat(int times, Skill skill, Func<ulong, FightRequest> request)
    {
        var outcomes = new Outcome[times];
        // Half of the processors: whoever tunes fights wants to go on working meanwhile.
        Parallel.For(0, times, new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) }, round =>
        {
            ulong seed = (ulong)round + 1;
            var definitions = new FightDefinitions(content.Units, content.Spells, content.Fights);
            var setup = FightPlanner.Plan(request(seed), definitions, new(seed)) with { WaitsForPlayer = false };
            var battle = Play(new(definitions, ArenaOf(setup), setup, seed), skill, seed);
            outcomes[round] = new(battle.Result == FightResult.WON, battle.Side(0).GateHp / setup.LeftGateHp, battle.Now);
        });
        return outcomes;
    }

    private Arena ArenaOf(FightSetup setup) =>
        _arenas.GetOrAdd(ArenaNames.For(setup.Type, setup.FightId), name => Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), name));
}
