using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Quests;

/// <summary>Moves the quests on.</summary>
public partial class QuestControllerNew : Component
{
    public static QuestControllerNew? controller { get; private set; }

    /// <summary>The list of quests, while it was ever open.</summary>
    public Node? objQuestPanel { get; set; }

    public Node? objOrderPanel { get; set; }

    /// <summary>The player's state has changed: quests may have moved on.</summary>
    public event Action<string>? StatusesChanged;

    protected override void OnCreated() => controller = this;

    /// <param name="source">Who asks, for the log.</param>
    public void UpdateStatuses(string source) => StatusesChanged?.Invoke(source);

    /// <summary>How far the server's last record says that the quest is.</summary>
    public QuestStatusE GetQuestStatus(int pId) => PlayerData.GetValueForID(pId) switch
    {
        4 => QuestStatusE.collected,
        2 => QuestStatusE.active,
        _ => QuestStatusE.available,
    };
}
