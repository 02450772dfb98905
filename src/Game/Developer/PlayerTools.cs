/*
 * Lets a developer inspect and change the player's account from the developer screen. Offer
 * registers the entries: some only show local state, others ask for values in a form and pass them
 * to a private method that calls the server. After a change the local state has to follow, and
 * there are two ways: Give adds the items to PlayerData itself, while Spend, TearDown and
 * ResetVillage sync with the server. ResetVillage is the longest path and ends by loading the Base
 * scene again.
 */
using System.Globalization;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Developer;

/// <summary>What the player is and has: granting, filling, starting anew.</summary>
internal static class PlayerTools
{
    private const string Group = "Player";

    /// <summary>Tells whether the village was reset by hand.</summary>
    private const string FirstFreePlay = "firstFreePlay";

    /// <summary>
    /// Keys that the entry for stored settings reads with a fallback of -1, so a key that has never
    /// been set shows as -1.
    /// </summary>
    private static readonly string[] s_settings = [FirstFreePlay, "server", "version", "WonTutorial", "lang", Vars.GlobalMarketVisited];

    private static readonly int[] s_allSpells = [.. Enumerable.Range(6001, 17)];

    /// <summary>
    /// Range takes a start and a count, not an end: this gives 6103 to 6115, then 6117, then 6119
    /// to 6122, which leaves out 6116 and 6118.
    /// </summary>
    private static readonly int[] s_usualUnits = [.. Enumerable.Range(6103, 13), 6117, .. Enumerable.Range(6119, 4)];
    private static readonly int[] s_usualSpells = [6005, 6011, 6010, 6009, 6013, 6016];
    private static readonly int[] s_spices = [250, 270, 251, 271, 252, 272, 253, 273];

    private static readonly int[] s_manyUnits = [.. Enumerable.Range(6101, 15), .. Enumerable.Range(6119, 4), 6125, 6118, 6119, 6120];
    private static readonly int[] s_manySpells = [.. s_usualSpells, 6001, 6002, 6003, 6004, 6006, 6007, 6008, 6012, 6013, 6014, 6015, 6016, 6017];

