/*
 * Loads the content of a folder and holds it against the game's rules, gathering a line for each
 * breach instead of stopping at the first. Run builds the check over the loaded content and calls
 * the checks one after another, the start villages and the texts after the definitions. They share
 * the content, which they read, and _faults, to which they add, so their order settles the order
 * of the lines. Reach and QuestCheck come last and run only while that list is empty. Content that
 * cannot be loaded yields just the lines of its own error.
 */
using Velmor.Rules.Daily;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Quests;
using Velmor.Rules.Underground;
using Velmor.Rules.Village;

namespace Velmor.Rules.Content;

/// <summary>Reads the whole authored game and names the file and the entry of whatever is wrong with it.</summary>
public sealed partial class ContentCheck
{
    /// <summary>From here on buildings are rewards and come with a place of their own.</summary>
    private const int FirstMine = 1050, Speakers = 4;

    /// <summary>
    /// Filled by the methods here directly or through Entry, and handed to the caller as it stands
    /// at the end of Run.
    /// </summary>
    private readonly List<string> _faults = [];
    private readonly GameContent _content;

    private ContentCheck(GameContent content) => _content = content;

    /// <returns>One line a fault; none means that the game can be played.</returns>
    public static IReadOnlyList<string> Run(string folder)
    {
        GameContent content;
        try
        {
            content = GameContent.Load(folder);
        }
        catch (InvalidDataException broken)
        {
            // Without content there is nothing to check, so the message of the failed load becomes
            // the result, one line a fault like the rest.
            return broken.Message.Split(Environment.NewLine);
        }

        var check = new ContentCheck(content);
        check.Buildings();
        check.Techs();
        check.Recipes();
        check.Units();
        check.Spells();
        check.Fights();
        check.Quests();
        check.Skills();
        check.DailyEvents();
        check.Shop();
        check.RubyPrices();
        check.GoldToSave();
        check.TradeRequests();
        check.SlotsAndSettings();
        foreach (string start in new[] { "new", "settled" })
            check.Start(start, content.ReadStart<StartVillage>(start));

        // Added before the list is counted, so a fault in the texts holds back the last two checks
        // as well.
        check._faults.AddRange(TextCheck.Run(content, folder));
        // What can be reached is only worth asking once everything that is named exists.
        if (check._faults.Count == 0)
        {
            // Both checks set out from the village of a new player, not from the settled one.
            var start = content.ReadStart<StartVillage>("new");
            check._faults.AddRange(new Reach(content, start).LeftOver());
            check._faults.AddRange(QuestCheck.Run(content, start));
        }
        return check._faults;
    }

    private void Shop()
    {
        // The techs that a new village starts with; a troop on sale must have its own among them,
        // found at the troop's id plus UnitToTech.
        var known = _content.ReadStart<StartVillage>("new").Techs;
        foreach (var offer in _content.ShopOffers.Values)
        {
            var at = new Entry(this, "shop", offer.id);
            at.Items(offer.items);
            // Rubies buy nothing that then stands in the garrison under lock and key.
            foreach (var troop in offer.items.Where(static item => EntityKinds.Of(item.id) == ItemTypeE.UNIT))
                at.Require(known.ContainsKey(troop.id + EntityIds.UnitToTech), $"sells {troop.id}, whom a beginner cannot lead yet");
            at.Require(offer.items.Length > 0, "has nothing in it");
            // The comparisons bind more tightly than the !=, so exactly one side must hold: 50
            // rubies and no film pass, while both together or neither fail.
            at.Require(offer.rubies > 0 != offer.film.Length > 0, "costs either rubies or a film");
            // A pause is asked only of offers with a film; one for rubies passes whatever its
            // pause.
            at.Require(offer.film.Length == 0 || offer.pause > 0, "can be watched without end");
            at.Require(offer.gold_growth.All(static growth => growth > 0), "has no gold at some town hall");
        }
    }

