using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Startup;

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
                new Row
                {
                    Children =
                    {
                        new Toggle(Vars.read_lok("txtTellFinished"), UIController.TellsFinishedWork)
                        {
                            Name = "Notices",
                            Grow = 1,
                            Changed = static on => UIController.TellsFinishedWork = on,
                        },
                        new IconButton("gear", 40, ButtonKind.Quiet)
                        {
                            Name = "Choose notices",
                            Tip = Vars.read_lok("txtNoticesChoose"),
                            Clicked = () => Follow(static hub => hub.Show<NotificationAction>()),
                        },
                    },
                },
            },
        });
        Add(new Button(Vars.read_lok(isLinked ? "txtConnected" : "txtConnect"), ButtonKind.Lead)
        {
            Name = "Link account",
            Enabled = !isLinked,
            Clicked = () => Follow(static hub => hub.OpenSignIn(0)),
        });
        Add(new Button(Vars.read_lok("txtHelp"), ButtonKind.Lead)
        {
            Name = "Help",
            Sound = "InfoAudio",
            Clicked = () => Follow(static hub => hub.Show<HelpMenu>()),
        });
        AddLanguages();
        if (Vars.IsDevelopmentBuild)
        {
            string title = Vars.read_lok("btnNewGame");
            Add(new Button(title, ButtonKind.Destroy)
            {
                Clicked = () => UIController.uic!
                    .ConfirmationPanelOn(Vars.read_lok("txtNewGame"), LoginFlow.StartNewGame, new(title, $"{BuildingIds.Headquarters}")),
            });
        }
    }

    /// <summary>Another window takes this one's place.</summary>
    private void Follow(Action<UIController> open)
    {
        Close();
        open(UIController.uic!);
    }

    private void AddLanguages()
    {
        var languages = Localization.Offered.ToList();
        if (languages.Count < 2)
            return;
        var row = new Row { Pack = Align.Center, Gap = 8 };
        foreach (var language in languages)
        {
            row.Add(new Button(Vars.read_lok($"language_{Vars.jezik[language]}"), KindOf(language))
            {
                Clicked = () =>
                {
                    Localization.ChangeLanguage(language);
                    foreach (var (button, each) in row.Children.OfType<Button>().Zip(languages))
                        button.Kind = KindOf(each);
                },
            });
        }
        Add(row);
    }

    private static ButtonKind KindOf(int language) => language == Vars.language ? ButtonKind.Chosen : ButtonKind.Quiet;
}
