using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>What a press on a quest does, wherever it shows.</summary>
public sealed partial class QuestControllerNew
{
    /// <summary>Collects a quest that is done; leads to what any other one asks for.</summary>
    public void GoOrCollect(int pId)
    {
        var quest = PlayerQuests.Look(Vars.MetaQuestD[pId]);
        if (quest.IsDone)
            FinishQuest(pId).LogFailure();
        else if (BusyWith(quest) is { } reminder)
            UIController.uic?.MissingLockOn(reminder);
        else
        {
            Modals.CloseAll();
            Ways.Show(quest.Subject);
        }
    }

    /// <summary>Number of the text that names the work which has to end first.</summary>
    private static int? BusyWith(LiveQuest quest) => quest.Definition.type switch
    {
        nameof(QuestTypeE.upgrade) when BuildingsController.thereIsUpgrading => 18,
        nameof(QuestTypeE.research) when BuildingsController.thereIsResearching => 19,
        nameof(QuestTypeE.build) when BuildingsController.thereIsBuilding => 20,
        _ => null,
    };
}
