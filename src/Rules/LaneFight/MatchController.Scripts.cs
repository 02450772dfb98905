using System.Numerics;
using Velmor.Rules.Fight;

namespace Velmor.Rules.LaneFight;

/// <summary>The enemies that come by themselves, in all fights but those of two players.</summary>
public sealed partial class MatchController
{
    private const float BeforeTheFirst = 0.5f;
    private const float BeforeMonsters = 3;

    /// <summary>Where defenders appear: before their gate.</summary>
    private const float DefenceReach = 3;

    /// <summary>The lesson's first enemy stands there until it has been spoken about.</summary>
    private const float SightOfWaiting = 3;

    private static readonly Vector2 s_firstOfLesson = new(13.15f, 2.27f);

    private void StartScript()
    {
        int fight = Setup.FightId;
        var enemy = Sides[1];
        if (Setup.CustomEnemies is { } custom)
        {
            float time = 0;
            for (int i = 0; i < custom.Count && i < LaneSide.Cards; i++)
            {
                enemy.Deck[i] = custom[i].Kind;
                Send(i, time += custom[i].Wait, new(custom[i].X, 0));
            }
        }
        else if (fight is LaneFightKinds.Village or LaneFightKinds.Ship)
        {
            SendDefenders(enemy);
        }
        else if (fight == FightIds.FirstGuidedFight)
        {
            // The lesson says who else comes when.
            TakeEnemies(enemy);
            Later.After(BeforeTheFirst, () =>
            {
                SpawnCard(enemy, 0, s_firstOfLesson);
                foreach (var unit in enemy.Units)
                    unit.Sight = SightOfWaiting;
            });
        }
        else if (fight != LaneFightKinds.Arena && Setup.Fight != null)
        {
            TakeEnemies(enemy);
            // Monsters come as soon as a player could pay for them, anywhere; all others have times and places of their own.
            bool isMonster = FightIds.IsIn(FightIds.Monsters, fight);
            float time = isMonster ? BeforeMonsters : BeforeTheFirst;
            for (int i = 0; i < LaneSide.Cards && i < Setup.Fight.units.Length; i++)
            {
                var unit = Setup.Fight.units[i];
                time += isMonster ? TimeToPay(unit.id) : unit.time;
                Send(i, time, isMonster ? RandomPlace() : new(unit.x, unit.z));
            }
        }
    }

    /// <summary>The village's last line comes first, the ship's first.</summary>
    private void SendDefenders(LaneSide enemy)
    {
        int count = Math.Min(Setup.Defenders.Count, LaneSide.Cards);
        for (int i = 0; i < count; i++)
            enemy.Deck[i] = Setup.Defenders[i];

        float time = BeforeTheFirst;
        var order = Enumerable.Range(0, count);
        foreach (int i in Setup.FightId == LaneFightKinds.Ship ? order : order.Reverse())
        {
            if (enemy.Deck[i] == 0)
                continue;
            time += TimeToPay(enemy.Deck[i]);
            Send(i, time, enemy.Gate.Ground + enemy.Forward * DefenceReach);
        }
    }

    private float TimeToPay(int kind) => Setup.EnergyTime * (Setup.Unit(kind)?.energy ?? 0);

    private void TakeEnemies(LaneSide enemy)
    {
        for (int i = 0; i < LaneSide.Cards; i++)
            enemy.Deck[i] = Setup.Fight?.units.ElementAtOrDefault(i)?.id ?? 0;
    }

    /// <summary>For a lesson, which says itself who comes when.</summary>
    public void SendEnemy(int card, Vector2 place) => Send(card, 0, place);

    /// <summary>For developers. Whoever has a shield, or is needed by a lesson, stays.</summary>
    public void KillAllUnits()
    {
        foreach (var unit in Sides.SelectMany(static side => side.Units).ToList())
            unit.TakeDamage(1000);
    }

    private void Send(int card, float after, Vector2 place) => Later.After(after, () => SpawnCard(Sides[1], card, place));

    private Vector2 RandomPlace()
    {
        var area = Setup.Arena.OpponentArea;
        return new(Random.Between(area.MinX, area.MaxX), Random.Between(area.MinZ, area.MaxZ));
    }
}
