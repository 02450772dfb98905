using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Quests;

/// <summary>Leads to what a quest asks for or, once that is done, collects what it brings.</summary>
internal sealed class QuestButton : Button
{
    private int _quest;

    public QuestButton()
    {
        Name = "Go";
        Sound = null;
        FontSize = 16;
        MinWidth = 66;
    }

    public void Show(LiveQuest quest)
    {
        if (_quest != quest.Id)
            ForgetPress();
        _quest = quest.Id;
        Text = Vars.read_lok(quest.IsDone ? "btnQuest_COLLECT" : "btnQuest_START");
        Kind = quest.IsDone ? ButtonKind.Act : ButtonKind.Lead;
    }
}
