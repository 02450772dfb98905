/*
 * Ties a complaint to one entry of a definitions file, so that each fault line carries the file
 * and the number by itself. The rules here all end in Require, which adds a line to the list of
 * the ContentCheck that the entry holds and lets the check go on. Known asks whether an id exists
 * in a table, and the methods that walk through prices, outputs, requirements and quest blocks
 * build on it. One entry can therefore gather several faults in a single run.
 */
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Content;

public sealed partial class ContentCheck
{
    /// <summary>One entry of one definitions file, to complain about.</summary>
    private readonly record struct Entry(ContentCheck Check, string File, int Id)
    {
        /// <summary>
        /// The fault text is put together before the call, met or not, so whatever it mentions must
        /// be readable even when the rule holds.
        /// </summary>
        public void Require(bool met, string fault)
        {
            if (!met)
                Check._faults.Add($"definitions/{File}.json: {Id} {fault}");
        }

        public void Known<T>(IReadOnlyDictionary<int, T> known, string kind, int id) =>
            Require(known.ContainsKey(id), $"names the {kind} {id}, which is defined nowhere");

        public void Item(int id) => Known(Check._content.Items, "item", id);

        public void Items(IEnumerable<Item> items)
        {
            foreach (var item in items)
            {
                Item(item.id);
                Require(item.amount > 0, $"names no amount for the item {item.id}");
            }
        }

        public void Building(Buildings needed)
        {
            Known(Check._content.Buildings, "building", needed.id);
            // Levels count from 0, so a max_level of 3 allows 0, 1 and 2. For an unknown building
            // the right side is null and the comparison false, so this fault follows the one from
            // Known.
            Require(needed.level < Check._content.Buildings.GetValueOrDefault(needed.id)?.max_level,
                $"asks for level {needed.level} of building {needed.id}, which has fewer");
        }

        public void Lengths(int levels, params (string List, int Length)[] lists)
        {
            foreach (var (list, length) in lists)
                Require(length == levels, $"has {levels} levels, but {length} entries in {list}");
        }

        public void Outputs(IEnumerable<Level_output> steps)
        {
            foreach (var step in steps)
            {
                Items(step.items);
                foreach (var tech in step.tech)
                    Known(Check._content.Techs, "tech", tech.id);
                foreach (var recipe in step.recipes)
                    Known(Check._content.Recipes, "recipe", recipe.id);
            }
        }

        public void Needs(IEnumerable<Level_requirements> steps)
        {
            foreach (var step in steps)
            {
                foreach (var building in step.buildings)
                    Building(building);
                foreach (var tech in step.tech)
                    Known(Check._content.Techs, "tech", tech.id);
            }
        }

        public void Block(GeneralMeta block)
        {
            // Only the ids of items are looked up here, not their amounts; Quests checks the
            // amounts of rewards and gains itself.
            foreach (var item in block.items)
                Item(item.id);
            foreach (var building in block.buildings)
                Building(building);
            foreach (var tech in block.tech)
                Known(Check._content.Techs, "tech", tech.id);
            foreach (var recipe in block.recipes)
                Known(Check._content.Recipes, "recipe", recipe.id);
            foreach (var fight in block.fight)
                Known(Check._content.Fights, "fight", fight.id);
            foreach (var quest in block.quests)
                Known(Check._content.Quests, "quest", quest.id);
            foreach (var skill in block.skills)
                Known(Check._content.Skills, "skill", skill.id);
        }

        /// <summary>
        /// Three ids go with one base or with three; two would leave it open which id each belongs
        /// to.
        /// </summary>
        public void Format(DailyEventMetaFormatData format) =>
            Require(format.@base.Length == 1 || format.@base.Length == format.id_list.Length, "needs one base for all of an id_list, or one for each");

        /// <summary>
        /// Both bounds are allowed. The invariant culture keeps the decimal point the same on every
        /// machine.
        /// </summary>
        public void Within(int level, string figure, float value, float least, float most) =>
            Require(value >= least && value <= most, string.Create(System.Globalization.CultureInfo.InvariantCulture,
                $"has {value} {figure} at level {level}, outside {least} to {most}"));
    }
}
