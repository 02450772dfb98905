using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Zurazar;

namespace Velmor.Ui;

/// <summary>Offers to link the player's account, which some battles of the arena ask for.</summary>
public sealed class LoginInGame : Panel
{
    static LoginInGame() => GameLoop.OnReset(static () => askedForPvpLogin = sucessLogin = false);

    /// <param name="reason">What the player needs it for.</param>
    public LoginInGame(int reason) : base(Vars.read_lok("txtConnect"))
    {
        askedForPvpLogin = sucessLogin = false;
        Width = 440;
        Add(new Row
        {
            Gap = 14,
            Children =
            {
                new Icon("Shield", 90),
                new Column
                {
                    Grow = 1,
                    Gap = 6,
                    AlignY = Align.Center,
                    Children =
                    {
                        new RichLabel(Vars.read_lok($"signInTxt_{reason}"), Theme.Body with { Size = 17 }),
                        new Label(Vars.read_lok("signInEasy"), Theme.Body with { Size = 14 }) { Wraps = true },
                    },
                },
            },
        });
        Add(new Row
        {
            Pack = Align.Center,
            Children =
            {
                new Button(Vars.read_lok("btnLater"), ButtonKind.Quiet) { MinWidth = 140, Clicked = StayGuest },
                new Button(Vars.read_lok("txtConnect"))
                {
                    Name = "Connect",
                    MinWidth = 140,
                    Clicked = () => UIController.uic!.LinkAccount().LogFailure(),
                },
            },
        });
    }

    private void StayGuest()
    {
        UnifiedAnalyticsHelper.TrySendEvent("Click On The Guest Button - Base");
        Close();
    }

    /// <summary>The player was on his way into the arena.</summary>
    public static bool askedForPvpLogin { get; set; }

    /// <summary>The platform knows the player; he is being signed in anew.</summary>
    public static bool sucessLogin { get; set; }

    /// <summary>Whether the player, back on the island, is to go on into the arena. Asked once.</summary>
    public static bool TakeWayToArena()
    {
        bool goesOn = askedForPvpLogin && sucessLogin && PlayerData.GetSignedIn() != 0;
        askedForPvpLogin = sucessLogin = false;
        return goesOn;
    }
}
