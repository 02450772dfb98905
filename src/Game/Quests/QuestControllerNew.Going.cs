using System.Collections;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Leads the player to what quests ask for.</summary>
public sealed partial class QuestControllerNew
{
    private const string DialogKey = "npc_dialog_";

    /// <summary>Whoever takes longer may not know that a press goes on.</summary>
    private const double ReadingSeconds = 4;

    /// <summary>The quest to which the player is led, or was led last.</summary>
    public int QuestId { get; private set; }

    private bool _isLeading;

    /// <summary>Nobody has asked for the way that is shown: it can wait until a reward is collected.</summary>
    private bool _givesWay;

    /// <summary>The finger shows the way to this quest at the moment; 0 for none.</summary>
    public int LedTo => _isLeading ? QuestId : 0;

    /// <summary>Collects a quest that is done; leads to what any other one asks for.</summary>
    public void GoOrCollect(int pId)
    {
        var quest = PlayerQuests.Look(Vars.MetaQuestD[pId]);
        if (quest.IsDone)
        {
            Collect(pId).LogFailure();
        }
        else if (BusyWith(quest) is { } reminder)
        {
            UIController.uic?.MissingLockOn(reminder);
        }
        else
        {
            Modals.CloseAll();
            Lead(quest, isAsked: true);
            Guide.Current?.PointAgain();
        }
    }

    /// <summary>Whoever asks for a reward gets it or is told.</summary>
    private async Task Collect(int quest)
    {
        if (s_ending.Contains(quest) || await FinishQuest(quest))
            return;
        await ReadAnew();
        if (GetQuestStatus(quest) != QuestStatusE.collected)
            Refusal.Raise(Refusal.Server);
    }

    /// <summary>Leads to what something other than a quest asks for.</summary>
    public void LeadTo(LiveQuest errand)
    {
        Modals.CloseAll();
        _isLeading = false;
        Guide.Current?.Lead(GuideRoutines.For(errand, isAsked: true), ended: _ => TellIfLost(errand));
    }

    private void Lead(LiveQuest quest, bool isAsked, bool isReminder = false)
    {
        if (Guide.Current is not { } guide)
            return;
        QuestId = quest.Id;
        guide.Lead(Introduction(quest).Concat(GuideRoutines.For(quest, isAsked)), quest.Definition.forced, hasArrived =>
        {
            Rest(hasArrived);
            if (isAsked)
                TellIfLost(quest);
        }, () => Insist(quest), isReminder);
        (_isLeading, _givesWay) = (true, !isAsked && !quest.Definition.forced);
    }

    /// <summary>Whoever asks for the way gets one, or an answer: where nothing else was said, what the quest is about.</summary>
    private static void TellIfLost(LiveQuest quest)
    {
        if (Guide.Current is not { CameToNothing: true } || Modals.Top is RefusalPanel || UIController.uic is not { IsSpeaking: false } hub)
            return;
        hub.NpcStart(quest.Definition.npc_id, quest.Id > 0 ? $"task_{quest.Id}_text_body" : "error_no_way", 0);
    }

    /// <summary>Nothing else reacts until this quest is done, and the player hears of it.</summary>
    private static void Insist(LiveQuest quest)
    {
        UiRoot.Sound?.Invoke("missingpanel");
        Notices.Show(string.Format(Vars.read_lok("quest_comes_first"), Vars.read_lok($"task_{quest.Id}_text_finish")),
            Pictures.KeyOf(Speaker.Of(quest.Definition.npc_id).Character));
    }

    /// <summary>Each quest is introduced once by whoever asks for it.</summary>
    private static IEnumerable<GuideStep> Introduction(LiveQuest quest)
    {
        if (!quest.Definition.show_npc || UIController.uic is not { } hub || !Introduce(quest.Id))
            yield break;
        string text = $"task_{quest.Id}_dialogBoxText";
        hub.NpcStart(quest.Definition.npc_id, text, quest.Id);
        yield return new()
        {
            IsPrelude = true,
            Target = hub.Narrator.Target,
            Until = () => !hub.IsSpeaking,
            FingerAfter = Vars.read_lok(text).Length / SpeechBubble.LettersPerSecond + ReadingSeconds,
        };
        // News that has waited for these words is read first: the way would close its window unseen.
        yield return new() { IsPrelude = true, Until = static () => Modals.Count == 0 };
    }

    /// <summary>False: the player has heard of the quest already.</summary>
    internal static bool Introduce(int quest)
    {
        if (StoredSettings.GetInt($"{DialogKey}{quest}") != 0)
            return false;
        StoredSettings.Set($"{DialogKey}{quest}", 1);
        return true;
    }

    private void TalkOfGrowth() => Run(GreetNewLevel());

    /// <summary>The first new level is greeted with what is said of the grove: its planks grow, too.</summary>
    private static IEnumerator GreetNewLevel()
    {
        // The celebration opens with this frame.
        yield return Wait.Seconds(0.1);
        yield return Wait.Until(static () =>
            !PlayerData.IsSyncing && UIController.uic is { panelIsOnScreen: false } && Guide.Current is not { IsGuiding: true });
        if (Vars.MetaQuestD.TryGetValue(QuestIds.LicoriceGrove, out var grove) && Introduce(grove.id))
            UIController.uic!.NpcStart(grove.npc_id, $"task_{grove.id}_dialogBoxText", grove.id);
    }

    private static bool IsIntroduced(LiveQuest quest) => StoredSettings.GetInt($"{DialogKey}{quest.Id}") != 0;

    /// <summary>Number of the text that names the work which has to end first.</summary>
    private static int? BusyWith(LiveQuest quest) => quest.Definition.type switch
    {
        nameof(QuestTypeE.upgrade) when BuildingsController.thereIsUpgrading => 18,
        nameof(QuestTypeE.research) when BuildingsController.thereIsResearching => 19,
        nameof(QuestTypeE.build) when BuildingsController.thereIsBuilding => 20,
        _ => null,
    };
}
