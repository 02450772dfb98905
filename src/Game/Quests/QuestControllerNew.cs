using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Moves the quests on.</summary>
public partial class QuestControllerNew : Component
{
    static QuestControllerNew() => GameLoop.OnReset(() => controller = null);

    public static QuestControllerNew? controller { get => field.IfExists(); private set; }

    /// <summary>The list of quests, while it was ever open. What quests bring shows over it.</summary>
    public Node? objQuestPanel
    {
        get;
        set => UIController.LetNoticesShowOver(field = value);
    }

    public Node? objOrderPanel
    {
        get;
        set => UIController.LetNoticesShowOver(field = value);
    }

    /// <summary>The player's state has changed: quests may have moved on.</summary>
    public event Action<string>? StatusesChanged;

    public static QuestStatusE GetQuestStatus(int pId) => PlayerQuests.StatusOf(pId);

    /// <param name="source">Who asks, for the log.</param>
    public void UpdateStatuses(string source) => StatusesChanged?.Invoke(source);

    protected override void OnCreated()
    {
        controller = this;
        PlayerData.Applied += UpdateStatuses;
    }

    protected override void OnDestroyed() => PlayerData.Applied -= UpdateStatuses;
}