    private void TradeRequests()
    {
        foreach (var request in _content.TradeRequests.Values)
        {
            var at = new Entry(this, "trade_requests", request.id);
            // What is asked for and what is given go through the same test: a known item and an
            // amount above 0.
            at.Items(request.request.Concat(request.reward));
            at.Require(request is { id: > 0, request.Length: > 0, reward.Length: > 0 }, "needs a number above 0, something to ask for and something to give");
        }
    }

    private void Buildings()
    {
        foreach (var building in _content.Buildings.Values)
        {
            var at = new Entry(this, "buildings", building.id);
            // Types run from 1 to 8, but GeneralStorage is left out although it is a member of the
            // enum.
            at.Require(building.type is >= 1 and <= 8 and not (int)BuildingTypeE.GeneralStorage, $"has the unusable type {building.type}");
            // These lists are read by level, starting at 0, so each needs exactly max_level
            // entries. With a max_level of 5, a list of 4 would have nothing at index 4.
            at.Lengths(building.max_level,
                ("level_time", building.level_time.Length), ("level_price", building.level_price.Count),
                ("level_price_r", building.level_price_r.Length), ("level_output", building.level_output.Count),
                ("level_requirements", building.level_requirements.Count),
                ("level_capacity", building.level_capacity.Length), ("queue_capacity", building.queue_capacity.Length));
            at.Items(building.level_price.SelectMany(step => step.items));
            at.Outputs(building.level_output);
            at.Needs(building.level_requirements);
            foreach (var offer in building.recipe)
            {
                // The same list means two things: in a research building its ids are techs, in the
                // others recipes. Looking in the wrong table would report good ids as missing.
                if ((BuildingTypeE)building.type == BuildingTypeE.ResearchBuilding)
                    at.Known(_content.Techs, "tech", offer.id);
                else
                    at.Known(_content.Recipes, "recipe", offer.id);
            }
            foreach (var mod in building.skill_mod.storage_capacity.Concat(building.skill_mod.queue_capacity).Concat(building.skill_mod.build_time))
            {
                at.Known(_content.Skills, "skill", mod.id);
                at.Require(mod.level_mod.Length >= 2, $"needs two values for skill {mod.id}");
            }
            // The slot's list must hold this building and no other. For building 7 a slot that
            // allows only 7 will do, one that allows 7 and 8 will not. Ids from FirstMine on are
            // exempt, since they bring their own place.
            at.Require(building.id >= FirstMine || _content.Slots.Values.Any(slot => slot is [var only] && only.id == building.id),
                "needs a slot that takes nothing else, or a player may run out of room for it");
        }
    }

    private void Techs()
    {
        foreach (var tech in _content.Techs.Values)
        {
            var at = new Entry(this, "techs", tech.id);
            at.Lengths(tech.max_level,
                ("level_time", tech.level_time.Count), ("level_price", tech.level_price.Count),
                ("level_price_r", tech.level_price_r.Count), ("level_output", tech.level_output.Count),
                ("level_requirements", tech.level_requirements.Count));
            at.Items(tech.level_price.SelectMany(step => step.items));
            at.Outputs(tech.level_output);
            at.Needs(tech.level_requirements);
            // Each level must name at least one building, so a level with empty requirements is a
            // fault here, though Needs lets it pass.
            at.Require(tech.level_requirements.All(step => step.buildings.Count > 0), "needs a building in each of its level_requirements");
            // A tech whose id less UnitToTech is a unit trains that unit. The two rules below, on
            // gold and on the lab, do not apply to it.
            if (_content.Units.ContainsKey(tech.id - EntityIds.UnitToTech))
                continue;
            // Gold has to stand first, not just somewhere in the list; an empty price fails as
            // well.
            at.Require(tech.level_price.All(step => step.items is [{ id: EntityIds.Gold }, ..]), "needs gold as the first item of its price");
            at.Require(_content.Buildings.Values.Any(lab =>
                (BuildingTypeE)lab.type == BuildingTypeE.ResearchBuilding && lab.recipe.Any(offer => offer.id == tech.id)),
                "is researched in no lab");
        }
    }

