using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Underground;

namespace Velmor.Server.Domain;

/// <summary>A fight that the player has begun on his own machine.</summary>
/// <param name="Key">What his program calls it.</param>
/// <param name="Fight">Its id, or <see cref="FightIds.AnyArena"/>.</param>
/// <param name="Points">The battle points that it has brought; null until its end counts.</param>
public sealed record Sortie(string Key, int Fight, FightTypeEnum Type, int Began, int? Points = null);

/// <summary>
/// Fights against the computer run on the players' own machines, so what the server hears of them is a word. This is when
/// it counts:
/// <list type="bullet">
/// <item>The player has told of the beginning, and by all that the server knows he might begin this fight: the ones before
/// are won, the key is bought, the soup is paid, the pirates are there.</item>
/// <item>Since the beginning, and since the last fight that counted, the server itself has seen the shortest time pass in
/// which anybody can win. Whoever comes sooner is asked to come again.</item>
/// <item>Each beginning has one end. Told again, it gets the answer that it had.</item>
/// </list>
/// Whoever had no connection tells of beginning and end together, days later if need be, and says how long ago the fight
/// began. That is believed, and opens no door: the time between two fights that count passes on the server's clock.
/// </summary>
public static class Sorties
{
    private const int MostKept = 12, LongestKey = 64, HallOfArena = 2, LastGeneralForSmallHalls = 9402;

    /// <param name="ago">Seconds since the fight began, as the player's program counts them.</param>
    public static void Begin(Turn turn, string key, int fight, int ago)
    {
        var sorties = turn.Player.Sorties;
        if (sorties.Exists(sortie => sortie.Key == key))
            return;
        if (key.Length is 0 or > LongestKey)
            throw new Refusal("a fight without a name");
        if (KindOf(turn, fight) is not { } type || !MayBegin(turn, type, fight))
            throw new Refusal($"this player cannot fight {fight} now");
        if (IsOnMap(turn, type))
            turn.Player.MapAttacks--;
        if (sorties.Count == MostKept)
            sorties.RemoveAt(0);
        sorties.Add(new(key, fight, type, turn.Now - Math.Clamp(ago, 0, turn.Now)));
    }

    /// <summary>The fight of which somebody tells the end.</summary>
    public static Sortie Find(Turn turn, string key) =>
        turn.Player.Sorties.Find(sortie => sortie.Key == key) ?? throw new Refusal("nobody has begun this fight");

    /// <summary>Whether it can have ended by now. One that was given up at once earns nothing and may be as short as it likes.</summary>
    public static bool CanBeOver(Turn turn, Sortie sortie, bool hasFled) =>
        hasFled || turn.Now - sortie.Began >= PowerPoints.ShortestSeconds && HasHadTime(turn);

    /// <summary>Whether the player can have fought since the last fight that counted, of whatever kind.</summary>
    public static bool HasHadTime(Turn turn) => turn.Now - turn.Player.LastFight >= PowerPoints.ShortestSeconds;

    public static void End(Turn turn, Sortie sortie, int points, bool hasFled)
    {
        var sorties = turn.Player.Sorties;
        sorties[sorties.IndexOf(sortie)] = sortie with { Points = points };
        if (!hasFled)
            turn.Player.LastFight = turn.Now;
    }

    /// <summary>A clock that ran ahead and was set right must not hold up anybody's victories.</summary>
    /// <returns>Whether anything had to be set right.</returns>
    public static bool Restore(Turn turn)
    {
        var player = turn.Player;
        if (player.LastFight <= turn.Now && player.Sorties.TrueForAll(sortie => sortie.Began <= turn.Now))
            return false;
        player.LastFight = Math.Min(player.LastFight, turn.Now);
        player.Sorties = [.. player.Sorties.Select(sortie => sortie with { Began = Math.Min(sortie.Began, turn.Now) })];
        return true;
    }

    private static FightTypeEnum? KindOf(Turn turn, int fight) => fight switch
    {
        FightIds.AnyArena => FightTypeEnum.Arena,
        // The arena's number stands for all of them.
        0 => null,
        _ when Holdings.IsFight(fight) && !turn.Content.Fights.ContainsKey(fight) => null,
        _ => FightIds.TypeOf(fight),
    };

    /// <summary>The same conditions under which the game offers the fight.</summary>
    private static bool MayBegin(Turn turn, FightTypeEnum type, int fight) =>
        (fight == FightIds.FirstGuidedFight || type == FightTypeEnum.PirateAttack || turn.Amount(TokenIds.TokenPirateFought) > 0)
        && IsOffered(turn, type, fight);

    private static bool IsOffered(Turn turn, FightTypeEnum type, int fight) => type switch
    {
        FightTypeEnum.Arena when !FightIds.IsGeneral(fight) => turn.FinishedLevels(BuildingIds.Headquarters) >= HallOfArena,
        FightTypeEnum.Arena => (fight == FightIds.General.First || turn.Amount(fight - 1) > 0)
            && turn.FinishedLevels(BuildingIds.Headquarters) >= (fight > LastGeneralForSmallHalls ? HallOfArena + 1 : HallOfArena),
        FightTypeEnum.UnlockIsland or FightTypeEnum.TutorialOne => MeetsNeeds(turn, fight),
        FightTypeEnum.UndergroundOne or FightTypeEnum.UndergroundTwo =>
            UndergroundSeries.All.FirstOrDefault(series => series.Fights.Contains(fight)) is { } series && IsOpen(turn, series, fight),
        FightTypeEnum.AttackOnShip or FightTypeEnum.AttackOnVillage when IsAssault(turn) => true,
        FightTypeEnum.AttackOnShip or FightTypeEnum.MonsterFight => turn.Player.MapAttacks > 0,
        // The first pirates are a lesson, whether any are there or not.
        FightTypeEnum.PirateAttack => turn.Amount(TokenIds.TokenPirateFought) < 1 || Pirates.AreHere(turn),
        // The computer plays the neighbours, who always have time.
        FightTypeEnum.FriendlyFight => true,
        _ => false,
    };

    private static bool MeetsNeeds(Turn turn, int fight)
    {
        var needs = turn.Content.Fights[fight].fight_requirements;
        return (needs.island_key == 0 || turn.Amount(needs.island_key) > 0)
            && needs.fights.All(need => turn.Amount(need.id) > 0)
            && needs.buildings.All(need => turn.Amount(need.id) >= need.level);
    }

    /// <summary>The door opens with the land above it.</summary>
    private static bool IsOpen(Turn turn, UndergroundSeries series, int fight) => fight == series.FirstFight
        ? turn.Amount(series == UndergroundSeries.One ? FightIds.LastOfCoast : FightIds.LastOfBuffet) > 0
        : series.IsOpen(fight, turn.Amount);

    private static bool IsAssault(Turn turn) => turn.Player.Assault is { } assault && assault.Until >= turn.Now;

    private static bool IsOnMap(Turn turn, FightTypeEnum type) =>
        type == FightTypeEnum.MonsterFight || type == FightTypeEnum.AttackOnShip && !IsAssault(turn);
}
