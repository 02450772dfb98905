using System.Numerics;
using Velmor.Rules.Fight.Arenas;

namespace Velmor.Rules.Fight;

/// <summary>
/// A fight as one of its players sees it, whoever decides it: a <see cref="Battle"/> on this machine, or somebody far away
/// whose messages come late. State is what is known by now, <see cref="Happened"/> tells each change of it in order.
/// What the player does is a wish: it returns at once, and its effect, or <see cref="FightEventKind.CardRefused"/>, comes
/// as an event, perhaps within the call, perhaps much later.
/// </summary>
public interface IFight
{
    event FightEventHandler? Happened;

    FightTypeEnum Type { get; }
    int FightId { get; }
    Arena Arena { get; }

    /// <summary>The player's side: 0 fights from the left, 1 from the right.</summary>
    int OwnSide { get; }

    BattlePhase Phase { get; }

    /// <summary>Seconds since the fight appeared, its waits included.</summary>
    double Now { get; }
    float CountdownLeft { get; }

    /// <summary>Seconds until time runs out.</summary>
    float TimeLeft { get; }

    /// <summary>Null while the fight goes on.</summary>
    FightEnding? Ending { get; }

    /// <summary>The player's cards, and what pays for them.</summary>
    IHand Hand { get; }

    GateHealth Gate(int side);

    /// <summary>Null for a unit that left the field, or of which nobody has told yet.</summary>
    IFightUnit? Find(int spawnId);

    /// <summary>The unit kinds that a side may bring, as far as that is known beforehand.</summary>
    IEnumerable<int> ExpectedKinds(int side);

    /// <summary>What the units of a side have done so far, or in the end.</summary>
    IEnumerable<KindStatistics> Statistics(int side);

    /// <summary>Whether the player may take hold of one of his units, to send it somewhere.</summary>
    bool TakesOrders(IFightUnit unit) => unit.Stats is { MoveSpeed: > 0, IsKamikaze: false };

    /// <summary>Whether a unit of the player can be sent to a place on land: who walks cannot stand in a river.</summary>
    bool CanBeSent(IFightUnit unit, Vector2 place) => unit.Stats.Flies || Arena.Ways.IsOpen(Arena.Ways.KeepInside(place));

    /// <summary>Whether the player sees an enemy well enough to send somebody against him.</summary>
    bool IsSeen(IFightUnit enemy) => true;

    /// <summary>Sends a unit of the player, and those of its card, to a place.</summary>
    void Move(int spawnId, Vector2 place);

    /// <summary>Sends a unit of the player, and those of its card, against an enemy.</summary>
    /// <param name="enemy">Null for the enemy's gate.</param>
    void Attack(int spawnId, int? enemy);

    /// <summary>Whether giving up now would be running away, which earns nothing and helps with no quest: neither gate was hit.</summary>
    bool IsSurrenderEarly => Gate(0).IsWhole && Gate(1).IsWhole;

    void Surrender();
}
