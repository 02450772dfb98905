using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using Velmor.Rules.World;

namespace Velmor.Server.Domain;

/// <summary>The villages with which players begin.</summary>
/// <param name="First">For whoever is new here.</param>
/// <param name="Later">For whoever begins anew: what a rich start brings could be handed on at the market again and again.</param>
public sealed record Starts(StartVillage First, StartVillage Later)
{
    public StartVillage For(Turn turn) => turn.Player.VillagesFounded == 0 ? First : Later;
}

/// <summary>Founding a village and starting over, from the authored first day.</summary>
public static class NewGame
{
    /// <summary>A player has up to this many village ids, one after another.</summary>
    private const int VillagesAPlayer = 100;

    public static void FoundVillage(Turn turn, StartVillage start)
    {
        var player = turn.Player;
        if (player.VillageId != 0)
            throw new Refusal("there is a village already");
        // A new village has a new id, by which the client knows that nothing of the old one holds any more.
        player.VillageId = player.Id * VillagesAPlayer + player.VillagesFounded++ % VillagesAPlayer;
        BeginAnew(turn, start);
    }

    /// <summary>
    /// All that the player has, has done and was paid for begins anew together: what remained of one would be paid for
    /// again by the other. Only the person stays, with name, friends and mail.
    /// </summary>
    public static void BeginAnew(Turn turn, StartVillage start)
    {
        ResetVillage(turn, start);
        ResetProfile(turn, start);
        ResetQuests(turn, start);
        ResetFights(turn, start);
    }

    /// <summary>Clients that begin anew ask for it thing by thing, after the village. By then all is new; nothing is cleared by itself.</summary>
    public static void ExpectNewQuests(Turn turn, StartVillage start)
    {
        var quests = turn.Player.Quests;
        if (quests.Count != start.Quests.Count
            || start.Quests.Any(quest => quests.GetValueOrDefault(quest.Key)?.Collected != (quest.Value == QuestRecords.Collected)))
            throw new Refusal("quests begin anew with the village only");
    }

    /// <summary>The same for fights.</summary>
    public static void ExpectNewFights(Turn turn, StartVillage start)
    {
        var fights = turn.Player.Fights;
        if (fights.Count != start.Fights.Count || start.Fights.Any(fight => fights.GetValueOrDefault(fight.Key)?.Amount != fight.Value))
            throw new Refusal("fights begin anew with the village only");
    }

    public static void AbandonVillage(Turn turn)
    {
        turn.Player.VillageId = 0;
        turn.Player.Buildings.Clear();
        turn.Player.Items.Clear();
        LeaveMarket(turn.Player);
    }

    /// <summary>For developers, who may clear a part.</summary>
    public static void ResetQuests(Turn turn, StartVillage start) => turn.Player.Quests = start.Quests.ToDictionary(
        quest => quest.Key,
        quest => quest.Value == QuestRecords.Collected ? new Quest { Collected = true } : Quests.Begun(turn, turn.Content.Quests[quest.Key]));

    /// <summary>For developers, too.</summary>
    public static void ResetFights(Turn turn, StartVillage start) =>
        turn.Player.Fights = start.Fights.ToDictionary(fight => fight.Key, fight => new Fight(fight.Value, 0));

    private static void ResetVillage(Turn turn, StartVillage start)
    {
        var player = turn.Player;
        player.Buildings = new(start.Buildings.ToDictionary(
            building => building.Location,
            building => new Building { Id = building.Id, Level = building.Level, Location = building.Location, Time = turn.Now }));
        player.Mines = [];
        (player.Sorties, player.LastFight) = ([], turn.Now);
        (player.Pirates, player.LastRaid) = (null, null);
        LeaveMarket(player);
        (player.Trader, player.TradeShips) = (new TraderVisit(), []);
        player.Slots = [.. start.Slots, .. start.Buildings.Select(building => building.Location)];
        player.Guards = new() { [Formations.AvatarPlace] = new Guard(start.Avatar, 1) };

        player.Items = new(start.Items) { [EntityIds.Gold] = start.Gold };
        foreach (var (id, amount) in start.Units.Concat(start.Tokens))
            player.Items[id] = amount;

        foreach (var building in player.Buildings.Values)
        {
            var definition = turn.Definition(building);
            if (!definition.IsPassive() || Production.OwnProduct(turn, definition) is null)
                continue;
            // The piggy bank is slow: whoever steps ashore finds it full, or he would wait for his first purchases.
            (building.Status, building.Time) = (BuildingStatus.Working, turn.Now - Production.SecondsToFill(turn, building));
        }
    }

    private static void ResetProfile(Turn turn, StartVillage start)
    {
        var player = turn.Player;
        player.Level = start.Level;
        player.Xp = start.Xp;
        player.Rubies = start.Rubies;
        player.SkillPoints = start.SkillPoints;
        player.Techs = new(start.Techs);
        player.Recipes = [.. start.Recipes];
        player.Skills = start.Skills.ToDictionary(
            skill => skill.Key, skill => new Skill { Level = skill.Value.Level, Points = skill.Value.Points });
        player.Counters = new(start.Counters);
        player.Statistics = new Statistics();
        player.Claims = [];
        player.Tasks = new DailyTasks();
        (player.NextBalloon, player.NextSpin, player.HasSpun) = (0, 0, false);
        (player.Films, player.FilmEnd, player.NextFilms) = (null, 0, []);
        (player.MapAttacks, player.MonsterStars, player.Assault) = (0, 0, null);
        player.Decks = DeckRules.Names.ToDictionary(name => name, _ => new Deck());
        player.Decks[DeckRules.Names[0]] = new Deck
        {
            Units = start.Deck.Units.ToDictionary(unit => unit, unit => turn.Amount(unit + EntityIds.UnitToTech)),
            Spell = start.Deck.Spell,
        };
    }

    private static void LeaveMarket(PlayerState player)
    {
        player.Ships = [];
        player.Stall = new Stall { LastId = player.Stall.LastId };
    }
}
