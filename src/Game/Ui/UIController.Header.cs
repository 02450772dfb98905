using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Ui;

/// <summary>Where the player stands among all others: medal and league.</summary>
public partial class UIController
{
    internal const string ShownMedalKey = "lastshownpwr";
    internal const string ToldOfBlackMarketKey = "shownblackmarket";

    /// <summary>Whoever saw this medal before the black market had a mark of its own was told of both at once.</summary>
    private const int BlackMarketMedal = 2;

    /// <summary>Match points with which each league but the first begins.</summary>
    internal static readonly int[] LeagueStarts = [151, 301, 551, 1001];

    /// <summary>The player's power points as last read; counted against <see cref="PlayerData.medalPointsRequirement"/>.</summary>
    public int PowerPoints { get; private set; }

    /// <summary>0 as long as the player has none.</summary>
    public int Medal { get; private set; }

    public int League { get; private set; }

    /// <summary>Reads the power points anew once the island stands.</summary>
    public void SetPwrPoints() => Run(ReadPowerPoints());

    /// <summary>Shows medal and league, once the screen is free.</summary>
    public void PwrPanelOn() => Run(OpenPowerPanel());

    public async Task SetPlayerLeague()
    {
        await HttpClient.UntilCalm();
        string? answer = await HttpClient.GetPvpRank(1, 1);
        if (answer.IsRefusal())
            return;
        League = LeagueOf(GameJson.Read<PvpUsersResponse>(answer).user.match_points);
        if (this.Exists())
            ShowRanks();
    }

    internal static int MedalOf(int points, IReadOnlyList<int> thresholds) => thresholds.Count(threshold => points >= threshold);

    internal static int LeagueOf(int matchPoints) => LeagueStarts.Count(first => matchPoints >= first);

    /// <summary>"7 999/8 000", or the points alone when there is no medal left to win.</summary>
    internal static string PowerText(int points, IReadOnlyList<int> thresholds)
    {
        var medal = MedalOf(points, thresholds);
        return medal < thresholds.Count ? $"{points.Grouped()}/{thresholds[medal].Grouped()}" : points.Grouped();
    }

    private IEnumerator ReadPowerPoints()
    {
        yield return Wait.Until(() => !PlayerData.IsSyncing && IsSceneReady());
        PowerPoints = Math.Max(0, PlayerData.GetValueForID(CounterIds.CounterPowerPoints));
        Medal = MedalOf(PowerPoints, PlayerData.medalPointsRequirement);
        ShowRanks();
        int shown = StoredSettings.GetInt(ShownMedalKey);
        bool isTold = StoredSettings.GetInt(ToldOfBlackMarketKey, shown >= BlackMarketMedal ? 1 : 0) > 0;
        bool isOpen = MarketRules.IsBlackMarketOpen(PlayerHoldings.Now, PlayerData.medalPointsRequirement);
        StoredSettings.Set(ToldOfBlackMarketKey, isTold || isOpen ? 1 : 0);
        StopRoutine(ShownMedalKey);
        if (shown < Medal)
            Run(ShownMedalKey, PresentMedal());
        // Nobody who buys spells wants to be seen.
        if (isOpen && !isTold)
            InfofinishOn(Vars.read_lok("market_black"), Vars.read_lok("market_black_opens"), (int)SpellTypeE.Heal);
    }

    /// <summary>Whoever leaves the island before it was free sees his medal when he is back.</summary>
    private IEnumerator PresentMedal()
    {
        yield return new WaitForUIPanelDisappear();
        StoredSettings.Set(ShownMedalKey, Medal);
        UnifiedAnalyticsHelper.TrySendEvent($"Unlocked Medal: {Vars.read_lok($"txtMedal_{Medal}")}");
        Show<PowerPanel>();
    }

    private IEnumerator OpenPowerPanel()
    {
        yield return new WaitForUIPanelDisappear();
        Show<PowerPanel>();
    }

    private void ShowRanks()
    {
        var header = Screen.Header;
        header.Medal.Rank = Medal;
        header.Medal.Tip = Medal > 0 ? Vars.read_lok($"txtMedal_{Medal}") : Vars.read_lok("txtmedal_1");
        header.Power = PowerText(PowerPoints, PlayerData.medalPointsRequirement);
        header.League.Rank = League;
        header.League.Tip = Vars.read_lok($"txtDivision_{League}");
    }
}
