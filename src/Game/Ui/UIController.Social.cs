using Velmor.Rules.Records;

namespace Velmor.Ui;

/// <summary>Other people: what their rooms open when the home screen asks for it.</summary>
public partial class UIController
{
    /// <summary>The table of all players.</summary>
    public Action? OpenRanking { get; set; }

    /// <summary>Prepares the fight that two friends have agreed on.</summary>
    public Action<InvitesData>? OpenFriendlyFight { get; set; }

    /// <summary>Deals with what a friend says of the fight that is being prepared with him; false for all else.</summary>
    public Func<InvitesData, bool>? SettleInvitation { get; set; }

    /// <summary>Where opponents are chosen.</summary>
    public Action? OpenArena { get; set; }

    public void RankingOn() => (OpenRanking ?? PwrPanelOn)();
}
