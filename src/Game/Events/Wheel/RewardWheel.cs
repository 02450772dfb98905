using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Model;
using Velmor.Net;
using Velmor.Quests;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Records;
using Velmor.Ui;
using Zurazar;

namespace Velmor.Events;

/// <summary>The wheel of fortune on the home screen: its spins, and what it owes. The server draws; this fetches.</summary>
public sealed class RewardWheel(UIController hub) : Component
{
    private const int Place = 6;

    private IconButton? _button;
    private bool _isAsking;

    static RewardWheel() => GameLoop.OnReset(() => instance = null);

    /// <summary>The one of the present island.</summary>
    public static RewardWheel? instance { get => field.IfExists(); private set; }

    /// <summary>As the server had it last; nothing before the wheel is there.</summary>
    public WheelState? State { get; private set; }

    public int Spins => PlayerData.GetValueForID(TokenIds.TokenSpinWheel);

    /// <summary>0: there is a free spin for whoever comes.</summary>
    public int SecondsToFreeSpin => State is null ? int.MaxValue : Math.Max(0, State.next_spin - GameTime.GetEpochSeconds());

    /// <summary>Opens the wheel, on which a free spin may wait.</summary>
    public async Task OpenWheel()
    {
        if (!await Visit())
            return;
        var offers = GameJson.Read<ShopOfferState[]>(await HttpClient.ShopOffers() is { } answer && !answer.IsRefusal() ? answer : "[]");
        if (!this.Exists())
            return;
        FetchLeftovers().LogFailure();
        hub.Show(() => new WheelPanel(this, offers.FirstOrDefault(static state => state.offer.film == "rewardwheel")));
        if (PlayerData.GetValueForID(TokenIds.TokenOpenWheel) < 1)
            await QuestControllerNew.BuyToken(TokenIds.TokenOpenWheel);
    }

    /// <summary>Takes the free spin, if one is due.</summary>
    public async Task<bool> Visit()
    {
        if (_isAsking)
            return false;
        _isAsking = true;
        try
        {
            int before = State?.next_spin ?? 0;
            if (!Read(await HttpClient.VisitWheel()))
                return Refusal.Raise(Refusal.Server);
            if (State!.next_spin != before && this.Exists())
                UIController.SendNotificationAndroid(Vars.read_lok("rewards_panel_8"),
                    Vars.read_lok("fruit_wheel"), SecondsToFreeSpin, UIController.NotificationKind.Wheel);
            return true;
        }
        finally
        {
            _isAsking = false;
        }
    }

    /// <summary>Pays a spin; nothing when the server refuses, and then nothing turns.</summary>
    public async Task<WheelDraw?> Spin()
    {
        string? answer = await HttpClient.SpinWheel();
        if (answer.IsRefusal())
        {
            Refusal.Raise(Refusal.Server);
            return null;
        }
        var draw = GameJson.Read<WheelDraw>(answer);
        PlayerData.ReplaceResourcesWithNewAmount(TokenIds.TokenSpinWheel, draw.spins);
        if (this.Exists())
            return draw;
        // Nobody sees it turn any more. What it has won waits at the server, and an island that is yet to come asks for it by itself.
        instance?.FetchMissed().LogFailure();
        return null;
    }

    /// <summary>Fetches what was won and shows it. What the server does not hand out is not shown, and waits there for the next time.</summary>
    public async Task Fetch(params Item[] won)
    {
        var rewards = new List<GameEntity>();
        foreach (var item in won)
        {
            if ((await HttpClient.InsertReward(item.id, item.amount)).IsRefusal())
                continue;
            rewards.Add(new(item.id, item.amount));
        }
        if (rewards.Count < won.Length)
            Refusal.Raise(Refusal.Server);
        if (rewards.Count == 0)
            return;
        UIController.AtHome(home => home.SetNewCards("", rewards, pWait: false));
        await PlayerData.SyncEntitesWithServerData("wheel");
    }

    protected override void OnCreated() => instance = this;

    protected override void OnStarted() => InvokeLater("Look", Look, 0.5, repeatEvery: 1);

    private void Look()
    {
        if (PlayerQuests.StatusOf(QuestIds.FirstGeneral) != QuestStatusE.collected)
            return;
        if (_button is null)
        {
            _button = hub.Screen.Buttons.Offer(Place, $"{TokenIds.TokenSpinWheel}", Vars.read_lok("wheel"), ButtonKind.Lead, () => OpenWheel().LogFailure());
            _button.Name = GuideNames.Wheel;
            Greet().LogFailure();
        }
        _button.Badge = Spins + (SecondsToFreeSpin == 0 ? 1 : 0);
    }

    private async Task Greet()
    {
        await HttpClient.UntilCalm();
        string? answer = await HttpClient.GetWheel();
        // Whoever has been at the wheel meanwhile has his leftovers, and may have won what is still turning.
        if (State is null && Read(answer))
            await FetchLeftovers();
    }

    private async Task FetchMissed()
    {
        // Whoever is at the wheel gets it there the next time: what turns now counts as won already.
        if (hub.WindowOf<WheelPanel>() is null && Read(await HttpClient.GetWheel()) && hub.WindowOf<WheelPanel>() is null)
            await FetchLeftovers();
    }

    /// <summary>The game may have been closed while the wheel turned, or the line was bad.</summary>
    private Task FetchLeftovers()
    {
        var won = State!.won;
        State.won = [];
        return Fetch(won);
    }

    private bool Read(string? answer)
    {
        if (answer.IsRefusal())
            return false;
        State = GameJson.Read<WheelState>(answer);
        PlayerData.ReplaceResourcesWithNewAmount(TokenIds.TokenSpinWheel, State.spins);
        return true;
    }
}