    public static void Offer()
    {
        Add("Who am I?", static () => Findings.Show("Player",
            $"PlayerName: {PlayerData.PlayerName}\nPlayerID: {PlayerData.PlayerID}\nPlayerBaseID: {PlayerData.PlayerBaseID}"));
        Add("Stored settings", static () =>
            Findings.Show("Stored settings", string.Join('\n', s_settings.Select(static key => $"{key}: {StoredSettings.GetInt(key, -1)}"))));
        Add("Everything held", static () => Findings.Show("Held", string.Join('\n', GameEntityStorage.Instance.Get()
            .OrderBy(static held => held.ID).Select(static held => $"id:{held.ID}--amount:{held.Amount}"))));
        Add("Ten nicknames", static () =>
            Findings.Show("Nicknames", string.Join('\n', Enumerable.Range(0, 10).Select(static _ => RandomNicknameGenerator.GenerateRandomName()))));
        Add("Find by name", static () => DeveloperForm.AskText("Find", static texts => Findings.Show(texts[0], Find(texts[0])), ("Name", "Mixer")));
        Add("Check a name", static () => DeveloperForm.AskText("Check a name", static texts => Findings.Show(texts[0],
            $"any letters: {new MiddleEasternUsernameChecker().Check(texts[0])}\nplain words only: {new EnglishUsernameChecker().Check(texts[0])}"),
            ("Name", PlayerData.PlayerName)));
        // The form's callback does not await the task, so LogFailure takes charge of it; the same
        // holds for the other forms that start a request.
        Add("Give something", static () =>
            DeveloperForm.Ask("Give", static values => Give([values[0]], values[1]).LogFailure(), ("Item", 3001), ("Amount", 1000)));
        Add("Spend something", static () =>
            DeveloperForm.Ask("Spend", static values => Spend(values[0], values[1]).LogFailure(), ("Item", 3001), ("Amount", 100)));
        Add("Buy for rubies", static () => DeveloperForm.Ask("Buy",
            static values => Findings.Show("Buying item", HttpClient.BuyItemRubies(values[0], 1)).LogFailure(), ("Item", 201)));
        Add("All spells", static () => Give(s_allSpells));
        Add("Fill the garrison", static async () =>
        {
            // Units and spells are given once each, spices twice each. The second call waits for
            // the first, and each ends with its own notice.
            await Give([.. s_usualUnits, .. s_usualSpells]);
            await Give(s_spices, 2);
        });
        Add("Fill it to the roof", static () => Give([.. s_manyUnits, .. s_manySpells]));
        Add("Unlock a slot", static () => DeveloperForm.Ask("Unlock", static values => Unlock(values[0]).LogFailure(), ("Slot", 5012)));
        Add("Refresh a building", static () => DeveloperForm.Ask("Refresh",
            static values => Findings.Show("Building", HttpClient.RefreshBuilding(values[0], values[1])).LogFailure(),
            ("Slot", 5005), ("Building", 1015)));
        Add("Tear down a building", static () =>
            DeveloperForm.Ask("Tear down", static values => TearDown(values[0], values[1]).LogFailure(), ("Slot", 5100), ("Building", 1050)));
        // The current factor is written into the form with the invariant culture because
        // SetStrength parses it that way; a decimal comma from the player's culture would not be
        // read back as the same number.
        Add("Computer's strength", static () => DeveloperForm.AskText("Computer's strength", static texts =>
        {
            SetStrength(texts[0]);
            Notices.Show(string.Create(CultureInfo.InvariantCulture, $"The computer fights {PlayerData.Diffictuly} times as hard"));
        }, ("Factor", PlayerData.Diffictuly.ToString(CultureInfo.InvariantCulture))));
        Add("Overwrite", static () => Findings.Show("SKILL", HttpClient.UserAddSkill(SkillTree.Root, 0)));
        // Talents are held in the same storage as items, so they are picked out by the kind that
        // belongs to their id.
        Add("Talents held", static () => Findings.Show("Talents", string.Join('\n', GameEntityStorage.Instance.Get()
            .Where(static held => EntityKinds.Of(held.ID) == ItemTypeE.SKILL).Select(static held => held.ID))));
        Add("Write to myself", static () => DeveloperForm.AskText("Write",
            static texts => WriteToMyself(texts[0], texts[1]).LogFailure(), ("Title", "Hello"), ("Text", "It is me.")));
        Add("Ask about notices", static () => UIController.uic?.ShowNotificationsQuestionare());
        Add("Explain rewards again", static () =>
        {
            FirstItemShow.Reset();
            Notices.Show("Rewards are explained again");
        });
        Add("Reset the village", ResetVillage);
        Add("Start a new game", LoginFlow.StartNewGame);
        Add("Copy the push token", static () =>
        {
            Findings.Copy(HttpClient.FirebaseTokenString);
            Notices.Show("It is on the clipboard");
        });
    }

    /// <summary>Empty, unreadable and nothing all mean the usual strength.</summary>
    internal static void SetStrength(string text)
    {
        // "1.5" gives 1.5, while "abc", "0", "NaN" and "Infinity" all give 1. Zero and values that
        // are not finite parse well, so they need their own checks.
        PlayerData.Diffictuly = float.TryParse(text, CultureInfo.InvariantCulture, out float factor) && float.IsFinite(factor) && factor != 0 ? factor : 1;
        Log.Info($"diff: {PlayerData.Diffictuly}");
    }

    private static void Add(string title, Action action) => DeveloperScreen.Add(Group, title, action);

    /// <summary>
    /// Beside the overload for Action, this one receives the lambdas and methods that return a
    /// task. If only the other existed, async lambdas would become async void, and the screen would
    /// have no task to follow.
    /// </summary>
    private static void Add(string title, Func<Task> action) => DeveloperScreen.Add(Group, title, action);

