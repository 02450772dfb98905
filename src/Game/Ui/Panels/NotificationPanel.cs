using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Asks whether the island may call when something is ready while the player looks elsewhere.</summary>
public sealed class NotificationPanel : Panel
{
    static NotificationPanel() => GameLoop.OnReset(() => Answered = null);

    public NotificationPanel() : base(Vars.read_lok("task_10418_title"))
    {
        Width = 460;
        string question = Vars.read_lok("task_10418_dialogBoxText");
        Add(new Row
        {
            Gap = 16,
            Children = { Speaker.Of(Character.Lucy).Portrait(110), new Label(question, Theme.Body with { Size = 18 }) { Grow = 1, Wraps = true } },
        });
        Confirm = AnswerButton("btnYes", ButtonKind.Act, tells: true);
        Add(new Row { Pack = Align.Center, Children = { AnswerButton("btnNo", ButtonKind.Quiet, tells: false), Confirm } });
        Speech.Say(Character.Lucy, question);
    }

    /// <summary>The player has decided, either way.</summary>
    public static event Action? Answered;

    private Button AnswerButton(string text, ButtonKind kind, bool tells) => new(Vars.read_lok(text), kind)
    {
        Name = text,
        MinWidth = 150,
        Clicked = () =>
        {
            UIController.TellsFinishedWork = tells;
            Close();
            Answered?.Invoke();
        },
    };
}
