using Velmor.Engine.Scenes;
using Velmor.Model;

namespace Velmor.Ui;

/// <summary>What the buttons of the home screen open, and where other rooms add their own.</summary>
public partial class UIController
{
    /// <summary>Covers everything while something loads.</summary>
    public Node? GlobalLoadingScreen { get; set; }

    /// <summary>Opens the list of quests; nothing where there is none.</summary>
    public Action? OpenQuests { get; set; }

    /// <summary>Opens the day's tasks; nothing before the first one.</summary>
    public Action? OpenDaily { get; set; }

    public void OptionsPanelOn() => Show<OptionPanel>();

    /// <summary>Whether the player has ever had a talent point, so that the tree means something.</summary>
    public static bool HasTalents => PlayerData.PlayerSkillPoints > 0 || PlayerData.UserSkills.Values.Any(static skill => skill.points > 0);

    /// <summary>Opens the talent tree in place of the profile.</summary>
    public void SkillTreePanOn()
    {
        WindowOf<AvatarPanel>()?.Close();
        Show<SkillTreeController>();
    }

    public void OpenChooseName() => Show<ChooseNamePanel>();

    public void OpenLoadingScreen() => SetLoading(true);

    public void CloseLoadingScreen() => SetLoading(false);

    private void SetLoading(bool isLoading)
    {
        if (GlobalLoadingScreen.Exists())
            GlobalLoadingScreen.Active = isLoading;
    }
}
