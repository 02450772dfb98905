using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.Quests;

/// <summary>Where the player meets quests: in the corner of the home screen, in their list, and on the boards of the town hall.</summary>
public static class QuestScreens
{
    /// <summary>Adds them to the island's scene.</summary>
    public static void AddTo(Scene scene, UIController hub, CameraClickOnObject island)
    {
        scene.Add(new Node("Quests") { Components = { new QuestControllerNew() } });
        hub.Screen.Add(new HomeQuests(hub));
        island.Pages.Add(BuildingIds.Headquarters, GuideNames.OrderBoard, "tabOrders", "Book", HasBoard, static () => new OrderBoard());
        island.Pages.Add(BuildingIds.Headquarters, "Achievements", "tabAchievements", "Shield", HasBoard, static () => new HQAchievements());
    }

    /// <summary>Opens the board with the islanders' orders.</summary>
    public static void OpenBoard()
    {
        Ways.Show(BuildingIds.Headquarters);
        UiRoot.Find(GuideNames.OrderBoard)?.Click();
    }

    private static bool HasBoard() => QuestControllerNew.GetQuestStatus(QuestIds.OrderBoard) >= QuestStatusE.active;
}