    private void Recipes()
    {
        foreach (var recipe in _content.Recipes.Values)
        {
            var at = new Entry(this, "recipes", recipe.id);
            // The product is checked along with the ingredients, so it needs an amount above 0,
            // too.
            at.Items([recipe.product, .. recipe.ingredients.items]);
            foreach (var needed in recipe.requirements.buildings)
                at.Building(needed);
            // An unknown product gives null here, which is not above 0, so it is reported a second
            // time after Items.
            at.Require(_content.Items.GetValueOrDefault(recipe.product.id)?.build_time > 0, $"makes {recipe.product.id}, which has no build_time");
            at.Require(_content.Buildings.Values.Any(building => building.recipe.Any(offer => offer.id == recipe.id)), "is made by no building");
        }

        // Only recipes that make a spell are compared. The first ingredient is skipped and the ids
        // of the rest form the key: ingredients 1, 4 and 6 give "4 and 6", and a second spell with
        // that key clashes with it.
        var pairs = _content.Recipes.Values.Where(recipe => _content.Spells.ContainsKey(recipe.product.id))
            .GroupBy(recipe => string.Join(" and ", recipe.ingredients.items.Skip(1).Select(spice => spice.id)));
        foreach (var pair in pairs.Where(pair => pair.Count() > 1))
            _faults.Add($"definitions/recipes.json: the spices {pair.Key} cook {string.Join(" as well as ", pair.Select(recipe => recipe.id))}");
    }

    private void Units()
    {
        // Units that a player can face without training them: those listed in a fight, and those
        // that another unit spawns. Built once, before the loop, as each unit without a tech is
        // looked up in it.
        HashSet<int> met = [.. _content.Fights.Values.SelectMany(fight => fight.units).Select(unit => unit.id),
            .. _content.Units.Values.Where(unit => unit.spawndata.numberofunits != 0).Select(unit => unit.spawndata.spawnunitid)];
        foreach (var unit in _content.Units.Values)
        {
            var at = new Entry(this, "units", unit.id);
            at.Item(unit.id);
            at.Require(unit.typeE != UnitTypeE.None, $"has the unknown type \"{unit.type}\"");
            at.Require(unit.projectilespeed > 0 && unit.attackspeed > 0 && unit.lvl_attackspeed > 0 && unit.numberofunits > 0,
                "needs a projectilespeed, an attackspeed and a numberofunits above 0");
            // An empty special means none and passes. Others must match a name of UnitSpecial
            // exactly, upper and lower case included.
            at.Require(unit.special.Length == 0 || Enum.GetNames<UnitSpecial>().Contains(unit.special), $"has the unknown special \"{unit.special}\"");
            if (unit.spawndata.numberofunits != 0)
                at.Known(_content.Units, "unit", unit.spawndata.spawnunitid);

            // A unit without a tech of its own cannot be trained, so it only has to turn up
            // somewhere. The rules on maxlevel, energy and figures below are for trainable units
            // alone.
            if (!_content.Techs.TryGetValue(unit.id + EntityIds.UnitToTech, out var training))
            {
                at.Require(met.Contains(unit.id), "can be neither trained nor met in a fight");
                continue;
            }
            // The level of the tech is that of the unit, so both must end at the same one.
            at.Require(training.max_level == unit.maxlevel, $"has the maxlevel {unit.maxlevel}, its tech {training.id} has {training.max_level}");
            // A dearer card would wait for ever: neither side can save up more.
            at.Require(unit.energy is >= 1 and <= 5, "needs an energy from 1 to 5");
            // Only the lowest and the highest level are worked out and measured; the levels
            // between them are not looked at.
            foreach (int level in new[] { 0, unit.maxlevel })
            {
                var figures = unit.AtLevel(level);
                at.Within(level, "hit points", figures.Maxhp, 5, 1000);
                at.Within(level, "damage", figures.Damage, 1, 100);
                at.Within(level, "attack time", figures.Attackspeed, .2f, 10);
                at.Within(level, "range", figures.Attackrange, .2f, 50);
                // A Static unit stands still, so its speed is not held against the bounds.
                if (unit.type != nameof(UnitTypeE.Static))
                    at.Within(level, "speed", figures.Movespeed, .2f, 20);
            }
        }
    }

