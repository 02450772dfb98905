using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.World;
using Velmor.Ui;

namespace Velmor.Island;

/// <summary>
/// Ships, gates and other places on the island that lead to another part of the game. Each part sets what its own
/// places open; whether the player may enter yet is decided here.
/// </summary>
public sealed class IslandEntries
{
    /// <summary>Tag of the quay.</summary>
    public const string Harbour = "Dock", TalentTree = "TalentTree", Airship = "TransporterPlane", Cellar = "Underground1", DeepCellar = "Underground2";

    private readonly Dictionary<string, Action<Node>> _entries = [];

    public void Add(string tag, Action<Node> open) => _entries[tag] = open;

    /// <summary>The player has earned his way in.</summary>
    public static bool IsOpen(string tag) => MissingFor(tag) is null;

    /// <summary>Leads in, or says what is missing. A button that leads here has clicked already, so the click is a tap's own affair.</summary>
    /// <returns>Whether there was a way in.</returns>
    public bool Open(Node place)
    {
        if (MissingFor(place.Tag) is var (reminder, quest))
        {
            // Nobody is sent to a town hall that is tall enough: the reward is all that is left to fetch.
            bool isDone = PlayerQuests.StatusOf(quest) == QuestStatusE.done;
            Refusal.Raise(new($"txtReminderMissing_{reminder}", quest == QuestIds.Harbour && !isDone ? BuildingIds.Headquarters : 0)
            {
                Instead = isDone && UIController.uic?.OpenQuests is { } quests ? (Vars.read_lok("txtQuests"), quests) : null,
            });
            return false;
        }
        if (!_entries.TryGetValue(place.Tag, out var open))
            return false;
        open(place);
        return true;
    }

    /// <summary>Number of the text that says what is still missing, and the quest whose reward opens the place.</summary>
    private static (int Reminder, int Quest)? MissingFor(string tag) => tag switch
    {
        Harbour or "BuyRubyShip" when !IsCollected(QuestIds.Harbour) => (5, QuestIds.Harbour),
        "ShipGlobal" when !IsCollected(QuestIds.Harbour) => (14, QuestIds.Harbour),
        Airship when PlayerData.GetValueForID(KingSoup.Id) <= 0 && !IsCollected(QuestIds.questForAiTraderSam) => (4, QuestIds.questForAiTraderSam),
        _ => null,
    };

    private static bool IsCollected(int quest) => PlayerQuests.StatusOf(quest) == QuestStatusE.collected;
}
