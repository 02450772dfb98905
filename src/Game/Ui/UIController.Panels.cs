using Velmor.Engine.Scenes;

namespace Velmor.Ui;

/// <summary>What the buttons of the home screen open, and where other rooms add their own.</summary>
public partial class UIController
{
    /// <summary>Covers everything while something loads.</summary>
    public Node? GlobalLoadingScreen { get; set; }

    public void OptionsPanelOn() => Show<OptionPanel>();

    public void OpenChooseName() => Show<ChooseNamePanel>();

    public void OpenLoadingScreen() => SetLoading(true);

    public void CloseLoadingScreen() => SetLoading(false);

    private void SetLoading(bool isLoading)
    {
        if (GlobalLoadingScreen.Exists())
            GlobalLoadingScreen.Active = isLoading;
    }
}
