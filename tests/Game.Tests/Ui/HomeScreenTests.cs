using Microsoft.Extensions.Time.Testing;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Game.Tests.Model;
using Velmor.Game.Tests.Net;
using Velmor.Island;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Startup;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Game.Tests.Ui;

/// <summary>The home screen as a player uses it: everything that wants attention comes in turn and lets go again.</summary>
public sealed class HomeScreenTests : PlayerFixture
{
    private readonly UIController _hub;

    public HomeScreenTests()
    {
        Localization.ReadXml();
        var record = NewRecord();
        Answer = GameJson.Write(record);
        PlayerData.PlayerLevel = record.user.level;
        UIController? hub = null;
        SceneManager.Register("Base", scene =>
        {
            scene.Add(new Node("Buildings") { Components = { new BuildingsController() } });
            hub = HomeScreen.AddTo(scene);
        });
        SceneManager.Load("Base");
        UiTest.Wait(0.2);
        _hub = hub!;
    }

    private static int RewardsOnScreen => UiTest.Shown.OfType<RewardShow>().Count(show => show.Enabled);

    [Fact]
    public void A_ruby_price_is_crossed_for_as_long_as_it_is_out_of_reach()
    {
        var button = new RubyButton("Hurry", 5);
        UiTest.Show(button);
        Assert.False(button.IsAffordable);
        _ = PlayerData.AddRubin(5);
        UiTest.Wait(0.2);
        Assert.True(button.IsAffordable);
        button.Rubies = 6;
        Assert.False(button.IsAffordable);
    }

    [Fact]
    public void A_press_that_was_meant_for_the_island_does_not_send_a_welcome_away_unseen()
    {
        _hub.OptionsPanelOn();
        _hub.SuperCraftOn(6101);
        UiTest.Wait(1);
        UiTest.Press(Key.Escape);
        UiTest.Wait(0.3);
        UiTest.ClickAt(new(280, 660));
        Assert.Equal(1, RewardsOnScreen);
        UiTest.Wait(0.6);
        UiTest.ClickAt(new(280, 660));
        Assert.Equal(0, RewardsOnScreen);
    }