    /// <summary>By the name in the definitions or on the screen, or a part of it.</summary>
    internal static string Find(string name) => string.Join('\n', Vars.MetaItemsAllD.Values.Select(static item => (item.id, item.name))
        .Concat(Vars.MetaBuildingD.Values.Select(static building => (building.id, building.name)))
        .Distinct().Select(static thing => $"{thing.id}: {thing.name}, {Vars.wordDict.GetValueOrDefault(EntityNames.KeyOf(thing.id))}")
        .Where(line => line.Contains(name, StringComparison.CurrentCultureIgnoreCase)));

    /// <summary>
    /// Sends one request per item and waits for each. A refused item is only logged, and PlayerData
    /// is raised only for accepted ones, so that it does not run ahead of the server. The notice
    /// counts against the whole list: if 2 of 17 ids are unknown and 1 is refused, it says 14 of
    /// 17.
    /// </summary>
    private static async Task Give(int[] items, int amount = 1)
    {
        int given = 0;
        // The lists also name things that this game does not have.
        foreach (int item in items.Where(Vars.MetaItemsAllD.ContainsKey))
        {
            string? answer = await HttpClient.InsertItem(item, amount);
            Log.Info($"{amount} of {item}: {answer}");
            if (answer.IsRefusal())
                continue;
            PlayerData.AddResources(item, amount);
            given++;
        }
        Notices.Show($"{given} of {items.Length} kinds given");
    }

    private static async Task WriteToMyself(string title, string body)
    {
        var answer = await PhotonMessageController.SendPhotonMessage(GameJson.Write(new SenderMsgData
        {
            playerId = PlayerData.PlayerID,
            title = title,
            body = body,
        }), Calls.SentMsg);
        Findings.Show("Letter", $"{answer}");
    }

    private static async Task Unlock(int slot)
    {
        // The result is not examined here, so the notice speaks only of the request.
        await PlayerData.UnlockSlot(slot);
        Notices.Show($"Slot {slot} is asked for");
    }

    /// <summary>
    /// Does not lower PlayerData itself. The sync after the request brings in what the server
    /// holds, whether it took the items or refused.
    /// </summary>
    private static async Task Spend(int item, int amount)
    {
        Log.Info(await HttpClient.SpendItems([new(item, amount)]) ?? "no answer");
        await PlayerData.SyncEntitesWithServerData("spent by hand");
    }

    private static async Task TearDown(int slot, int building)
    {
        // Awaited before the sync, so that the request comes first and the sync can bring in its
        // result.
        await Findings.Show("Building", HttpClient.DeleteBuilding(slot, building));
        await PlayerData.SyncEntitesWithServerData("torn down by hand");
    }

    /// <summary>
    /// Resets the village first and stops there if the server refuses, before the user, the quests
    /// or the fights are touched. The later answers are only logged and do not stop the rest.
    /// </summary>
    private static async Task ResetVillage()
    {
        DataModifiedWarning.EnableMe = true;
        string? village = await HttpClient.ResetVillage();
        if (village.IsRefusal())
        {
            Log.Error($"the village was not reset: {village}");
            return;
        }
        Log.Info(await HttpClient.ResetUser() ?? "no answer");
        Log.Info($"SKILL: {await HttpClient.UserAddSkill(SkillTree.Root, 0)}");
        Log.Info($"quest: {await HttpClient.InsertQuest("{}")}");
        Log.Info($"fight: {await HttpClient.InsertFight("{}")}");
        // The village keeps its number, so nothing else tells that all of the old one is gone.
        PlayerData.StartGame = true;
        await PlayerData.SyncEntitesWithServerData(nameof(ResetVillage));
        // Reached only when the reset was accepted; afterwards the entry for stored settings shows
        // firstFreePlay as 1.
        StoredSettings.Set(FirstFreePlay, 1);
        _ = SceneManager.Load("Base");
    }
}
