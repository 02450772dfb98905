using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Quests;

/// <summary>Leads to what a quest asks for or, once that is done, collects what it brings.</summary>
internal sealed class QuestButton : Button
{
    public QuestButton()
    {
        Name = "Go";
        Sound = null;
        FontSize = 16;
        MinWidth = 66;
    }

    public void Show(LiveQuest quest)
    {
        Text = Vars.read_lok(quest.IsDone ? "btnQuest_COLLECT" : "btnQuest_START");
        Kind = quest.IsDone ? ButtonKind.Act : ButtonKind.Lead;
    }
}
