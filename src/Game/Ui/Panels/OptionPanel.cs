using Velmor.Engine.Ui;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>Sound, account and help.</summary>
public sealed class OptionPanel : Panel
{
    public OptionPanel() : base(Vars.read_lok("txtOptions"))
    {
        Width = 440;
        var isLinked = PlayerData.GetSignedIn() > 0;
        Add(new Box(BoxLook.Inset)
        {
            Padding = (18, 12),
            Gap = 10,
            Children =
            {
                new Toggle(Vars.read_lok("txtMusic"), AudioContorller.playMusic) { Name = "Music", Changed = AudioContorller.SetMusic },
                new Toggle(Vars.read_lok("txtSoundFx"), AudioContorller.playSfx) { Name = "Effects", Changed = AudioContorller.SetSfx },
                new Toggle(Vars.read_lok("txtTellFinished"), UIController.TellsFinishedWork) { Name = "Notices", Changed = static on => UIController.TellsFinishedWork = on },
            },
        });
        Add(new Button(Vars.read_lok(isLinked ? "txtConnected" : "txtConnect"), Theme.Blue)
        {
            Name = "Link account",
            Enabled = !isLinked,
            Clicked = () => UIController.uic!.OpenSignIn(0),
        });
        Add(new Button(Vars.read_lok("txtHelp"), Theme.Teal) { Name = "Help", Clicked = () => UIController.uic!.Show<HelpMenu>() });
        foreach (var more in UIController.Options)
            Add(more());
    }
}
