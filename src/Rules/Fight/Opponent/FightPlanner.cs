/*
 * Turns a fight request into a FightSetup. Plan settles the fight type, gets the computer's side
 * from OpponentOf and the player's from DeckOf, then lays time, energy and gate values over the
 * setup's defaults. OpponentOf branches by type to a drawn deck, a pirate crew, a custom opponent
 * or the one authored in the definition. No state is kept between calls, and chance comes from the
 * random source passed in. Most bad input is reported and planning goes on; a duplicate kind in an
 * authored deck throws.
 */
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Fight;

/// <summary>Sets up every kind of fight against the computer: its cards, opponent, time and gates.</summary>
public static class FightPlanner
{
    /// <summary>The amount that stands for "no limit" in the fight editor.</summary>
    private const int Unlimited = 999;
    /// <summary>
    /// Replaces the level of each unit in the first guided fight, whatever its definition says.
    /// </summary>
    private const int BossLevel = 1;

    /// <exception cref="FightException">The fight's definition cannot be played.</exception>
    public static FightSetup Plan(FightRequest request, FightDefinitions definitions, FightRandom random, Action<string>? report = null)
    {
        report ??= static _ => { };
        // A type given in the request wins over the one derived from the id. If neither gives one,
        // the id is reported and the fight is planned as Arena.
        var type = request.Type ?? FightIds.TypeOf(request.FightId);
        if (type is null)
            report($"ILLEGAL FIGHT ID: {request.FightId}");
        var kind = type ?? FightTypeEnum.Arena;
        var opponent = OpponentOf(request, kind, definitions.Fight(request.FightId), random, report);
        // A custom fight drops the definition even if its id has one, because a definition found
        // here would return below before the custom duration and gate are read.
        var definition = kind == FightTypeEnum.CustomFight ? null : definitions.Fight(request.FightId);
        var setup = new FightSetup
        {
            FightId = request.FightId,
            Type = kind,
            TutorialMode = request.TutorialMode,
            HasBeatenPirates = request.HasBeatenPirates,
            WaitsForPlayer = kind != FightTypeEnum.Arena || FightIds.IsGeneral(request.FightId),
            LeftDeck = DeckOf(request, report),
            LeftSpell = request.SpellId,
            Opponent = request.IsScripted && opponent?.Type == AiType.Deck ? null : opponent,
            Report = report,
        };
        if (definition is not null)
        {
            // Only the gate treats 0 as "not set" and keeps the default. Duration and energy are
            // taken as they stand, zero included.
            return setup with
            {
                Duration = definition.duration,
                RightEnergy = definition.starting_energy,
                RightGateHp = definition.enemyHp != 0 ? definition.enemyHp : setup.RightGateHp,
            };
        }
        // Reached without a definition, whatever the type. Each custom value that is null leaves
        // the setup's default in place.
        return request.Custom is { } custom
            ? setup with { Duration = custom.Duration ?? setup.Duration, RightGateHp = custom.EnemyHp ?? setup.RightGateHp }
            : setup;
    }

    private static DeckChoice? DeckOf(FightRequest request, Action<string> report)
    {
        // Zeros are empty slots and go first, so the counts below are of real cards. Given levels
        // are not filtered along with them: they are matched by place to the cards that remain.
        int[] cards = [.. request.Cards.Where(card => card != 0)];
        int[] levels = request.CardLevels is { } given ? [.. given] : [.. cards.Select(card => Unit_Conf.LevelOfPlayer(card))];
        if (!request.TutorialMode)
        {
            // An empty hand is only reported. It gets no recruits and stays empty.
            if (cards.Length == 0)
                report("MISSING CARDS HERE");
            // A player may have fewer kinds than a hand needs. Somebody comes along, untrained.
            int[] recruits = cards.Length == 0 ? [] : [.. BotDeck.FirstKinds.Except(cards).Take(DeckRules.FewestUnits - cards.Length)];
            // Recruits stand behind the player's own cards at level 0, and the levels are cut to
            // the card count so that each 0 meets its recruit. Two cards with levels 3 and 5 that
            // are two short become 3, 5, 0, 0. A hand that is big enough asks for zero or fewer
            // recruits, which yields none.
            return recruits.Length == 0 ? new(cards, levels)
                : new([.. cards, .. recruits], [.. levels.Take(cards.Length), .. recruits.Select(static _ => 0)]);
        }
        // Tutorial hands are neither filled up nor checked for being empty. The list goes along as
        // a third part of the choice, beside the cards.
        int[]? start = request.TutorialFight switch
        {
            1 => [6101, 6114, 6122],
            2 => [6101, 6104, 6114, 6122],
            3 => [6102, 6101, 6122, 6114, 6104],
            10 => [6106, 6107, 6108, 6109, 6110, 6111, 6112, 6113],
            _ => null,
        };
        if (start is not null)
            return new(cards, levels, start);
        // An unknown tutorial fight leaves the player without a deck choice instead of throwing.
        report($"Wrong tutorialFight id: {request.TutorialFight}");
        return null;
    }

