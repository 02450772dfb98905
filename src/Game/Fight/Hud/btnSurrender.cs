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

    /// <summary>What it costs to give up before a gate is hit.</summary>
    internal static string EarlyLineOf(IFight fight) =>
        IsEntered(fight) && fight is not ToldFight { CountsForNobody: true } ? "arena_surrender_early" : "fight_surrender_early";

    /// <summary>The arena enters each defeat in profile and ranking, except between friends.</summary>
    private static bool IsEntered(IFight fight) =>
        fight.Type == FightTypeEnum.Arena && !FightIds.IsGeneral(fight.FightId) && FriendlyFights.Last is null;

    public void btnSurrenderClicked()
    {
        if (_fight.Phase == BattlePhase.Over)
            return;
        // What it costs may change while the question is open. All lines keep their room, so that no button moves under the mouse.
        var early = new Overlay { Active = _fight.IsSurrenderEarly };
        foreach (string line in new[] { EarlyLineOf(_fight), IsEntered(_fight) ? "arena_surrender_early" : "fight_surrender_early" }.Distinct())
            early.Add(new Label(Vars.read_lok(line), Theme.Body) { Name = line, Wraps = true, MaxWidth = 380, TextAlign = Align.Center });
        ShowCosts();
        surrenderPanel = new Panel(Vars.read_lok("fight_surrender"))
        {
            new Label(Vars.read_lok("fight_surrender_question"), Theme.Heading) { Wraps = true, MaxWidth = 380, TextAlign = Align.Center },
            early,
            new Row
            {
                new Button(Vars.read_lok("fight_surrender_no"), ButtonKind.Quiet) { Grow = 1, Clicked = () => surrenderPanel?.Close() },
                new Button(Vars.read_lok("fight_surrender_yes"), ButtonKind.Destroy) { Name = "Confirm", Grow = 1, Clicked = ConfirmSurrender },
            },
            new Ticker(ShowCosts),
        };
        surrenderPanel.Open();

        void ShowCosts()
        {
            foreach (var line in early.Children.Cast<Widget>())
                line.Opacity = _fight.IsSurrenderEarly && line.Name == EarlyLineOf(_fight) ? 1 : 0;
        }
    }

    public void ConfirmSurrender()
    {
        if (_fight.FightId == FightIds.FirstGuidedFight)
            ReportBug.SendTutorialManual("3");
        surrenderPanel?.Close();
        _fight.Surrender();
    }
}
