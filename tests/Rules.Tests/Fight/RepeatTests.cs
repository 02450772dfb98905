using System.Numerics;
using Velmor.Rules.Definitions;
using Velmor.Rules.Fight;
using static Velmor.Rules.Tests.Fight.TestFight;

namespace Velmor.Rules.Tests.Fight;

public class RepeatTests
{
    [Fact]
    public void Same_seed_and_commands_give_the_same_events()
    {
        var first = Play(7);
        Assert.Equal(first, Play(7));
        Assert.NotEqual(first, Play(8));
        Assert.True(first.Count > 300, $"Only {first.Count} events: the fight shows nothing.");
    }

    private static List<FightEvent> Play(ulong seed)
    {
        Unit_Conf[] kinds =
        [
            Soldier(6101, unit => { unit.numberofunits = 3; Walks()(unit); }),
            Soldier(6102, unit => { unit.attackrange = 6; unit.aoe = 1; Walks(1.5f)(unit); }),
            Soldier(6103, Walks(3)), Soldier(6105, unit => { unit.flying = true; Walks()(unit); }),
        ];
        var spell = new Spell_Conf { id = (int)SpellType.Burn, value = 5, duration = 3, area = 3, cooldown = 5 };
        int[] cards = [6101, 6102, 6103, 6105];
        var fight = new TestFight(new()
        {
            LeftDeck = new(cards, new int[4]),
            LeftSpell = spell.id,
            Opponent = new() { Units = [.. cards.Select(kind => (kind, 0))], SpellId = spell.id },
        }, kinds, [spell], seed: seed);
        for (int turn = 0; turn < 60; turn++)
        {
            fight.Battle.PlayCard(0, turn % 4, new Vector2(-3, turn % 7 - 3));
            fight.Battle.CastSpell(0, new(0, 0));
            fight.Run(1);
        }
        return fight.Events;
    }
}