    private void Spells()
    {
        foreach (var spell in _content.Spells.Values)
        {
            var at = new Entry(this, "spells", spell.id);
            at.Item(spell.id);
            at.Require(spell.value > 0 && spell.area > 0 && spell.cooldown > 0, "needs a value, an area and a cooldown above 0");
        }
    }

    private void Fights()
    {
        foreach (var fight in _content.Fights.Values)
        {
            var at = new Entry(this, "fights", fight.id);
            at.Require(IsMetSomewhere(fight), "is met nowhere: an area's fight names its island_key, the others have their numbers");
            at.Require(fight.ai_type is "deck" or "sequence", $"has the unknown ai_type \"{fight.ai_type}\"");
            // Counting the different ids shows repeats: five entries with one unit named twice
            // make 4 kinds against a length of 5, and a deck fails. Fights with another ai_type
            // may repeat units.
            int kinds = fight.units.DistinctBy(unit => unit.id).Count();
            at.Require(fight.ai_type != "deck" || kinds == fight.units.Length && kinds is >= 3 and <= 8, "needs 3 to 8 different units");
            // In lanes, monsters come anywhere, and the lesson says itself who comes when.
            bool comesByPlan = !FightIds.IsIn(FightIds.Monsters, fight.id) && fight.id != FightIds.FirstGuidedFight;
            foreach (var unit in fight.units)
            {
                at.Known(_content.Units, "unit", unit.id);
                at.Require(!comesByPlan || unit is { time: > 0, x: > 0 }, $"needs a time, and a place on the right, for unit {unit.id}");
            }
            // Spells are looked up as items here, each with an amount above 0.
            at.Items(fight.spells);
            foreach (var before in fight.fight_requirements.fights)
                at.Known(_content.Fights, "fight", before.id);
            // Only the building's id is checked here, not the level asked for.
            foreach (var needed in fight.fight_requirements.buildings)
                at.Known(_content.Buildings, "building", needed.id);
        }
    }

    /// <summary>
    /// Tells whether the player can ever come upon the fight, by its type. Area fights need a plot
    /// under their island_key, underground fights a place in their series, and arena fights an id
    /// no higher than LastGeneral. The last arm takes the remaining types as met and turns down ids
    /// for which TypeOf knows no type.
    /// </summary>
    private static bool IsMetSomewhere(Fight_Conf fight) => FightIds.TypeOf(fight.id) switch
    {
        FightTypeEnum.TutorialOne or FightTypeEnum.UnlockIsland => Areas.Plots.ContainsKey(fight.fight_requirements.island_key),
        FightTypeEnum.UndergroundOne => UndergroundSeries.One.Fights.Contains(fight.id),
        FightTypeEnum.UndergroundTwo => UndergroundSeries.Two.Fights.Contains(fight.id),
        FightTypeEnum.Arena => fight.id <= FightIds.LastGeneral,
        var kind => kind is not null,
    };