    private static OpponentPlan? OpponentOf(
        FightRequest request, FightTypeEnum type, Fight_Conf? definition, FightRandom random, Action<string> report)
    {
        // The order of the cases counts, as a failed guard lets a fight fall through. An arena
        // fight against a general, or a village or friendly fight without enemy units, ends in the
        // default and takes its opponent from the definition. Pirates with limits must come before
        // the unguarded pirate case. Null means that there is no opponent.
        switch (type)
        {
            case FightTypeEnum.Arena when !FightIds.IsGeneral(request.FightId):
                return new() { Units = BotDeck.DrawFor(request.PlayerLevel, random) };
            case FightTypeEnum.CustomFight:
                return request.Custom is { Type: not AiType.Tutorial } custom ? CustomOpponent(custom) : null;
            case FightTypeEnum.PirateAttack when request.EnemyLimits.Count > 0:
                return new() { Type = AiType.CyclicSequence, Units = request.EnemyUnits, Limits = request.EnemyLimits };
            case FightTypeEnum.PirateAttack:
                return PirateCrew.Of(request, random);
            case FightTypeEnum.AttackOnVillage or FightTypeEnum.FriendlyFight when request.EnemyUnits.Count > 0:
                return new() { Type = AiType.CyclicSequence, Units = request.EnemyUnits, SpellId = request.EnemySpell };
            case FightTypeEnum.AttackOnShip:
                return new() { Type = AiType.CyclicSequence, Units = request.EnemyUnits, SpellId = request.EnemySpell };
            default:
                return definition is null ? null : AuthoredOpponent(definition, report);
        }
    }

    private static OpponentPlan? AuthoredOpponent(Fight_Conf fight, Action<string> report)
    {
        (int Kind, int Level)[] units = [.. fight.units.Select(unit => (unit.id, unit.level))];
        // Only the first authored spell is used; -1 stands for none.
        int spell = fight.spells.FirstOrDefault()?.id ?? -1;
        // Returns before ai_type is read, so this fight has neither a spell nor limits.
        if (fight.id == FightIds.FirstGuidedFight)
            return new() { Type = AiType.Tutorial, Units = [.. units.Select(unit => (unit.Kind, BossLevel))] };
        switch (fight.ai_type)
        {
            case "deck":
                // A deck may hold each kind once, while a sequence may repeat it. Kinds 5, 7, 5
                // throw with indexes 0 and 2.
                for (int i = 0; i < units.Length; i++)
                {
                    for (int j = i + 1; j < units.Length; j++)
                    {
                        if (units[i].Kind == units[j].Kind)
                            throw new FightException($"Fight #{fight.id}: Deck duplicates detected on unit indexes {i} and {j}");
                    }
                }
                return new() { Units = units, SpellId = spell };
            case "sequence":
                // Units with an amount of 0 or less add no limit, and a kind without any entry is
                // unlimited.
                return new()
                {
                    Type = AiType.CyclicSequence,
                    Units = units,
                    Limits = Limits(fight.units.Where(unit => unit.amount > 0).Select(unit => (unit.id, unit.amount))),
                    SpellId = spell,
                };
            default:
                report($"illegal ai_type: {fight.ai_type}");
                return null;
        }
    }

    private static OpponentPlan CustomOpponent(CustomFight custom)
    {
        // Limits count only in a cyclic sequence. There an amount below 1 or of exactly 999 makes
        // no entry, which leaves the kind unlimited.
        var plan = new OpponentPlan
        {
            Type = custom.Type,
            Units = [.. custom.Enemies.Select(enemy => (enemy.Kind, enemy.Level))],
            Limits = custom.Type != AiType.CyclicSequence ? new Dictionary<int, int>()
                : Limits(custom.Enemies.Where(enemy => enemy.Amount is >= 1 and not Unlimited).Select(enemy => (enemy.Kind, enemy.Amount))),
            SpellId = custom.EnemySpell,
        };
        // Without a reaction the pattern fails on null and the plan keeps its default thinking
        // times.
        return custom.Reaction is not var (min, max) ? plan : plan with { MinReaction = min, MaxReaction = max };
    }

    /// <summary>
    /// Sums repeated kinds, since ToDictionary would throw on a second equal key: (7, 2), (7, 3),
    /// (9, 1) give 7: 5 and 9: 1.
    /// </summary>
    private static Dictionary<int, int> Limits(IEnumerable<(int Kind, int Amount)> entries) =>
        entries.GroupBy(entry => entry.Kind).ToDictionary(group => group.Key, group => group.Sum(entry => entry.Amount));
}
