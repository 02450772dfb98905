using System.Text;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Zurazar;

namespace Velmor.Developer;

/// <summary>Quests as they stand, their order, and how far players got with them.</summary>
internal static class QuestTools
{
    private const string Group = "Quests";
    private const int First = 10000, Last = 11000;

    public static void Offer()
    {
        Add("Look at one", static () => DeveloperForm.Ask("Quest", static values => Findings.Show("Quest", Describe(values[0])), ("Quest", 10157)));
        Add("Cards of all", static () => new Panel("All quests")
        {
            Width = 800,
            Height = 590,
            Children =
            {
                new ListView<LiveQuest, QuestItemInList>(QuestItemInList.RowHeight, static (card, quest) => card.SetCard(quest))
                {
                    Gap = 10,
                    Items = PlayerQuests.All,
                },
            },
        }.Open());
        Add("Report progress", static () => DeveloperForm.Ask("Quest",
            static values => Findings.Show("Quest", HttpClient.QuestProgress(values[0], values[1])).LogFailure(),
            ("Quest", 10157), ("Progress", 1)));
        Add("Go to one, or collect it", static () => DeveloperForm.Ask("Quest", static values => Go(values[0]), ("Quest", 10157)));
        Add("Which wants a fight", static () => DeveloperForm.Ask("Fight",
            static values => Findings.Show("Quest", $"{QuestControllerNew.GetQuestIdByFigthId(values[0])}"), ("Fight", 9601)));
        Add("Their order", static () => Findings.Show("QuestOrder", InOrder(static quest => $"{quest.id},{quest.name}")));
        Add("What they wait for", static () => Findings.Show("Quests", "id, name, hq, req\n" + InOrder(WithConditions)));
        Add("Silent ones with a speaker", static () => Findings.Show("Quests", string.Join('\n', Vars.MetaQuestD.Values
            .Where(static quest => quest is { auto_activate: true, show_npc: true, silent: true }).Select(static quest => quest.id))));
        Add("Buy a token", static () => DeveloperForm.Ask("Token",
            static values => Findings.Show("Token", QuestControllerNew.BuyToken(values[0])).LogFailure(),
            ("Token", TokenIds.TokenShowNotification)));
        Add("Begin and buy its token", static () => DeveloperForm.Ask("Quest",
            static values => BeginWithToken(values[0], values[1]).LogFailure(), ("Quest", QuestIds.Notices), ("Token", TokenIds.TokenShowNotification)));
        Add("End one", static () =>
            DeveloperForm.Ask("Quest", static values => Findings.Show("Quest", HttpClient.QuestEnd(values[0])).LogFailure(), ("Quest", 10157)));
        Add("Daily tasks", static () => Findings.Show("Daily tasks",
            string.Join('\n', DailyEventController.DailyEventsD.Select(static running => $"{running.Key}_{running.Value.Id}"))));
        Add("End a daily task", static () => DeveloperForm.Ask("Daily task",
            static values => Findings.Show("Daily task", HttpClient.DailyEventEnd(values[0])).LogFailure(), ("Task", 1)));
        DeveloperScreen.Add(Group, "Achievements", static () => Findings.Show("Achievements", HttpClient.GetAchievementsStatus()));
        Add("Time played", static () => Findings.Read("Time played", static files => PlayStatistics.Times(files[0]), "questUsers.json"));
        Add("Entries of all", static () => Findings.Read("Entries of all", static files => PlayStatistics.Total(files[0]), "questUsers.json"));
        Add("Entries of players", static () => Findings.Read("Entries of players", static files => PlayStatistics.Entries(files[0]), "questUsers.json"));
        Add("Who finished what", static () =>
            Findings.Read("Who finished what", static files => PlayStatistics.Finished(files[0], files[1]), "questUsers.json", "questmetaNew.json"));
        Add("Success of each", ShowSuccess);
        Add("Quests of a file", ShowDefined);
        Add("J and L show these two", static () => Switchable.Toggle<QuestKeys>(static () => new Node("Quest keys") { Components = { new QuestKeys() } }));
        Add("Share of players", static () =>
            Findings.Read("Share of players", static files => QuestSuccess.Shares(files[0], files[1]), "questStates.json", "questMeta.json"));
        Add("Reports by session", static () => DeveloperForm.AskText("Reports", static texts =>
            Findings.Read("Reports by session", files => SessionReports.Group(files[0], texts[0], texts[1]), "reportExport.json"),
            ("Version", ""), ("Type", "")));
        Add("By town hall", static () => Findings.Show("Quests by town hall", string.Concat(Vars.MetaQuestD.Values
            .OrderBy(static quest => quest.hq_requirement)
            .Select(static quest => $"{quest.hq_requirement} | {quest.id} | {quest.name} \n"))));
        Add("Order of a file", static () => Findings.Read("Order of a file", static files => string.Concat(GameJson.Read<QuestMetaNew[]>(files[0])
            .DistinctBy(static quest => quest.id).OrderBy(static quest => quest.order_index)
            .Select(static quest => $"{quest.order_index} - {quest.id}\n")), "questmetaNew.json"));
    }