    private void Quests()
    {
        foreach (var quest in _content.Quests.Values)
        {
            var at = new Entry(this, "quests", quest.id);
            // Counted rather than merely searched for, so a quest listed twice is as wrong as one
            // left out.
            at.Require(_content.Settings.OrderIndex.Count(id => id == quest.id) == 1, "must stand once in the order_index of settings.json");
            at.Require(quest.stop_requirements is { state: not null } or { state_change: not null }, "has no goal");
            at.Require(Enum.TryParse<QuestTypeE>(quest.type, out _), $"has the type {quest.type}, which leads nowhere");
            // Speakers are numbered from 0, so with four of them the ids 0 to 3 are valid.
            at.Require(quest.npc_id is >= 0 and < Speakers, $"has the speaker {quest.npc_id}, whom nobody knows");
            // The number of entries in LevelXp serves as the highest level: with 30 entries, a
            // quest may wait for level 30 but not for 31.
            at.Require(quest.start_requirements.user_level <= _content.Settings.LevelXp.Count,
                $"waits for level {quest.start_requirements.user_level}, which nobody reaches");
            at.Require(quest.start_requirements.quests.All(before => QuestRecords.AmountOf(before.status) > 0),
                "waits for a quest to be neither started nor collected");
            at.Require(quest.output.items.All(item => item.amount > 0), "pays nothing of something");
            // A quest without a state_change passes at once; otherwise each need that QuestGoals
            // reads from it must be above 0.
            at.Require(quest.stop_requirements.state_change is not { } gain || QuestGoals.Read(gain).All(need => need.Amount > 0),
                "asks for a gain of nothing");
            // The goals may be null, as a quest needs only one of the two, so missing blocks are
            // skipped.
            foreach (var block in new[] { quest.output, quest.start_requirements, quest.stop_requirements.state, quest.stop_requirements.state_change })
            {
                if (block is not null)
                    at.Block(block);
            }
            foreach (int blocking in quest.blocking_quests)
                at.Known(_content.Quests, "quest", blocking);
        }
    }

    private void Skills()
    {
        foreach (var skill in _content.Skills.Values)
        {
            var at = new Entry(this, "skills", skill.id);
            foreach (var before in skill.level_requirements.SelectMany(step => step.skills))
                at.Known(_content.Skills, "skill", before.id);
            // A building_id of 0 means that the skill names no building, so there is nothing to
            // look up.
            if (skill.building_id != 0)
                at.Known(_content.Buildings, "building", skill.building_id);
        }
    }

    private void DailyEvents()
    {
        foreach (var kind in DailyChoice.Kinds)
        {
            for (int level = 1; level <= DailyChoice.TopLevel; level++)
            {
                int[] keys = DailyChoice.KeysOf(kind, level, _content.DailyEvents);
                // Any is false for an empty array, so the length has to be asked separately. An
                // event's id is its kind, and each key chosen must lead to an event of the kind
                // asked for.
                if (keys.Length == 0 || keys.Any(key => _content.DailyEvents[key].id != (int)kind))
                    _faults.Add($"definitions/daily_events.json: {kind} lacks an event for level {level}");
            }
        }
        // Several events can share an id, since it is their kind, so complaints name the index
        // instead.
        foreach (var daily in _content.DailyEvents.Values)
        {
            var at = new Entry(this, "daily_events", daily.index);
            // Counters take precedence: the items are the goal only when no counter is listed. If
            // both are empty, the next line reports it.
            var goal = daily.stop_requirements.counters.id_list.Length > 0 ? daily.stop_requirements.counters : daily.stop_requirements.items;
            at.Require(goal.id_list.Length > 0, "has no goal");
            // A goal may hold items as well as counters; the two rules below make sense only for
            // counters.
            foreach (int id in goal.id_list.Where(id => EntityKinds.Of(id) == ItemTypeE.COUNTER))
            {
                at.Require(CounterIds.IsKnown(id), $"watches the counter {id}, which nothing raises");
                at.Require(id is not (CounterIds.VillagesBeaten or CounterIds.LavaIslandsBeaten), $"watches the counter {id}, which nobody can raise alone");
            }
            at.Format(goal);
            foreach (var reward in daily.output.items)
            {
                at.Format(reward);
                foreach (int id in reward.id_list)
                    at.Item(id);
            }
        }
    }

