/*
 * Answers what the player is waiting for between quests, as a Refusal that carries a text key and
 * often a name, a hint or a way to go. Find asks in a fixed order: first a quest that has begun
 * but rests, then one that still lacks something to start, and last the state of the whole story.
 * Nothing is stored here; each call reads the player's quests, buildings and values afresh.
 */
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Underground;
using Velmor.Rules.World;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>What opens the next quest, or what is left to wish for after the last one, with the way there if one can go.</summary>
internal static class NextChapter
{
    private const int ResearchRuns = 19;
    private const string Meanwhile = "txtReminderMissing_221", EveryDay = "txtReminderMissing_222";

    /// <summary>
    /// An empty story counts as collected too and leads to Wish. "next_follows" is left for waiting
    /// quests that Ahead passes over, because they lack nothing or still need another quest.
    /// </summary>
    public static Refusal Find() => Resting() ?? Ahead() ??
        (Story.All(static quest => quest.Status == QuestStatusE.collected) ? Wish()
        : Story.Any(static quest => quest.Status < QuestStatusE.active) ? new("next_follows")
        : new("next_none") { Hint = EveryDay });

    private static IEnumerable<LiveQuest> Story => PlayerQuests.All.Where(static quest => quest.Definition is { silent: false, is_order: false });

    /// <summary>One that has begun, but cannot be followed right now.</summary>
    private static Refusal? Resting()
    {
        // Only the first such quest in the order of PlayerQuests.All is told of.
        if (Story.FirstOrDefault(static quest => quest.IsRunning && !QuestConditions.Hold(quest)) is not { } quest)
            return null;
        string task = Vars.read_lok($"task_{quest.Id}_text_finish");
        // The hall is checked before the other reasons, so a quest that lacks both names the hall.
        if (quest.Definition.hq_requirement > QuestChoice.Hall)
            return Hall(quest.Definition.hq_requirement);
        if (quest.Definition.type == nameof(QuestTypeE.research) && UIController.uic?.LockOf?.Invoke(ResearchRuns) is { } work)
            return work with { TextKey = "next_after_research", Named = task };
        if (QuestConditions.TakesSoup(quest.Id) && PlayerData.GetValueForID(KingSoup.Id) < 1)
            return new("next_at_sea", KingSoup.Id) { Named = task, Hint = "map_soup_comes" };
        // Reached when none of the reasons above applies, so it names just the task.
        return new("next_later") { Named = task };
    }

    /// <summary>
    /// The first whose story has come so far, and that waits for something else: best for a find that a lab can begin with,
    /// else rather for a level than for a find.
    /// </summary>
    private static Refusal? Ahead() => Story
        .Where(static quest => quest.Status < QuestStatusE.active)
        .Select(static quest => QuestGoals.ToStart(quest.Definition).Where(static need => !QuestGoals.IsMet(need, PlayerQuests.HeldNow)).ToArray())
        .Where(static missing => missing.Length > 0 && !missing.Any(static need => EntityKinds.Of(need.Id) == ItemTypeE.QUEST))
        .OrderBy(static missing => Array.TrueForAll(missing, IsAtHand) ? -1 : missing.Max(Distance))
        .FirstOrDefault() is { } first ? Tell(first.MaxBy(Distance)) : null;

    /// <summary>
    /// True only for a tech that some building offers now with its needs met; the price plays no
    /// part. If this holds for all that a quest lacks, Ahead sorts it at -1, before any distance.
    /// </summary>
    private static bool IsAtHand(QuestNeed need) => EntityKinds.Of(need.Id) == ItemTypeE.TECH
        && BuildingsController.spawnedBuildings.SelectMany(ResearchOffer.For)
            .Any(offer => offer.Id == need.Id && Array.TrueForAll(offer.Needs, static before => before.IsMet));

    /// <summary>
    /// Ahead sorts quests by their largest distance, and Tell picks its text by the same numbers,
    /// so both must change together. A quest that lacks a player level (0) and a building (2)
    /// counts as 2: it comes after one that lacks only the headquarters (1), and the building is
    /// what gets named.
    /// </summary>
    private static int Distance(QuestNeed need) => need.Id switch
    {
        EntityIds.PlayerLevel => 0,
        BuildingIds.Headquarters => 1,
        _ => EntityKinds.Of(need.Id) == ItemTypeE.BUILDING ? 2 : 3,
    };

    private static Refusal Tell(QuestNeed need) => Distance(need) switch
    {
        0 => new("next_at_level") { Named = need.Amount },
        1 => Hall(need.Amount),
        2 => new("next_with_building", need.Id) { Named = EntityNames.AtLevel(need.Id, need.Amount), Level = need.Amount, Hint = Meanwhile },
        _ => new("next_with_find", need.Id) { Named = EntityNames.Of(need.Id) },
    };

    private static Refusal Hall(int level) => new("next_with_hall", BuildingIds.Headquarters) { Named = level, Level = level, Hint = Meanwhile };

    /// <summary>The story is over; the island is not.</summary>
    private static Refusal Wish()
    {
        foreach (var series in UndergroundSeries.All)
        {
            // A series with stars left but no way to it is passed over. The number named is the
            // sum over all series, not just the one the way leads to.
            if (StarsLeft(series) > 0 && IslandGuide.WayBelow(series) is { } below)
                return new("next_stars") { Named = UndergroundSeries.All.Sum(StarsLeft), Instead = (Vars.read_lok("btnShowWay"), below) };
        }
        // The + 1 takes in the last statue. With none missing FirstOrDefault gives 0, which fails
        // "> 0" and leads to the closing text.
        return Enumerable.Range(TokenIds.TokenStatue1, TokenIds.TokenStatue5 - TokenIds.TokenStatue1 + 1)
            .FirstOrDefault(static statue => PlayerData.GetValueForID(statue) < 1) is > 0 and var missing
            ? new("next_statue") { Named = EntityNames.Of(missing) } : new("txtReminderMissing_22") { Hint = EveryDay };

        static int StarsLeft(UndergroundSeries series) => UndergroundSeries.MostStars - series.CountStars(PlayerData.GetValueForID);
    }
}
