using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Rules.Entities;
using Velmor.Rules.Underground;

namespace Velmor.Ui;

/// <summary>The player: face, name, medal and league.</summary>
public sealed class AvatarPanel : Panel
{
    public AvatarPanel() : base(Vars.read_lok("txtProfile"))
    {
        Width = 500;
        var hub = UIController.uic!;
        var face = new Face(PlayerData.AvatarId, 128) { Clicked = hub.ChooseApOn };
        var name = new Label("", Theme.Heading with { Size = 24 });
        var medal = new RankSign(RankKind.Medal, 44);
        var power = new Label("", Theme.Heading);
        var level = new Label("", Theme.Body with { Size = 17 });
        var talents = new Button(Vars.read_lok("txtTalents"), ButtonKind.Lead)
        {
            Name = "Talents",
            Icon = $"{EntityIds.SkillPoints}",
            IconSize = 44,
            MinHeight = 58,
            FontSize = 21,
            Clicked = hub.SkillTreePanOn,
        };
        // Windows over this one change some of it, the server the rest.
        Motion.Run(face, _ =>
        {
            face.Avatar = PlayerData.AvatarId;
            name.Text = PlayerData.PlayerName;
            level.Text = $"{Vars.read_lok("txtInfoPanelLevel")} {PlayerData.ShownLevel}";
            talents.Active = UIController.HasTalents;
            talents.Badge = PlayerData.PlayerSkillPoints;
            medal.Rank = hub.Medal;
            power.Text = UIController.PowerText(hub.PowerPoints, PlayerData.medalPointsRequirement);
            return true;
        });
        Add(new Row
        {
            Gap = 20,
            Children =
            {
                face,
                new Column
                {
                    Grow = 1,
                    Gap = 8,
                    Children =
                    {
                        name,
                        level,
                        new Row { Gap = 10, Children = { medal, power } },
                        new Row
                        {
                            Gap = 10,
                            Children =
                            {
                                new RankSign(RankKind.League, 44) { Rank = hub.League },
                                new Label(Vars.read_lok($"txtDivision_{hub.League}"), Theme.Heading),
                            },
                        },
                    },
                },
            },
        });
        Add(AvatarPanelValueSetter.Create());
        foreach (var series in UndergroundSeries.All)
            Add(StarsOf(series, series.CountStars(PlayerData.GetValueForID)));
        Add(talents);
        Add(new Row
        {
            Pack = Align.Center,
            Children =
            {
                new Button(Vars.read_lok("txtChooseAvatar"), ButtonKind.Lead) { Clicked = hub.ChooseApOn },
                new Button(Vars.read_lok("btnRename"), ButtonKind.Lead) { Clicked = hub.OpenChooseName },
            },
        });
    }

    private static Box StarsOf(UndergroundSeries series, int stars) => new(BoxLook.Inset)
    {
        Padding = (14, 6),
        Children =
        {
            new Row
            {
                Gap = 8,
                Children =
                {
                    new Label(Vars.read_lok(series == UndergroundSeries.One ? "under_title_1" : "under_title_2"), Theme.Body with { Size = 17 })
                    {
                        Grow = 1,
                        AlignY = Align.Center,
                    },
                    new StarSign(30, isEarned: true) { AlignY = Align.Center },
                    new Label($"{stars}/{UndergroundSeries.MostStars}", Theme.Heading) { AlignY = Align.Center },
                },
            },
        },
    };
}
