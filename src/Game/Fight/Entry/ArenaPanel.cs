using Velmor.Art;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Social;
using Velmor.Startup;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Chooses whom to fight in the arena.</summary>
public sealed class ArenaPanel : Panel
{
    private const int Generals = 6;
    private const float Picture = 170;

    private readonly Label _laneInfo = new(Vars.read_lok("lane_info"), Theme.Body with { Size = 15 }) { TextAlign = Align.Center };

    public ArenaPanel() : base(Vars.read_lok("txtBattleArena_arena"))
    {
        int general = FightOver.GetFightAgainstGeneralId();
        int beaten = Enumerable.Range(FightIds.FirstGeneral, Generals).Count(id => PlayerData.GetValueForID(id) > 0);
        var stars = new Row { Gap = 2, Pack = Align.Center, AlignY = Align.Center };
        for (int i = 0; i < Generals; i++)
            stars.Add(new Icon($"{EntityIds.Experience}", 30) { Grey = i >= beaten, Opacity = i < beaten ? 1 : 0.45f });
        var choices = new Row { Gap = 18 };
        choices.Add(Choice(0, Vars.read_lok("pre_arena_info_1_0"), new ItemTile("6101", Theme.Orange, Picture), Medal(),
            () => FightEntries.ButtonEnterGarrisonArena(UIController.uic!, ArenaType.EasyBots), forMembers: true));
        // Nobody else comes to a server of the player's own.
        if (!EmbeddedServer.IsUsed)
            choices.Add(Choice(2, Vars.read_lok("pre_arena_info_1_2"), new ItemTile(Homecoming.Medal, Theme.Blue, Picture), Medal(),
                () => FightEntries.ButtonEnterGarrisonArena(UIController.uic!, ArenaType.Standard), forMembers: true));
        choices.Add(Choice(1, $"{Vars.read_lok(Vars.FightGeneralText)} {FightOver.WhichGeneralFightActive}",
            General(), stars, () => FightEntries.ButtonEnterGarrisonAgaintNPC(UIController.uic!)));
        Add(choices);
        var others = new Row { Gap = 18, Pack = Align.Center };
        if (FightEntries.LaneDoor is { } lanes)
            others.Add(Other("Lanes", "lane_title", "Cards", lanes));
        if (SocialEntries.IsOpen)
            others.Add(Other("Friends", "friends_challenge", "friends", ChallengeFriend));
        Add(others);
        Add(_laneInfo);
        TestLanes().LogFailure();
    }

    /// <summary>Better here than after a fight that counts for nobody.</summary>
    private async Task TestLanes()
    {
        if (FightEntries.TestLanes is not { } test || await test())
            return;
        string trouble = string.Format(Vars.read_lok("lane_shut"), ServiceAddresses.MessagePort);
        if (this.Exists())
            (_laneInfo.Text, _laneInfo.Color) = (trouble, Theme.Missing);
        else if (FightLaunch.Current.IsInLanes)
            Notices.Show(trouble, seconds: 6);
    }

    private Button Other(string name, string text, string icon, Action enter) => new(Vars.read_lok(text), ButtonKind.Lead)
    {
        Name = name,
        Icon = icon,
        MinWidth = 260,
        Clicked = () =>
        {
            Close();
            enter();
        },
    };

    private static void ChallengeFriend()
    {
        if (Vars.blockArena)
            Refusal.Raise(Refusal.Closed);
        else
            UIController.uic?.Show<FriendsPanelControll>();
    }

    private static Overlay General()
    {
        string key = Pictures.KeyOf(Character.GeneralGreen);
        var dark = new ItemTile(key, Theme.Night, Picture);
        return new() { Components = { new EnableBlackBgForGeneral(dark) }, Children = { new ItemTile(key, Theme.Orange, Picture), dark } };
    }

    /// <summary>The home screen counts its own only once the island stands.</summary>
    private static Row Medal()
    {
        int points = PlayerData.GetValueForID(CounterIds.CounterPowerPoints);
        return new()
        {
            Gap = 6,
            Pack = Align.Center,
            AlignY = Align.Center,
            Children =
            {
                new RankSign(RankKind.Medal, 30) { Rank = UIController.MedalOf(points, PlayerData.medalPointsRequirement) },
                new Label(points.Grouped(), Theme.Heading) { AlignY = Align.Center },
            },
        };
    }

    /// <param name="forMembers">Guests see beforehand that they have to link their account, and the button leads there.</param>
    private Box Choice(int number, string title, Widget picture, Widget state, Action enter, bool forMembers = false)
    {
        bool isShut = forMembers && FightEntries.IsGuest;
        return new()
        {
            Name = $"Choice {number}",
            Width = 290,
            Padding = 16,
            Gap = 10,
            Children =
            {
                new Overlay { AlignX = Align.Center, Children = { picture } },
                new Label(title, Theme.Heading with { Size = 23 }) { TextAlign = Align.Center },
                new Label(Vars.read_lok(isShut ? "signInTxt_2" : $"pre_arena_info_2_{number}"),
                    Theme.Body with { Size = 15 })
                {
                    Wraps = true,
                    MaxLines = 2,
                    TextAlign = Align.Center,
                    MinHeight = 44,
                },
                new Overlay { Height = 34, Children = { isShut ? new Icon("Lock", 40) { AlignX = Align.Center } : state } },
                new Button(Vars.read_lok(isShut ? "txtConnect" : "fight_battle"), isShut ? ButtonKind.Lead : ButtonKind.Fight)
                {
                    Name = $"Enter {number}",
                    Icon = isShut ? "" : "Swords",
                    MinHeight = 56,
                    FontSize = 21,
                    Sound = "AttackAudio",
                    Clicked = () =>
                    {
                        Close();
                        enter();
                    },
                },
            },
        };
    }
}
