using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.LaneFight;

namespace Velmor.Developer;

/// <summary>A lane fight of each kind.</summary>
internal static class LaneFightTools
{
    public static void Offer()
    {
        DeveloperScreen.Add("Lane fights", "Arena: change the rules", () => Vars.pVersion = !Vars.pVersion);
        DeveloperScreen.Add("Lane fights", "All fights", ShowAll);
        DeveloperScreen.Add("Lane fights", "Choose an opponent", () => SceneManager.LoadAsync(OpponentController.Scene));
        foreach (var (title, fight) in new[]
        {
            ("First fight", LaneFightKinds.FirstFight), ("Arena", LaneFightKinds.Arena), ("Village", LaneFightKinds.Village), ("Ship", LaneFightKinds.Ship),
            ("First general", 9401), ("Island", 9502), ("Underground", 9601), ("Monster", 9701), ("Lava underground", 9801),
        })
        {
            DeveloperScreen.Add("Lane fights", title, () => LobbyScene.Open(fight));
        }
    }

    private static void ShowAll()
    {
        var fights = new Grid(4) { Gap = 8 };
        var list = new Panel("Lane fights") { Width = 700, Height = 600 };
        foreach (int fight in Vars.MetaFightD.Keys.Order())
        {
            fights.Add(new Button($"{fight}", ButtonKind.Lead)
            {
                Name = $"Fight {fight}",
                Width = 140,
                Clicked = () =>
                {
                    list.Close();
                    LobbyScene.Open(fight);
                },
            });
        }

        list.Add(new ScrollView { Grow = 1, Padding = (4, 4, 16, 10), Children = { fights } });
        list.Open();
    }
}
