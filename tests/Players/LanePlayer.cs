using System.Numerics;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;

namespace Velmor.Players;

/// <summary>
/// Plays a fight in lanes as most people do, by what its screen shows: a card as soon as it can be paid, beside those who
/// are there already, and soup for whoever needs it.
/// </summary>
/// <param name="leads">How often a look at the field ends in an order, from 0 to 1.</param>
/// <param name="isCook">Throws soup as soon as it can be paid, and plays cards with what is left.</param>
internal sealed class LanePlayer(ToldFight fight, float leads, bool isCook, FightRandom random)
{
    private const float QuickestLook = 1.5f, SlowestLook = 4, Hurt = 0.6f, Near = 7;
    private const int Tries = 10;

    /// <summary>What is left of each unit on the field, by sides.</summary>
    private readonly Dictionary<int, float>[] _units = [[], []];
    private float _pause;

    /// <summary>Neither cards nor troops are left.</summary>
    public bool IsSpent => !fight.HasUnitsRemaining;

    public void Begin() => fight.Happened += (in FightEvent happened) =>
    {
        if (happened.Kind == FightEventKind.UnitReady)
            _units[happened.Side][happened.Unit] = 1;
        else if (happened.Kind == FightEventKind.UnitHit)
            _units[happened.Side][happened.Unit] = happened.Fraction;
        else if (happened.Kind == FightEventKind.UnitDied)
            _units[happened.Side].Remove(happened.Unit);
    };

    public void Step(float time)
    {
        _pause -= time;
        if (_pause > 0 || fight.Phase != BattlePhase.Running)
            return;
        _pause = random.Between(QuickestLook, SlowestLook);
        IFightUnit[] own = Of(0), others = Of(1);
        bool hasCards = Enumerable.Range(0, fight.Hand.Slots).Any(slot => fight.Hand.Card(slot) is not null);
        if (isCook)
            ThrowSoup(own);
        PlayCard(own, others);
        // Cards come first, until they are gone.
        if (!hasCards)
            ThrowSoup(own);
        if (random.Between(0, 1) < leads)
            Lead(own, others);
    }

    private static Vector2 Ground(IFightUnit unit) => new(unit.Position.X, unit.Position.Z);

    private IFightUnit[] Of(int side) => [.. _units[side].Keys.Select(fight.Find).OfType<IFightUnit>()];

    private void ThrowSoup(IFightUnit[] own)
    {
        if (fight.Hand.Spells[0] is { Spell: not null } soup && Array.Find(own, unit => _units[0][unit.SpawnId] < Hurt) is { } wounded
            && soup.JudgeSpell(Ground(wounded)) == CardVerdict.Fine)
            soup.CastSpell(Ground(wounded));
    }

    private void PlayCard(IFightUnit[] own, IFightUnit[] others)
    {
        int[] payable = [.. Enumerable.Range(0, fight.Hand.Slots).Where(slot => fight.Hand.Card(slot) is { } card && card.Energy <= fight.Hand.Energy)];
        if (payable.Length == 0)
            return;
        int slot = payable[random.Below(payable.Length)];
        // Behind his own in front, else before whoever comes.
        var front = own.MaxBy(static unit => unit.Position.X) ?? others.MinBy(static unit => unit.Position.X);
        var (x, y) = front is null ? (-5, 0) : (front.Position.X, front.Position.Z);
        for (int tries = 0; tries < Tries; tries++)
        {
            var place = new Vector2(MathF.Max(-12, x - 1.5f - tries), Math.Clamp(y + random.Between(-1, 1), -6, 6));
            if (fight.Hand.Judge(slot, place) != CardVerdict.Fine)
                continue;
            fight.Hand.Play(slot, place);
            return;
        }
    }

    /// <summary>
    /// Sends somebody against the enemy who is closest to his end, instead of each against his own. A hand gives one order at a
    /// time, which reaches all of a card.
    /// </summary>
    private void Lead(IFightUnit[] own, IFightUnit[] others)
    {
        if (own.MaxBy(static unit => unit.Position.X) is not { } front)
            return;
        var near = others.Where(enemy => Vector2.Distance(Ground(enemy), Ground(front)) < Near).ToArray();
        if (near.MinBy(enemy => _units[1][enemy.SpawnId] * enemy.Stats.MaxHp) is not { } weakest)
            return;
        IFightUnit[] able = [.. own.Where(unit => unit.Stats.CanStrike(weakest.Stats))];
        if (able.Length > 0)
            fight.Attack(able[random.Below(able.Length)].SpawnId, weakest.SpawnId);
    }
}
