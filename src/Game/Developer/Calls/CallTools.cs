using System.Text;
using Velmor.Engine;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Single questions to the server, and many at once; what it says stands in a window and in the log.</summary>
internal static class CallTools
{
    private const string Group = "Server calls";
    private const int BurstSize = 50, Chests = 100, ExperienceCalls = 10, BatchSize = 500;

    private static readonly OneAtATime s_opening = new();

    public static void Offer()
    {
        Add("Player", HttpClient.GetUser);
        Add("Unit statistics", HttpClient.GetUnitStats);
        Add("Counters", HttpClient.GetUserCounters);
        Add("Fights", HttpClient.GetUserFight);
        Add("Quests", HttpClient.GetUserQuest);
        Add("Messages", HttpClient.GetUserMessages);
        Add("Decks", static () => HttpClient.GetDeck());
        Add("Daily login", static () => HttpClient.GetUserPrize(true));
        Add("Village storage", HttpClient.VillageStorage);
        Ask(Group, "One item in store", "Storage", static values => HttpClient.ItemStorage(values[0]), ("Item", EntityIds.Gold));
        Ask(Group, "Open a chest", "Chest", static values => HttpClient.OpenChest(values[0], values[1]), ("Number", 1), ("Chest", EntityIds.FirstChest));
        Ask(Group, "Make something", "Production",
            static values => HttpClient.MakeItem(values[0], values[1], 1, true, false), ("Recipe", 2101), ("Slot", 5006));
        Ask(Group, "A deck's place", "Storage", static values => HttpClient.VillageStorageInsert(4, 3, values[0], 0, 10, "{}"), ("Place", 13000));
        // The answer holds a key to the account and is shown to nobody.
        DeveloperScreen.Add(Group, "Sign in as nobody",
            static async () => Findings.Show("Sign-in", (await HttpClient.LoginAnonymous("")).IsRefusal() ? "refused" : "answered"));
        DeveloperScreen.Add(Group, "Open 100 chests", static () => s_opening.Do(OpenChests));
        DeveloperScreen.Add(Group, "50 rewards at once", static () => Burst(BurstSize));
        DeveloperScreen.Add(Group, "50 one by one", InTurn);
        DeveloperScreen.Add(Group, "500 rewards at once", static () => Burst(BatchSize));
        DeveloperScreen.Add(Group, "10 times experience", static async () => Findings.Show("Experience",
            string.Join('\n', await Task.WhenAll(Enumerable.Range(0, ExperienceCalls).Select(static _ => HttpClient.UserAddXP(1))))));
        DeveloperScreen.Add(Group, "9 times statistics", static () => Task.WhenAll(Enumerable.Range(0, 9).Select(static _ => HttpClient.GetUnitStats())));
        DeveloperScreen.Add(Group, "120 events", UnifiedAnalyticsHelper.TestEventSpam);
        DeveloperScreen.Add(Group, "Any other", AnyCall.OpenRoutes);
        DeveloperScreen.Add(Group, "Any that blocks", AnyCall.OpenBlocking);
        DeveloperScreen.Add(Group, "Blocking calls so far", static () => Findings.Show("Blocking calls", HttpClient.PostStringBuilder));
    }

    /// <summary>A call whose values can be changed first.</summary>
    public static void Ask(string group, string title, string heading, Func<int[], Task<string?>> call, params (string, int)[] fields) =>
        DeveloperScreen.Add(group, title, () => DeveloperForm.Ask(title, values => Findings.Show(heading, call(values)).LogFailure(), fields));

    private static void Add(string title, Func<Task<string?>> call) => DeveloperScreen.Add(Group, title, () => Findings.Show(title, call()));

    private static async Task OpenChests()
    {
        await HttpClient.InsertItem(EntityIds.FirstChest, Chests);
        var answers = new StringBuilder("CHEST REUSLT\n");
        for (int i = 0; i < Chests; i++)
            answers.Append(await HttpClient.OpenChest(1, EntityIds.FirstChest)).Append('\n');
        Findings.Show("Chests", answers.ToString());
    }

    private static async Task Burst(int size)
    {
        string?[] answers = await Task.WhenAll(Enumerable.Range(0, size).Select(static _ => HttpClient.InsertReward(EntityIds.Gold, 1)));
        Log.Info($"end_{size - 1}");
        Findings.Show($"{size} rewards", string.Join('\n', answers));
    }

    private static async Task InTurn()
    {
        var answers = new List<string?>();
        for (int i = 0; i < BurstSize; i++)
            answers.Add(await HttpClient.InsertReward(EntityIds.Gold, 1));
        Findings.Show($"{BurstSize} rewards", string.Join('\n', answers));
    }
}
