/*
 * Turns a question to the player into a task. Ask adds a button for each village and one to begin
 * anew, shows the curtain and returns at once; the click completes the task.
 */
using System.Globalization;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Server;
using Velmor.Ui;

namespace Velmor.Startup;

/// <summary>This computer has lost the key to a village: asks which one to open again, or whether to begin anew.</summary>
internal sealed class VillageChoice : Curtain
{
    private readonly RichLabel _text = Text();
    private readonly Column _answers = new() { Gap = 8 };

    public VillageChoice() : base("start_lostKey")
    {
        Padding = Wordmark.Below;
        Panel.Add(_text);
        Panel.Add(_answers);
    }

    /// <returns>Nothing, to begin anew.</returns>
    public Task<LostVillage?> Ask(IReadOnlyList<LostVillage> villages, string text)
    {
        // Completed by Choose alone, so the caller waits as long as the player does.
        var answer = new TaskCompletionSource<LostVillage?>();
        _text.Text = text;
        foreach (var village in villages)
        {
            string name = string.Format(CultureInfo.InvariantCulture, Vars.read_lok("start_oldVillage"), village.Name, village.Level);
            _answers.Add(new Button(name) { Name = "Old village", AlignX = Align.Center, MinWidth = 260, Clicked = () => Choose(village) });
        }
        _answers.Add(new Button(Vars.read_lok("start_anew"), ButtonKind.Quiet)
        {
            Name = "Begin anew",
            AlignX = Align.Center,
            MinWidth = 260,
            Clicked = () => Choose(null),
        });
        Active = true;
        return answer.Task;

        void Choose(LostVillage? village)
        {
            // Hidden first, because whoever awaits the task may go on inside TrySetResult, before
            // it returns.
            Active = false;
            // A second click is ignored here, where SetResult would throw.
            answer.TrySetResult(village);
        }
    }
}
