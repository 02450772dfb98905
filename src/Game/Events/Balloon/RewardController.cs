using System.Collections;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Events;

/// <summary>Knows when the balloon comes, and fetches what it brings. The server draws the present and hands it out.</summary>
public sealed class RewardController(UIController hub, CameraClickOnObject island, BalonLogic balloon) : Component
{
    private const double OpeningSeconds = 1;

    private const string NewDay = "map_new_day";

    /// <summary>The balloon of which the player has heard. It still hangs there when he comes home from a fight.</summary>
    private static int? s_told;

    private BalloonSign? _sign;
    private bool _isOpening;
    private int _day;

    static RewardController() => GameLoop.OnReset(() => (instance, s_told) = (null, null));

    /// <summary>The one of the present island.</summary>
    public static RewardController? instance { get => field.IfExists(); private set; }

    /// <summary>A new day has begun since the player saw the world map; it outlives the game, for the visit may come later.</summary>
    public static bool resetWmEvents
    {
        get => StoredSettings.GetInt(NewDay) != 0;
        set => StoredSettings.Set(NewDay, value ? 1 : 0);
    }

    /// <summary>In epoch seconds; nothing until the server has told.</summary>
    public int? nextRewardTimeStamp { get; private set; }

    public bool IsBalloonHere => balloon.IsHere;

    private bool IsOpen => nextRewardTimeStamp is not null && PlayerQuests.StatusOf(QuestIds.LicoriceGrove) == QuestStatusE.collected;

    private int SecondsLeft => Math.Max(0, (nextRewardTimeStamp ?? int.MaxValue) - GameTime.GetEpochSeconds());

    /// <summary>Tells the server that the player is here, which begins a new day, and hears when the balloon comes.</summary>
    public async Task LoginReward()
    {
        _day = DailyEventController.Today;
        string? answer = await HttpClient.GetUserPrize(true);
        if (answer.IsRefusal())
            return;
        var reward = GameJson.Read<LoginReward>(answer);
        resetWmEvents |= reward.login_time != 0;
        if (reward.login_time != 0)
            UnifiedAnalyticsHelper.TrySendEvent("Login Reward");
        nextRewardTimeStamp = reward.timestamp;
        // The game may have been closed between the first present and the mark of it.
        if (nextRewardTimeStamp > 0)
            await MarkOpened();
    }

    /// <summary>The player has touched the balloon, or its post.</summary>
    public void Touch()
    {
        if (!IsOpen || _isOpening)
            return;
        if (SecondsLeft > 0)
        {
            hub.InfofinishOn("", Vars.read_lok("txtBalonDescr2"), TokenIds.TokenOpenBaloon);
            // The connection may have failed between the first present and the mark of it.
            MarkOpened().LogFailure();
        }
        else
            Run(DailyReward());
    }

    protected override void OnCreated() => instance = this;

    protected override void OnStarted()
    {
        island.Entries.Add(GuideNames.Balloon, _ => Touch());
        var signs = new Overlay();
        // It flies above the houses, and so does its sign above theirs.
        Node.AddChild(new UiRoot(IslandSigns.LayerOrder + 1) { Name = "Balloon signs", Children = { signs } });
        _sign = Node.Add(new BalloonSign(balloon, signs, () => island.HitSorter(balloon.Node)));
        LoginReward().LogFailure();
        InvokeLater("Look", Look, 0.3, repeatEvery: 0.5);
        if (BuildingsController.bcc.Exists())
            BuildingsController.bcc.ClockSetBack += () => LoginReward().LogFailure();
    }

    private void Look()
    {
        // Who is up at midnight has the new day's sea before him, too.
        if (_day != DailyEventController.Today)
            LoginReward().LogFailure();
        balloon.Node.Active = IsOpen;
        if (!IsOpen || _isOpening)
        {
            _sign!.Show(0, isOpen: false);
            return;
        }
        _sign!.Show(SecondsLeft, isOpen: true);
        if (SecondsLeft > 0 || balloon.IsHere)
            return;
        balloon.Arrive();
        if (s_told == nextRewardTimeStamp)
            return;
        s_told = nextRewardTimeStamp;
        hub.InfofinishOn(Vars.read_lok("txtBalonInfo"), Vars.read_lok("txtBalonDescr"),
            TokenIds.TokenOpenBaloon, () => CameraMover.CM?.GoToDestination(balloon.Node.WorldPosition));
    }

    /// <summary>From the touch until the balloon has left.</summary>
    private IEnumerator DailyReward()
    {
        _isOpening = true;
        // The news of its coming would outlast a quick catch.
        hub.CloseInfoFinishP();
        UnifiedAnalyticsHelper.TrySendEvent("DailyReward");
        try
        {
            balloon.StartSwinging();
            var asking = FetchPresent();
            yield return asking;
            if (asking.Result is not { } reward)
            {
                Refusal.Raise(Refusal.Server);
                yield break;
            }
            if (reward.login_prize_id == 0)
            {
                Log.Info($"dailly reward not ready, next one in: {Countdown.Long(SecondsLeft)}");
                yield break;
            }
            var present = reward.prize.Things();
            yield return Wait.RealSeconds(OpeningSeconds);
            hub.SetNewCards("", present, pWait: false);
            int ticket = hub.modernCounterStart;
            yield return Wait.Until(() => hub.modernCounterEnd >= ticket);
            // What waits for the present speaks up once it was seen.
            MarkOpened().LogFailure();
            yield return Run(balloon.GoBalonGo());
        }
        finally
        {
            _isOpening = false;
        }
    }

    /// <summary>What the server hands out is the player's at once, and shows also when the island has been loaded anew before it answered.</summary>
    private async Task<LoginReward?> FetchPresent()
    {
        string? answer = await HttpClient.GetUserPrize(false);
        if (answer.IsRefusal())
            return null;
        var reward = GameJson.Read<LoginReward>(answer);
        instance?.nextRewardTimeStamp = reward.timestamp;
        PlayerData.SyncEntitesWithServerData("balloon").LogFailure();
        if (!this.Exists() && reward.login_prize_id != 0)
        {
            UIController.AtHome(home => home.SetNewCards("", reward.prize.Things(), pWait: false));
            MarkOpened().LogFailure();
        }
        return reward;
    }

    private static async Task MarkOpened()
    {
        if (PlayerData.GetValueForID(TokenIds.TokenOpenBaloon) < 1)
            await QuestControllerNew.BuyToken(TokenIds.TokenOpenBaloon);
    }
}
