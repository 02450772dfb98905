using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Reports;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;
using Velmor.Ui;

namespace Velmor.Fight;

/// <summary>Asks before it gives up.</summary>
public sealed class btnSurrender : Button
{
    private readonly IFight _fight;

    public btnSurrender(IFight fight) : base(Vars.read_lok("fight_surrender"), ButtonKind.Quiet)
    {
        _fight = fight;
        (FontSize, MinHeight) = (14, 36);
        Clicked = btnSurrenderClicked;
    }

    public Panel? surrenderPanel { get; private set; }

    /// <summary>
    /// What it costs to give up before a gate is hit. The arena enters each defeat in profile and ranking, except between friends, and
    /// where two have met and sent nobody out.
    /// </summary>
    internal static string EarlyLineOf(IFight fight) =>
        fight.Type == FightTypeEnum.Arena && !FightIds.IsGeneral(fight.FightId) && FriendlyFights.Last is null
            && fight is not ToldFight { IsFought: false, Setup.IsBetweenPlayers: true }
            ? "arena_surrender_early"
            : "fight_surrender_early";

    public void btnSurrenderClicked()
    {
        if (_fight.Phase == BattlePhase.Over)
            return;
        var early = new Label(Vars.read_lok(EarlyLineOf(_fight)), Theme.Body)
        {
            Active = _fight.IsSurrenderEarly,
            Wraps = true,
            MaxWidth = 380,
            TextAlign = Align.Center,
        };
        surrenderPanel = new Panel(Vars.read_lok("fight_surrender"))
        {
            new Label(Vars.read_lok("fight_surrender_question"), Theme.Heading) { Wraps = true, MaxWidth = 380, TextAlign = Align.Center },
            early,
            new Row
            {
                new Button(Vars.read_lok("fight_surrender_no"), ButtonKind.Quiet) { Grow = 1, Clicked = () => surrenderPanel?.Close() },
                new Button(Vars.read_lok("fight_surrender_yes"), ButtonKind.Destroy) { Name = "Confirm", Grow = 1, Clicked = ConfirmSurrender },
            },
            // A gate may be hit while the question is open. The line leaves its room, so that no button moves under the mouse.
            new Ticker(() => early.Opacity = _fight.IsSurrenderEarly ? 1 : 0),
        };
        surrenderPanel.Open();
    }

    public void ConfirmSurrender()
    {
        if (_fight.FightId == FightIds.FirstGuidedFight)
            ReportBug.SendTutorialManual("3");
        surrenderPanel?.Close();
        _fight.Surrender();
    }
}
