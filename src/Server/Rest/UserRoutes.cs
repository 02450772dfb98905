using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Records;
using Velmor.Server.Domain;

namespace Velmor.Server.Rest;

/// <summary>The player's profile: name, experience, skills, recipes, quests, fights, decks and standing.</summary>
public static class UserRoutes
{
    public static void Map(PlayerRoutes routes, Starts starts, Players players, Action<Turn, int, int> pay, bool trusts)
    {
        Action<Turn, StartVillage> clearQuests = trusts ? NewGame.ResetQuests : NewGame.ExpectNewQuests;
        Action<Turn, StartVillage> clearFights = trusts ? NewGame.ResetFights : NewGame.ExpectNewFights;

        routes.Get("api/user", (turn, _) => StateRecords.User(turn));
        routes.Get("api/user/unit_stats", (turn, _) => StateRecords.Statistics(turn));
        routes.Get("api/user/fight", (turn, _) => StateRecords.User(turn).fight.Values);
        routes.Get("api/user/quest", (turn, _) => StateRecords.User(turn).quest.Values.Select(static quest => new
        {
            quest.id,
            amount = QuestRecords.AmountOf(quest.status),
            state = 0,
            progress_count = new[] { quest.progress },
            collected_count = Array.Empty<int>(),
        }));
        routes.Get("api/user/counters", (turn, _) => new { user_counters = StateRecords.Counters(turn) });

        routes.Post("api/user/reset", (turn, _) => NewGame.BeginAnew(turn, starts.For(turn)));
        routes.Post("api/user/update_name", (turn, body) => Profile.Rename(turn, body.Text("name")));
        routes.Post("api/user/add_rubies", (turn, body) => pay(turn, EntityIds.Rubies, body.Int("amount")));
        routes.Post("api/user/add_xp", (turn, body) => pay(turn, EntityIds.Experience, body.Int("amount")));
        // Nothing is pushed to devices, so their tokens are not kept.
        routes.Post("api/user/firebase/add_dev_token", (_, _) => { });

        routes.Post("api/user/add_skill", (turn, body) => Skills.Open(turn, body.Int("id"), body.Int("points")));
        routes.Post("api/user/add_skill_points", (turn, body) => Skills.AddPoints(turn, body.Int("id"), body.Int("points")));
        routes.Post("api/user/skill_levelup", (turn, body) => Skills.Learn(turn, body.Int("id")));

        routes.Post("api/user/insert_recipe", (turn, body) => Profile.LearnRecipe(turn, body.Int("id")));
        routes.Post("api/user/buy_token", (turn, body) =>
        {
            if (!trusts)
                Hearsay.CheckToken(turn, body.Int("id"), body.Int("amount"));
            Shop.BuyToken(VillageRoutes.Own(turn, body), body.Int("id"), body.Int("amount"));
        });
        routes.Post("api/user/buy_speedup", (turn, body) =>
            Shop.BuyForRubies(VillageRoutes.Own(turn, body), body.Int("id"), body.Int("amount")));

        routes.Get("api/user/shop", (turn, _) => ShopWindow.Show(turn).ToArray());
        routes.Post("api/user/shop/take", (turn, body) => ShopWindow.Take(turn, body.Int("id")));

        routes.Post("api/user/quest_start", (turn, body) => Quests.Start(turn, body.Int("id")));
        routes.Post("api/user/quest_progress", (turn, body) => Quests.Progress(turn, body.Int("id"), body.Int("value")));
        routes.Post("api/user/quest_end", (turn, body) => Quests.End(turn, body.Int("id")));
        routes.Post("api/user/quest_reset", (turn, _) => clearQuests(turn, starts.Later));
        routes.Post("api/user/insert_quest", (turn, body) =>
        {
            // Only the empty list is taken: a client cannot declare its quests done.
            if (body.Map<object>("data").Count > 0)
                throw new Refusal("quests are ended one by one");
            clearQuests(turn, starts.Later);
        });

        routes.Post("api/user/insert_fight", (turn, body) =>
        {
            var fights = body.Map<FightEntity>("data");
            if (fights.Count == 0)
                clearFights(turn, starts.Later);
            // Wins are reported fight by fight; here the client only says which one it offers next.
            foreach (var fight in fights.Values)
                Fights.Reach(turn, fight.ID, trusts ? fight.Amount : Math.Min(fight.Amount, turn.Amount(fight.ID)), fight.fightType);
        });

        routes.Get("api/user/deck", (turn, _) => turn.Player.Decks.ToDictionary(deck => deck.Key, deck => Describe(deck.Key, deck.Value)));
        routes.Get("api/user/deck/{name}", (turn, request) => request.RouteValues["name"] is string name && turn.Player.Decks.TryGetValue(name, out var deck)
            ? new Dictionary<string, DeckData> { [name] = Describe(name, deck) }
            : throw new Refusal("there is no such deck"));
        routes.Post("api/user/deck_update", (turn, body) =>
        {
            var deck = body.Read<DeckData>("value");
            var units = deck.units?.Values.OfType<DeckDataUnits>().DistinctBy(unit => unit.id).ToDictionary(unit => unit.id, unit => unit.level) ?? [];
            Profile.SaveDeck(turn, body.Text("id"), new Deck { Units = units, Spell = deck.spell });
        });

        routes.Get("api/pvp/rank", (turn, request) => Ranking.For(turn, players.Known.Values,
            Limit(request.Query["tlimit"], 10), Limit(request.Query["ulimit"], 3)));
    }

    private static int Limit(string? text, int otherwise) =>
        int.TryParse(text, out int limit) ? Math.Clamp(limit, 0, 100) : otherwise;

    private static DeckData Describe(string name, Deck deck) => new()
    {
        name = name,
        units = deck.Units.ToDictionary(unit => unit.Key, unit => new DeckDataUnits { id = unit.Key, level = unit.Value }),
        spell = deck.Spell,
    };

    private sealed class FightEntity
    {
        public int ID { get; set; }
        public int Amount { get; set; }
        public int fightType { get; set; }
    }
}