    [Fact]
    public void Rewards_come_one_by_one_and_wait_for_open_windows()
    {
        _hub.OptionsPanelOn();
        foreach (var id in new[] { 3001, 3002 })
            _hub.SetNewCards("", [new GameEntity(id, 5)]);
        // Nothing to show: its turn must pass on all the same.
        _hub.SetNewCards("", [new GameEntity(2005, 1)]);
        _hub.SetNewCards("Pancakes", [new GameEntity(3003, 40), new GameEntity(6101, 2)], order: true);
        UiTest.Wait(1);
        Assert.Equal(0, RewardsOnScreen);

        UiTest.Press(Key.Escape);
        Assert.True(GameLoop.StepUntil(() => UiTest.Has("Gold")));
        foreach (var next in new[] { "Rubies", "Pancakes", "Experience", "Cookie Squad" })
        {
            Assert.False(UiTest.Has(next));
            UiTest.Wait(0.5);
            UiTest.ClickAt(new(600, 360));
            Assert.True(GameLoop.StepUntil(() => UiTest.Has(next)), next);
            Assert.Equal(1, RewardsOnScreen);
        }
        UiTest.ClickAt(new(600, 360));

        Assert.False(_hub.panelIsOnScreen);
        Assert.Equal((4, 4, false), (_hub.modernCounterStart, _hub.modernCounterEnd, _hub.modernPanelAlreadyShowing));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void No_sequence_of_clicks_locks_the_screen(int seed)
    {
        var random = new Random(seed);
        Action[] events =
        [
            () => _hub.SetNewCards("Order", [new GameEntity(3001, 5), new GameEntity(201, 1)], order: true),
            () => _hub.SetNewCards("", [new GameEntity(3002, 5)], pWait: false),
            _hub.LvlUpOn,
            () => _hub.NpcStart(random.Next(4), "txt_mininpc_s1_lucy", 0),
            () => _hub.MissingLockOn(12),
            () => _hub.InfofinishOn("Mill", "is ready", 1006),
            () => _hub.ConfirmationPanelOn("Really?", () => _hub.Refuse(Refusal.Rubies)),
            _hub.PwrPanelOn,
            _hub.AvatarPanOn,
        ];
        for (var i = 0; i < 250; i++)
        {
            if (random.Next(5) == 0)
                events[random.Next(events.Length)]();
            var buttons = UiTest.Shown.Where(widget => widget.Clicked is not null && widget.IsUsable && widget.Name != "Link account").ToList();
            if (buttons.Count > 0 && random.Next(3) > 0)
                UiTest.Click(buttons[random.Next(buttons.Count)]);
            else
                UiTest.ClickAt(new(random.Next(1180), random.Next(720)));
            UiTest.Wait(random.NextDouble() * 0.3);
        }

        for (var i = 0; i < 200 && (_hub.panelIsOnScreen || _hub.modernCounterEnd < _hub.modernCounterStart); i++)
        {
            if (!UiTest.Press(Key.Escape) || UiTest.Shown.OfType<RewardShow>().Any())
                UiTest.ClickAt(UiTest.Shown.OfType<SpeechBubble>().FirstOrDefault() is { } speech ? UiTest.Middle(speech) : new(600, 360));
            UiTest.Wait(0.4);
        }
        Assert.False(_hub.panelIsOnScreen);
        Assert.Equal(_hub.modernCounterStart, _hub.modernCounterEnd);
        UiTest.Click("Options");
        Assert.NotNull(_hub.WindowOf<OptionPanel>());
    }

    [Fact]
    public void A_notice_waits_for_the_island_and_a_newer_one_takes_its_place_for_longer()
    {
        _hub.OptionsPanelOn();
        _hub.InfofinishOn("Mill", "is ready");
        UiTest.Wait(6);
        Assert.False(UiTest.Has("Mill"));

        UiTest.Press(Key.Escape);
        UiTest.Wait(2);
        Assert.True(UiTest.Has("Mill"));
        // What was told before a window is not told again after it; what happened meanwhile is.
        _hub.OptionsPanelOn();
        UiTest.Wait(20);
        UiTest.Press(Key.Escape);
        UiTest.Wait(0.5);
        Assert.False(UiTest.Has("Mill"));
        _hub.InfofinishOn("Mixer", "is ready");
        UiTest.Wait(0.5);
        _hub.OptionsPanelOn();
        _hub.InfofinishOn("Mill", "is ready");
        UiTest.Wait(20);
        UiTest.Press(Key.Escape);
        UiTest.Wait(2.5);
        Assert.True(UiTest.Has("Mill"));
        _hub.InfofinishOn("Farm", "is ready");
        UiTest.Wait(7.5);
        Assert.True(UiTest.Has("Farm") && !UiTest.Has("Mill"));
        UiTest.Wait(1);
        Assert.False(UiTest.Has("Farm"));

        int visits = 0;
        _hub.InfofinishOn("Samuel", "is here", leads: () => visits++);
        UiTest.Wait(1);
        UiTest.Click(_hub.Screen.Notice);
        UiTest.Wait(1);
        Assert.Equal((1, false), (visits, UiTest.Has("Samuel")));

        // Whoever speaks may wait for an answer all day.
        _hub.InfofinishOn("Balloon", "is here");
        UiTest.Wait(1);
        _hub.NpcStart(2, "start_tip_0", 0);
        UiTest.Wait(5);
        Assert.Equal((true, false), (_hub.IsSpeaking, UiTest.Has("Balloon")));
    }

    [Fact]
    public void A_free_spin_calls_also_who_wants_to_hear_nothing_of_work()
    {
        var clock = new FakeTimeProvider(DateTimeOffset.UtcNow);
        Time.Clock = clock;
        GameLoop.SetFocus(false);
        var sounds = new List<string>();
        UiRoot.Sound = sounds.Add;
        UIController.TellsFinishedWork = false;
        UIController.SendNotificationAndroid("Wheel", "", 60, UIController.NotificationKind.Wheel);
        clock.Advance(TimeSpan.FromMinutes(2));
        UiTest.Wait(0.1);
        Assert.Contains("message", sounds);
    }

    [Fact]
    public void A_raid_is_told_once_however_often_its_record_comes()
    {
        SceneManager.Current!.Add(new Node("News") { Components = { new RaidNews(_hub) } });
        var record = NewRecord();
        record.raid_result = new() { loot = [new() { id = 3001, amount = 40 }, new() { id = 101, amount = 3 }] };
        _hub.OptionsPanelOn();
        Answer = GameJson.Write(record);
        foreach (int times in new[] { 1, 0 })
        {
            Assert.Null(Synchronise(Answer));
            UiTest.Wait(1);
            Assert.Null(_hub.WindowOf<RaidPanel>());
            UiTest.Press(Key.Escape);
            UiTest.Wait(1);
            Assert.Equal(times, UiTest.Shown.OfType<RaidPanel>().Count());
            Assert.Equal(times == 1, UiTest.Has("-40") && UiTest.Has("-3"));
            UiTest.Press(Key.Escape);
            UiTest.Wait(1);
        }
    }

    /// <summary>Another window may hold the news back, and the player may go on from there, or end the game with the news before him.</summary>
    [Fact]
    public void Each_raid_is_told_once_to_whom_it_struck_also_after_he_was_away()
    {
        Visit(raid: 1, isBusy: true, told: 0);
        Visit(raid: 1, isBusy: false, told: 1);
        Visit(raid: 1, isBusy: false, told: 0);
        // Somebody else of this computer, and the first one again.
        Visit(raid: 2, isBusy: false, told: 1);
        Visit(raid: 1, isBusy: false, told: 0);
        // What an older game has remembered.
        StoredSettings.Set(Vars.ToldRaids, GameJson.Write(RaidOf(3)));
        Visit(raid: 3, isBusy: false, told: 0);
        // Two while he was busy.
        UIController.uic!.OptionsPanelOn();
        SceneManager.Current!.Add(new Node("News") { Components = { new RaidNews(UIController.uic) } });
        foreach (int raid in new[] { 4, 5, 4, 5 })
            Hear(raid);
        foreach (int raid in new[] { 4, 5 })
        {
            UiTest.Press(Key.Escape);
            UiTest.Wait(1);
            Assert.True(UiTest.Has($"-{raid}"));
        }
        UiTest.Press(Key.Escape);
        UiTest.Wait(1);
        Assert.Equal(0, Modals.Count);

        static RaidResult RaidOf(int raid) => new() { timestamp = raid, loot = [new() { id = 101, amount = raid }] };

        void Hear(int raid)
        {
            var record = NewRecord();
            record.raid_result = RaidOf(raid);
            Answer = GameJson.Write(record);
            Assert.Null(Synchronise(Answer));
        }

        void Visit(int raid, bool isBusy, int told)
        {
            Hear(raid);
            if (isBusy)
                UIController.uic!.OptionsPanelOn();
            SceneManager.Current!.Add(new Node("News") { Components = { new RaidNews(UIController.uic!) } });
            UiTest.Wait(1);
            Assert.Equal(told, UiTest.Shown.OfType<RaidPanel>().Count());
            SceneManager.Load("Base");
            UiTest.Wait(0.2);
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_the_player_has_seen_to_is_no_news_any_more(bool isBehindWindow)
    {
        bool isReady = true;
        if (isBehindWindow)
            _hub.OptionsPanelOn();
        _hub.InfofinishOn("Cookies", "Ready to collect", isStillNews: () => isReady);
        UiTest.Wait(1);
        Assert.Equal(!isBehindWindow, UiTest.Has("Ready to collect"));
        isReady = false;
        UiTest.Press(Key.Escape);
        UiTest.Wait(1);
        Assert.False(UiTest.Has("Ready to collect"));

        _hub.InfofinishOn("Flour", "Milled");
        UiTest.Wait(1);
        Assert.True(UiTest.Has("Milled"));
    }

    [Fact]
    public void A_new_level_is_celebrated_once_the_island_is_free()
    {
        _hub.OptionsPanelOn();
        var record = NewRecord();
        record.user.level++;
        Assert.Null(Synchronise(record));
        Assert.Null(Synchronise(record));
        UiTest.Wait(1);
        Assert.False(UiTest.Has("Level up!"));

        UiTest.Press(Key.Escape);
        UiTest.Wait(1);
        Assert.True(UiTest.Has("Level up!"));
        UiTest.ClickAt(new(600, 300));
        UiTest.Wait(1);
        Assert.False(_hub.panelIsOnScreen);
    }

    [Fact]
    public void Who_goes_to_the_next_fight_before_the_island_is_free_has_level_and_medal_presented_when_he_is_back()
    {
        var record = NewRecord();
        Put(record, CounterIds.CounterPowerPoints, 20_000);
        record.user.level++;
        foreach (var (isBusy, news) in new (bool, string[])[] { (true, []), (false, [nameof(Celebration), nameof(PowerPanel)]), (false, []) })
        {
            if (isBusy)
                UIController.uic!.OptionsPanelOn();
            Assert.Null(Synchronise(record));
            var seen = new List<string>();
            for (int i = 0; i < 4; i++)
            {
                UiTest.Wait(1);
                if (Modals.Top is { } window and not OptionPanel)
                    seen.Add(window.GetType().Name);
                if (!isBusy)
                    UiTest.Press(Key.Escape);
            }
            Assert.Equal(news, seen.Order());
            SceneManager.Load("Base");
            UiTest.Wait(0.2);
        }
    }

    [Fact]
    public void While_a_level_is_celebrated_no_hand_points_at_the_button_that_has_made_room()
    {
        _hub.Screen.Buttons.Offer(10, "Swords", "Battle", ButtonKind.Fight, static () => { }, isMain: true);
        Guide.Current!.Lead([new() { Target = new WidgetTarget("Swords") }]);
        UiTest.Wait(1);
        Assert.True(IsPointing());
        _hub.LvlUpOn();
        UiTest.Wait(1.5);
        Assert.Equal((true, false), (UiTest.Has("Level up!"), IsPointing()));
        UiTest.ClickAt(new(600, 300));
        UiTest.Wait(1.5);
        Assert.True(IsPointing());

        static bool IsPointing() => UiTest.Shown.OfType<Finger>().Any(static finger => finger.Opacity > 0);
    }

    [Fact]
    public void Medal_and_black_market_are_told_of_once_each_when_they_are_there()
    {
        foreach (var (points, isMedalNew, isMarketNew) in new[] { (20_000, true, false), (20_001, false, true), (20_001, false, false) })
        {
            var record = NewRecord();
            Put(record, CounterIds.CounterPowerPoints, points);
            Assert.Null(Synchronise(record));
            UiTest.Wait(1);
            Assert.Equal(isMedalNew, _hub.WindowOf<PowerPanel>() is not null);
            UiTest.Press(Key.Escape);
            UiTest.Wait(1);
            Assert.Equal(isMarketNew, UiTest.Has("Black market"));
            UiTest.Wait(6);
        }
    }

    [Fact]
    public void Switches_of_the_options_mute_and_are_kept()
    {
        _hub.OptionsPanelOn();
        UiTest.Wait(0.3);
        UiTest.Click(UiTest.Find<Toggle>("Effects"));

        Assert.True(GameAudio.Device.IsMuted(SoundBus.Effects));
        Assert.False(GameAudio.Device.IsMuted(SoundBus.Music));
        Assert.Equal(0, StoredSettings.GetInt(Vars.prefSoundFX, 1));
    }

    [Fact]
    public void A_refused_face_is_taken_off_again()
    {
        Assert.True(GameLoop.StepUntil(() => PlayerData.AvatarId == AvatarIds.First));
        Server.Answer = sent => RecordingServer.Text(sent.Address.EndsWith("additem") ? "Error: not yours" : "{}");
        Run(() => _hub.ChangeAvatarImg(3505));

        Assert.Equal((AvatarIds.First, AvatarIds.First), (PlayerData.AvatarId, _hub.Screen.Header.Face.Avatar));
    }

    [Fact]
    public void A_name_counts_once_the_server_has_agreed()
    {
        PlayerData.PlayerName = "Guest7";
        Server.Answer = sent => RecordingServer.Text(sent.Address.EndsWith("update_name") ? "Error: taken" : "{}");
        _hub.OpenChooseName();
        UiTest.Wait(0.3);
        var field = UiTest.Find<TextInput>("Name");
        field.Text = "Jo";
        Assert.False(UiTest.Find<Button>("Send").Enabled);
        field.Text = "Joghurt";
        UiTest.Click("Send");
        Assert.True(GameLoop.StepUntil(() => UiTest.Has(Vars.read_lok("userNameError"))));
        Assert.Equal("Guest7", PlayerData.PlayerName);

        Server.Answer = _ => RecordingServer.Text("{}");
        UiTest.Click("Send");
        Assert.True(GameLoop.StepUntil(() => !_hub.panelIsOnScreen));
        Assert.Equal("Joghurt", PlayerData.PlayerName);
    }

    [Fact]
    public void A_quest_that_asks_for_a_name_is_not_put_off_with_a_closed_window()
    {
        PlayerData.PlayerName = "Guest7";
        UIController.openChooseName = true;
        UiTest.Wait(1);
        UiTest.Press(Key.Escape);
        UiTest.ClickAt(new(30, 400));
        UiTest.Wait(0.5);
        Assert.NotNull(_hub.WindowOf<ChooseNamePanel>());
        UiTest.Click("Send");
        Assert.True(GameLoop.StepUntil(() => !_hub.panelIsOnScreen));
    }

    [Theory]
    [InlineData(7999, 0, "7\u00A0999/8\u00A0000")]
    [InlineData(8000, 1, "8\u00A0000/20\u00A0000")]
    [InlineData(150000, 4, "150\u00A0000")]
    public void Power_points_earn_medals(int points, int medal, string text)
    {
        int[] thresholds = [8000, 20000, 50000, 150000];
        Assert.Equal((medal, text), (UIController.MedalOf(points, thresholds), UIController.PowerText(points, thresholds)));
    }
}
