using System.Text.RegularExpressions;
using Velmor.Rules.Definitions;

namespace Velmor.Rules.Content;

/// <summary>Texts say what the definitions do, in every language.</summary>
internal static partial class WordingCheck
{
    /// <param name="language">Code of the language.</param>
    /// <param name="texts">Its texts by key.</param>
    /// <param name="main">Those of the language that it is translated from.</param>
    public static IEnumerable<string> Run(
        GameContent content, string language, IReadOnlyDictionary<string, string> texts, IReadOnlyDictionary<string, string> main)
    {
        foreach (var (key, text) in texts)
        {
            if (main.TryGetValue(key, out string? source) && !Marks(text).SequenceEqual(Marks(source)))
                yield return $"{language}: {key} has other places for values, or other marks, than the main language";
        }

        foreach (var quest in content.Quests.Values)
        {
            string key = $"task_{quest.id}_text_finish";
            foreach (int number in Numbers(quest))
            {
                if (texts.TryGetValue(key, out string? text) && !Digits().Matches(text).Any(digits => digits.Value == $"{number}"))
                    yield return $"{language}: {key} does not name the {number} that the quest asks for";
            }
            // The list of quests shows nothing else.
            string reason = $"task_{quest.id}_text_body";
            if (texts.TryGetValue(key, out string? task) && texts.TryGetValue(reason, out string? why) && !why.Contains(task.TrimEnd('.')))
                yield return $"{language}: {reason} does not say what the quest asks for";
        }
    }

    /// <summary>What a player has to know of a goal: how many, or which level as it is shown.</summary>
    private static IEnumerable<int> Numbers(QuestMetaNew quest) =>
        new[] { quest.stop_requirements.state, quest.stop_requirements.state_change }.OfType<GeneralMeta>()
            .SelectMany(part => part.counters.Select(static counter => counter.amount)
                .Concat(part.items.Select(static item => item.amount))
                .Concat(part.buildings.Where(_ => quest.type == "upgrade").Select(static building => building.level + 1)))
            .Where(static number => number > 1);

    private static IEnumerable<string> Marks(string text) => Mark().Matches(text).Select(static mark => mark.Value).Order(StringComparer.Ordinal);

    [GeneratedRegex(@"\{\d\}|#\w+#|<[^>]+>")]
    private static partial Regex Mark();

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();
}
