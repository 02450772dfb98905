using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Definitions;
using Velmor.Rules.Quests;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Quests;

/// <summary>
/// Moves the quests on: starts what may start, tells what is done, collects what collects itself. How far a quest is
/// stands nowhere but in the server's record and the player's holdings, so nothing here can be lost or paid twice.
/// </summary>
public sealed partial class QuestControllerNew : Component
{
    /// <summary>Seconds until the server is asked again for what it has refused.</summary>
    private const double Patience = 30;

    private bool _isPassing, _isStale;

    static QuestControllerNew() => GameLoop.OnReset(() =>
    {
        (controller, Finished, IsResultUnderWay) = (null, null, null);
        s_ending.Clear();
        s_led.Clear();
        s_halls.Clear();
    });

    public static QuestControllerNew? controller { get => field.IfExists(); private set; }

    /// <summary>The list of quests, while it was ever open. What quests bring shows over it.</summary>
    public Node? objQuestPanel
    {
        get;
        set => UIController.LetRewardsShowOver(field = value);
    }

    public Node? objOrderPanel
    {
        get;
        set => UIController.LetRewardsShowOver(field = value);
    }

    /// <summary>Quests are still unread, or being moved on: one may be about to begin.</summary>
    internal static bool IsMovingOn => PlayerQuests.All.Count == 0 || PlayerData.IsSyncing || controller is { _isPassing: true };

    public static QuestStatusE GetQuestStatus(int pId) => PlayerQuests.StatusOf(pId);

    /// <summary>The player's state has changed: quests may have moved on.</summary>
    /// <param name="pSource">Who asks, for the log.</param>
    public void UpdateStatuses(string pSource) => Pass(pSource).LogFailure();

    protected override void OnCreated()
    {
        controller = this;
        PlayerData.Applied += UpdateStatuses;
        UIController.LevelCelebrated += TalkOfGrowth;
        Node.Add(new QuestVisits());
        Node.Add(new QuestDeeds());
        Node.Add(new GoHint());
        Node.Add(new QuestNews());
        Node.Add(new QuestNotices(isHome: true));
    }

    protected override void OnStarted()
    {
        UpdateStatuses("Init");
        CelebrateHalls();
    }

    protected override void OnDestroyed()
    {
        PlayerData.Applied -= UpdateStatuses;
        UIController.LevelCelebrated -= TalkOfGrowth;
    }

    /// <summary>One pass at a time; what changes meanwhile is looked at in the next one.</summary>
    private async Task Pass(string source)
    {
        PlayerQuests.Refresh();
        _isStale = true;
        if (_isPassing)
            return;
        _isPassing = true;
        try
        {
            while (_isStale && this.Exists())
            {
                _isStale = false;
                Log.Info($"Update Statuses: {source}");
                await MoveOn();
            }
        }
        finally
        {
            _isPassing = false;
        }
    }

    private async Task MoveOn()
    {
        bool hasStarted = false;
        foreach (var quest in PlayerQuests.All)
        {
            try
            {
                // A quest may have moved since the list was made.
                switch (GetQuestStatus(quest.Id))
                {
                    case QuestStatusE.available when QuestGoals.AreMet(QuestGoals.ToStart(quest.Definition), PlayerQuests.HeldNow):
                        hasStarted |= await Start(quest.Id);
                        break;
                    case QuestStatusE.done when CollectsItself(quest.Definition):
                        await FinishQuest(quest.Id);
                        break;
                }
            }
            catch (Exception error)
            {
                Log.Error(error, $"quest {quest.Id}");
            }
            if (!this.Exists())
                break;
        }
        // The record tells what the player had at that moment: gains count from there.
        if (hasStarted)
            await PlayerData.SyncEntitesWithServerData("quests started");
    }

    private async Task<bool> Start(int id)
    {
        Log.Info($"Starting quest: {id}");
        if (!(await HttpClient.QuestStart(id)).IsRefusal())
            return true;
        Log.Warning($"The server does not start quest {id} yet");
        AskAgain();
        return false;
    }

    private void AskAgain()
    {
        if (this.Exists() && !IsInvoking(nameof(AskAgain)))
            InvokeLater(nameof(AskAgain), static () => ReadAnew().LogFailure(), Patience);
    }

    /// <summary>What the server refuses it may have done already, when only its answer was lost: its record tells.</summary>
    private static async Task ReadAnew()
    {
        try
        {
            await PlayerData.SyncEntitesWithServerData("quest refused");
        }
        finally
        {
            controller?.UpdateStatuses("after a refusal");
        }
    }

    internal static bool CollectsItself(QuestMetaNew quest) => quest.silent || quest.is_order || quest.auto_complete;
}
