/*
 * Reads the player's holdings anew from the server, changes them on this client alone, and shows
 * single amounts and the experience table. Offer hangs each tool on the developer screen. The
 * changes go straight into PlayerData, where ShowEntityValue looks in each frame, so a watched
 * amount follows them at once.
 */
using System.Globalization;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;

namespace Velmor.Developer;

/// <summary>What this client believes the player to hold, for a look at what screens make of it.</summary>
internal static class HoldingTools
{
    private const string Group = "Holdings";
    private const int Layer = 902;

    public static void Offer()
    {
        DeveloperScreen.Add(Group, "Read everything anew", static () => Read(PlayerData.SyncEntitesWithServerData("read by hand")));
        DeveloperScreen.Add(Group, "Read the profile alone", static () => Read(PlayerData.SyncPlayerDataShort("profile read by hand")));
        DeveloperScreen.Add(Group, "Change it here only",
            static () => DeveloperForm.Ask("Change", static values => Change(values[0], values[1]), ("Item", EntityIds.Gold), ("Amount", -100)));
        DeveloperScreen.Add(Group, "Watch an amount", static () => DeveloperForm.Ask("Watch", static values =>
            Switchable.Toggle<ShowEntityValue>(() => new UiRoot(Layer) { Name = "Amount", Components = { new ShowEntityValue(values[0]) } }),
            ("Item", EntityIds.Gold)));
        DeveloperScreen.Add(Group, "Experience a level", static () => Findings.Show("Experience", Levels(Vars.MetaLevelXpD)));
    }

    /// <summary>What each level takes, beside a steeper plan.</summary>
    internal static string Levels(IReadOnlyDictionary<int, int> now) => string.Join('\n', now.OrderBy(static level => level.Key)
        .Select(static level => string.Create(CultureInfo.InvariantCulture, $"{level.Key}: {level.Value}, steeper {SteeperPlan(level.Key)}")));

    /// <summary>
    /// Levels 0 to 10 come from the table, later ones from the formula: level 10 takes 1,000,000
    /// and level 11 takes 100,000 * 121 + 100,000 = 12,200,000. The result fits an int up to level
    /// 146; a negative level has no entry and throws.
    /// </summary>
    internal static int SteeperPlan(int level)
    {
        ReadOnlySpan<int> figures = [0, 0, 600, 2550, 4950, 7290, 10340, 14105, 22110, 32275, 1_000_000];
        return level < figures.Length ? figures[level] : 100_000 * level * level + 100_000;
    }

    private static async Task Read(Task reading)
    {
        // The notice waits for the reading to end, and does not appear if that throws.
        await reading;
        Notices.Show("All is as the server has it");
    }

    /// <summary>The next record of the server takes it back.</summary>
    private static void Change(int item, int amount)
    {
        // PlayerData is given the size of the change without its sign: -100 becomes a removal of
        // 100, while 0 counts as an addition.
        if (amount < 0)
            PlayerData.RemoveResources(item, -amount);
        else
            PlayerData.AddResources(item, amount);
        Notices.Show(string.Create(CultureInfo.InvariantCulture, $"{PlayerData.GetValueForID(item)} of {item}, until the server is heard again"));
    }

    /// <summary>An amount in a corner of every scene.</summary>
    private sealed class ShowEntityValue(int id) : Component
    {
        private readonly Label _amount = new("", Theme.Large with { Color = Theme.White, Outline = Theme.Shade })
        {
            AlignX = Align.End,
            AlignY = Align.Center,
            Margin = 12,
        };

        /// <summary>
        /// The cast holds because this component is put on a UiRoot; on a plain Node it would
        /// throw.
        /// </summary>
        protected override void OnCreated() => ((Widget)Node).Add(_amount);

        protected override void OnFrame() => _amount.Text = PlayerData.GetValueForID(id).ToString(CultureInfo.InvariantCulture);
    }
}
