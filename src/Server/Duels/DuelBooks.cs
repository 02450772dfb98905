using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;
using Velmor.Server.Domain;

namespace Velmor.Server.Duels;

/// <summary>What players bring into their fights, and what they take home: by the server's own books.</summary>
internal sealed class DuelBooks(Players players)
{
    /// <summary>For whoever has too few of his own.</summary>
    private static readonly int[] s_firstCards = [6101, 6104, 6105, 6110];

    public Task Introduce(Contender contender) => Look(contender.Player, turn =>
    {
        contender.Name = turn.Player.Name;
        contender.Avatar = Profile.AvatarOf(turn.Player);
        contender.Points = turn.Player.Statistics.Points;
    });

    /// <summary>Of the cards and the spell that a player names, those that are his.</summary>
    public async Task<Duelist> Check(int player, ReadyMessage ready)
    {
        Duelist? deck = null;
        await Look(player, turn =>
        {
            int[] own = [.. ready.Cards.Distinct()
                .Where(unit => turn.Content.Units.ContainsKey(unit) && turn.Player.Techs.ContainsKey(unit + EntityIds.UnitToTech)).Take(DeckRules.MostUnits)];
            bool hasSpell = turn.Content.Spells.ContainsKey(ready.Spell) && turn.Amount(ready.Spell) > 0;
            deck = new(player, own.Length < DeckRules.FewestUnits ? s_firstCards : own, hasSpell ? ready.Spell : -1);
        });
        return deck!;
    }

    /// <summary>Counts a fight for both players.</summary>
    /// <returns>The battle points that each has gained.</returns>
    public async Task<int[]> Count(DuelHost fight, Duelist[] decks)
    {
        int[] gains = new int[decks.Length];
        await players.Act(decks[0].Player, null, changes: true, turn =>
        {
            Turn[] both = [turn, turn.Others[0]];
            foreach (var (side, each) in both.Index())
            {
                int before = each.Amount(CounterIds.CounterPowerPoints);
                var result = fight.Winner < 0 ? FightResult.DRAW : fight.Winner == side ? FightResult.WON : FightResult.LOST;
                Fights.CountMatch(each, result, fight.HasFled);
                TroopRecords.Count(each, fight.Statistics(side).Select(static kind => kind.ToRecord()), result);
                if (decks[side].Spell > 0 && each.Amount(decks[side].Spell) > 0)
                    each.Take(decks[side].Spell, 1);
                gains[side] = each.Amount(CounterIds.CounterPowerPoints) - before;
            }
            return Answer.Done;
        }, decks[1].Player);
        return gains;
    }

    /// <summary>Tells somebody who was away, or could not wait until it was saved, how his fight ended.</summary>
    /// <param name="winner">The side; -1 for nobody.</param>
    public Task Write(Contender player, Contender left, Contender right, int winner, string room) => players.Act(player.Player, null, changes: true, turn =>
    {
        Post.Write(turn, "", "", new()
        {
            ["type"] = "fight_report",
            ["attacker_id"] = left.Nickname,
            ["attacker_name"] = left.Name,
            ["target_name"] = right.Name,
            ["winner_id"] = $"{winner}",
            ["room"] = room,
            ["fought"] = player.FoughtToEnd ? "true" : "",
        });
        return Answer.Done;
    });

    /// <summary>He has heard it in the room after all.</summary>
    public Task TakeBack(Contender player, string room) => players.Act(player.Player, null, changes: true, turn =>
    {
        turn.Player.Letters.RemoveAll(letter => letter.Data.GetValueOrDefault("room") == room);
        return Answer.Done;
    });

    private Task Look(int player, Action<Turn> look) => players.Act(player, null, changes: false, turn =>
    {
        look(turn);
        return Answer.Done;
    });
}