    private void SlotsAndSettings()
    {
        // The slot's number stands as the entry, so a complaint points to the slot and names the
        // missing building.
        foreach (var (slot, allowed) in _content.Slots)
        {
            foreach (var building in allowed)
                new Entry(this, "slots", slot).Known(_content.Buildings, "building", building.id);
        }

        int[] steps = [.. _content.Settings.LevelXp.Values];
        // The list is compared with itself in sorted order: 0, 100, 50 fails, because sorted it
        // reads 0, 50, 100. Fewer than two entries fail as well.
        if (!steps.SequenceEqual(steps.Order()) || steps.Length < 2)
            _faults.Add("definitions/settings.json: the experience of the levels must rise from entry to entry");
        // The settings have no numbered entries, so 0 fills the place of the id in the message.
        foreach (int id in _content.Settings.OrderIndex)
            new Entry(this, "settings", 0).Known(_content.Quests, "quest", id);
    }

    private void Start(string name, StartVillage start)
    {
        // Start villages lie in another folder and have no entry ids, so their faults get a prefix
        // of their own instead of going through Entry.
        void Say(string fault) => _faults.Add($"start/{name}.json: {fault}");

        // Each of these buildings is required on one particular slot; standing elsewhere counts
        // the same as missing.
        foreach (var (id, slot) in new[]
        {
            (BuildingIds.Headquarters, SlotIds.Headquarters), (BuildingIds.Bank, SlotIds.Bank), (BuildingIds.MainStorage, SlotIds.MainStorage),
            (BuildingIds.Garrison, SlotIds.Garrison), (BuildingIds.Barracks, SlotIds.Barracks),
        })
        {
            if (!start.Buildings.Any(building => building.Id == id && building.Location == slot))
                Say($"building {id} must stand on slot {slot}");
        }
        foreach (var building in start.Buildings)
        {
            // Comparing with true covers two cases at once: a slot that does not exist gives null,
            // and a slot that does not allow the building gives false.
            if (_content.Slots.GetValueOrDefault(building.Location)?.Any(allowed => allowed.id == building.Id) != true)
                Say($"building {building.Id} may not stand on slot {building.Location}");
        }
        foreach (var twice in start.Buildings.GroupBy(building => building.Location).Where(slot => slot.Count() > 1))
            Say($"slot {twice.Key} holds more than one building");

        // Each id is sought in the table of its own kind. Units and tokens are sought among the
        // items, because each of them must be defined as an item, too.
        var unknown = start.Slots.Where(id => !_content.Slots.ContainsKey(id))
            .Concat(start.Items.Keys.Concat(start.Units.Keys).Concat(start.Tokens.Keys).Where(id => !_content.Items.ContainsKey(id)))
            .Concat(start.Recipes.Where(id => !_content.Recipes.ContainsKey(id)))
            .Concat(start.Techs.Keys.Where(id => !_content.Techs.ContainsKey(id)))
            .Concat(start.Skills.Keys.Where(id => !_content.Skills.ContainsKey(id)))
            .Concat(start.Quests.Keys.Where(id => !_content.Quests.ContainsKey(id)))
            .Concat(start.Fights.Keys.Where(id => !_content.Fights.ContainsKey(id)));
        foreach (int id in unknown)
            Say($"{id} is defined nowhere");

        // The level follows from the xp: it is the highest whose threshold has been reached. With
        // thresholds of 0, 100 and 250 for levels 1 to 3, 120 xp make level 2. If none is reached,
        // the result is 0.
        if (_content.Settings.LevelXp.Where(level => level.Value <= start.Xp).Select(level => level.Key).DefaultIfEmpty().Max() != start.Level)
            Say($"{start.Xp} xp do not make level {start.Level}");
        // Stock and deck are joined, so a unit in the deck without stock is caught as well as one
        // in stock without its tech. Distinct keeps a unit that is in both from being reported
        // twice.
        foreach (int unit in start.Units.Keys.Concat(start.Deck.Units).Distinct())
        {
            if (!start.Units.ContainsKey(unit) || !start.Techs.ContainsKey(unit + EntityIds.UnitToTech))
                Say($"unit {unit} needs both a stock and its tech {unit + EntityIds.UnitToTech}");
        }
    }
}