    internal static void ShowSuccess() =>
        Findings.Read("Success of each", static files => QuestSuccess.Report(files[0], files[1], Vars.MetaOrderIndexL), "questStates.json", "questMeta.json");

    internal static void ShowDefined() => Findings.Read("Quests of a file", static files => QuestSuccess.Defined(files[0]), "questMeta.json");

    internal static string Describe(int id)
    {
        if (id is < First or > Last)
            return $"Wrong quest id range: {id}";
        if (!Vars.MetaQuestD.TryGetValue(id, out var quest))
            return $"Missing quest id: {id}";
        var goal = PlayerQuests.GoalOf(quest);
        return $"""
            id {id}, status {PlayerQuests.StatusOf(id)}, hqreq : {quest.hq_requirement}, ========
            end {List(goal)}, ========
            progres {List(goal.Select(static need => need with { Amount = PlayerQuests.HeldNow(need.Id) ?? 0 }))}, ========
            start {List(QuestGoals.Read(quest.start_requirements))}, ========
            reward {List(QuestGoals.Read(quest.output))}
            """;
    }

    private static void Go(int id)
    {
        if (Vars.MetaQuestD.ContainsKey(id))
            QuestControllerNew.controller?.GoOrCollect(id);
        else
            Notices.Show($"Missing quest id: {id}");
    }

    private static async Task BeginWithToken(int quest, int token)
    {
        if (PlayerData.GetValueForID(token) > 0)
        {
            Findings.Show("Quest", $"already have token and quest for AB test with parameters - token: {token}, quest: {quest}");
            return;
        }
        Log.Info($"Buying token and finishing quest for AB test with parameters - token: {token}, quest: {quest}");
        await HttpClient.QuestStart(quest);
        Findings.Show("Token", await QuestControllerNew.BuyToken(token) ?? "no answer");
    }

    private static void Add(string title, Action action) => DeveloperScreen.Add(Group, title, action);

    private static string List(IEnumerable<QuestNeed> needs) => string.Concat(needs.Select(static need => $"\nid: {need.Id}, amount: {need.Amount}"));

    private static string InOrder(Func<QuestMetaNew, string> describe)
    {
        var text = new StringBuilder();
        foreach (int id in Vars.MetaOrderIndexL)
        {
            if (Vars.MetaQuestD.TryGetValue(id, out var quest))
                text.Append(describe(quest)).Append('\n');
        }
        return text.ToString();
    }

    private static string WithConditions(QuestMetaNew quest) =>
        $"{quest.id}, {quest.name}, {quest.hq_requirement}"
            + string.Concat(QuestGoals.Read(quest.start_requirements).Select(static need => $", {need.Id} x {need.Amount}"));
}
