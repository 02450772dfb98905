/*
 * Plays the island with seeded random presses, each repeated in quick succession, while the
 * answers come late, and then checks that no press took more than the screen showed and that none
 * was paid twice. Note runs on a press and puts a PressMade into s_press, which travels with the
 * requests that follow. NoteWhatItTakes compares the purse before and after such a request and
 * charges the loss to that press. Faults judges the collected presses at the end. Both handlers
 * have to be in place before the first press, and Press clears s_press after each one.
 */
using System.Net.Http;
using System.Text.RegularExpressions;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Events;
using Velmor.Fight;
using Velmor.Island;
using Velmor.Market;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Quests;
using Velmor.Rules.Village;
using Velmor.Ui;
using Velmor.World;
using Zurazar;
using HttpClient = Zurazar.HttpClient;

namespace Velmor.EndToEnd.Tests;

/// <summary>
/// The same by somebody in a hurry on a slow line: he presses again and again, by mouse and by keyboard, and the island is
/// loaded anew while answers are on their way.
/// </summary>
public sealed partial class WildClicksTests
{
    /// <summary>
    /// Furnish unlocks both plots but builds only on the second, so the first is open to whatever
    /// the presses start there.
    /// </summary>
    private const int Plot = 5018, KitchenPlot = 5019;

    /// <summary>Seconds that an answer takes at most.</summary>
    private const double Slowness = 0.4;

    /// <summary>Seconds after which somebody has seen what the button offers by now, and means it.</summary>
    private const double Look = 0.6;

    /// <summary>Hourglasses are turned one after the other; only a double click means one.</summary>
    private const double DoubleClick = 0.35;

    /// <summary>Seconds after which whoever leaves the island is gone.</summary>
    private const double Departure = 4;

    /// <summary>What led to a request goes with it, however late it is sent.</summary>
    private static readonly AsyncLocal<PressMade?> s_press = new();

    private static readonly int[] s_things = [211, 250, 6101, 6104, 6005, 1006, 405, 7005];

    /// <summary>
    /// In the order of pressing, with those that took nothing among them; Faults skips these.
    /// </summary>
    private readonly List<PressMade> _presses = [];
    /// <summary>
    /// Takes the blame for what is spent without a press. It has neither a currency nor numbers, so
    /// Showed is false for whatever it took and Faults reports it.
    /// </summary>
    private readonly PressMade _nobody = new(0, 0, "nobody", null, null, []);
    /// <summary>
    /// The scene that EnterHome saw last. If another one is current, a press has led away.
    /// </summary>
    private Scene? _home;
    /// <summary>
    /// Raised once for each call of PressAgainAndAgain, so it starts at 1 for real presses and 0 is
    /// left to _nobody.
    /// </summary>
    private int _turn;

    /// <summary>Others can be named by a variable, to look for faults longer than each run has time for.</summary>
    public static TheoryData<int> Seeds => [.. (Environment.GetEnvironmentVariable("WILD_CLICKS") ?? "21 22").Split(' ').Select(int.Parse)];

    /// <summary>
    /// In each of the 120 rounds he returns home if he was led away, opens something if no panel is
    /// up, and presses one button several times; now and then the island is reloaded or time
    /// passes.
    /// </summary>
    [Theory]
    [MemberData(nameof(Seeds))]
    public void Who_presses_again_pays_once_and_no_more_than_the_button_showed(int seed)
    {
        var random = new Random(seed);
        HttpClient.AnswerWith(new LateAnswers(seed, Slowness) { Serve = NoteWhatItTakes });
        Furnish();
        // Furnishing costs something too, and no press led to it, so it was charged to _nobody.
        // Without this line Faults would report it.
        _nobody.Taken.Clear();
        // The server's clock moves with the frames, so waiting in the test takes as long for the
        // server as for the player.
        GameLoop.FrameStarting += () => ServerClock.Advance(TimeSpan.FromSeconds(Time.UnscaledDelta));
        UiRoot.WidgetPressed += Note;
        // Whoever is led away is back at once.
        foreach (string elsewhere in (string[])[WorldMapScene.Name, FightScene.Name])
            SceneManager.Register(elsewhere, static _ => { });
        for (int i = 0; i < 120; i++)
        {
            if (_home is null || SceneManager.Current != _home)
                EnterHome();
            if (!UIController.uic!.panelIsOnScreen)
            {
                // The 0.8 seconds after it are twice the longest delay of one answer, so a panel
                // that waits for an answer has time to come up.
                OpenSomething(random);
                UiTest.Wait(0.8);
            }
            // The ways out of the island lead into fights.
            var buttons = UiTest.Shown.Where(static widget => CanBePressed(widget) && widget.Parent is not HomeButtons).ToList();
            // Buttons that cost or buy something. If there are any, half of the rounds choose
            // among these alone, so paying is tried more often than mere chance would have it.
            var offers = buttons.OfType<Button>().Where(static button => button is { Price: not null } or { Buys: not null }).ToList();
            if (buttons.Count > 0)
                PressAgainAndAgain(offers.Count > 0 && random.Next(2) == 0 ? offers[random.Next(offers.Count)] : buttons[random.Next(buttons.Count)], random);
            // About one round in twenty reloads the island right after the presses, while their
            // answers may still be on their way.
            if (random.Next(20) == 0)
                EnterHome();
            if (random.Next(12) == 0)
                Pass(random.Next(300));
            UiTest.Wait(random.NextDouble() * 0.6);
        }
        // The last press may have led away, which takes its time.
        do
        {
            // Repeated until home is still the current scene after the whole of Departure; only
            // then are the results compared.
            EnterHome();
            UiTest.Wait(Departure);
            Pass(1);
        }
        while (SceneManager.Current != _home);
        string[] faults = [.. Faults()];
        Assert.True(faults.Length == 0, string.Join('\n', faults));
        Compare();
    }

    /// <summary>Something of everything, so that there is much to press.</summary>
    private void Furnish()
    {
        // The gifts are made at the server; the call of Synchronise that follows comes before
        // anything is built with them.
        AtServer(static turn =>
        {
            var player = turn.Player;
            (player.Rubies, player.SkillPoints) = (4000, 9);
            // The keys are copied into an array first, because the loop writes to the same
            // dictionary.
            foreach (int item in player.Items.Keys.Where(static item => EntityKinds.Of(item) is ItemTypeE.RESOURCE or ItemTypeE.PRODUCT).ToArray())
                player.Items[item] += item == EntityIds.Gold ? 3000 : 30;
            foreach (var (item, amount) in new[]
            {
                (6101, 60), (6104, 30), (6005, 4), (250, 12), (251, 3), (270, 5), (273, 9), (401, 3), (403, 1), (405, 2), (409, 1),
                (3010, 172), (3011, 160), (3102, 3), (3103, 3), (3601, 3), (3603, 1), (3605, 2),
            })
                player.Items[item] = player.Items.GetValueOrDefault(item) + amount;
            player.Quests[QuestIds.Harbour] = new() { Collected = true };
        });
        Do(Village.Synchronise("test"));
        // The order matters: a plot has to be unlocked before the kitchen is built on it, and
        // there must be a building before its work can be finished.
        Do(PlayerData.UnlockSlots([Plot, KitchenPlot]));
        Assert.True(Do(Village.CreateBuilding(BuildingIds.SpellKitchen, KitchenPlot)));
        Assert.True(Do(At(KitchenPlot).FinishWork()));
        Do(ShipHandler.CreateShip());
    }

    /// <summary>
    /// Loads the island until its UIController is there, and quiets quests, guide and lessons,
    /// which has to be done again after each load.
    /// </summary>
    private void EnterHome()
    {
        // Another scene may be on its way, and come after this one, also in its first moments.
        do
        {
            ShowHome();
            if (QuestControllerNew.controller is not { } quests)
                continue;
            quests.Enabled = false;
            Guide.Current?.Stop();
            SceneManager.Find("Lessons")!.Active = false;
            UiTest.Wait(0.1);
        }
        while (UIController.uic is null);
        UIController.uic.NpcClose();
        // Taken only after the loop, so it is the scene that was current at the end and not one
        // that was replaced meanwhile.
        _home = SceneManager.Current;
    }

    /// <summary>
    /// Needs a loaded island, as the controllers are used without a check. Of the 22 numbers drawn,
    /// 0 to 13 belong to the cases and the other 8 go to the default, which hits a random unlocked
    /// slot.
    /// </summary>
    private static void OpenSomething(Random random)
    {
        var hub = UIController.uic!;
        var island = CameraClickOnObject.cameraClickOnObject!;
        switch (random.Next(22))
        {
            case 0:
                hub.SkillTreePanOn();
                break;
            case 1:
                hub.OpenShop!((ShopPage)random.Next(4));
                break;
            case 2:
                SceneManager.FindComponent<IslandChests>()!.Show();
                break;
            case 3:
                hub.OpenDaily?.Invoke();
                break;
            case 4:
                RewardWheel.instance!.OpenWheel().LogFailure();
                break;
            case 5:
                hub.Show<MarketPanel>();
                break;
            case 6:
                hub.Show<CabinetPanel>();
                break;
            case 7:
                SceneManager.FindComponent<OwnBerth>()!.Press();
                break;
            case 8:
                Ways.Explain(s_things[random.Next(s_things.Length)]);
                break;
            case 9:
                var samuel = new TradeShipTwo(TraderType.food);
                hub.Show(() => samuel.CreatePanel(hub));
                break;
            case 10 or 11:
                var mike = new TraderMike();
                Wait(mike.Ask());
                // Moves the departure to an hour and a half from now, whatever the answer said,
                // before the panel is made from the visit.
                mike.Visit!.departure_time = GameTime.GetEpochSeconds() + 5400;
                hub.Show(() => mike.CreatePanel(hub));
                break;
            case 12 or 13:
                island.OpenPopUp(At(SlotIds.Garrison));
                break;
            default:
                var slots = Village.slots.Where(static slot => slot.IsUnlocked).ToList();
                island.HitSorter(slots[random.Next(slots.Count)].Node);
                break;
        }
    }

    /// <summary>
    /// Presses once and then up to three times more, less than half a second apart, all in one
    /// turn. The place is fixed before the first press, so later clicks hit whatever stands there
    /// by then.
    /// </summary>
    private void PressAgainAndAgain(Widget widget, Random random)
    {
        _turn++;
        var place = UiTest.Middle(widget);
        bool isByKey = random.Next(3) == 0;
        // Tab is pressed at most 60 times to bring the focus to the widget. If it does not get
        // there, the first press is made by mouse instead.
        for (int i = 0; isByKey && i < 60 && !widget.IsFocused; i++)
            UiTest.Press(Key.Tab);
        Press(isByKey && widget.IsFocused, place);
        for (int more = random.Next(4); more > 0; more--)
        {
            UiTest.Wait(random.NextDouble() * 0.5);
            // One repeat in four changes from mouse to keyboard or back; Enter then goes to
            // whatever has the focus.
            Press(random.Next(4) == 0 ? !isByKey : isByKey, place);
        }
    }

    private static void Press(bool isByKey, SKPoint place)
    {
        if (isByKey)
        {
            UiTest.Press(Key.Enter);
        }
        else
        {
            UiTest.Send(InputKind.PointerDown, place);
            GameLoop.Step();
            UiTest.Send(InputKind.PointerUp, place);
        }
        // What the press has started keeps its own value, since an AsyncLocal flows along with
        // asynchronous work. Clearing it here keeps the requests of the next frames from being
        // charged to this press.
        s_press.Value = null;
        GameLoop.Step();
    }

    /// <summary>
    /// Keeps what the screen offered at the moment of the press, as prices may change before the
    /// request is served. A widget that is no button has no price and is judged by the numbers on
    /// the screen.
    /// </summary>
    private void Note(Widget widget)
    {
        var button = widget as Button;
        _presses.Add(s_press.Value = new(_turn, Time.RealNow, $"{widget.Name} \"{button?.Text}\"", button?.PriceIcon, button?.Price,
            [.. UiTest.Texts.SelectMany(static text => Amounts().Matches(text)).Select(static match => int.Parse(Spaces().Replace(match.Value, "")))]));
    }

    /// <summary>
    /// Wraps the serving of each request. A GET is passed on unmeasured; for others the purse is
    /// read before and after.
    /// </summary>
    private async Task NoteWhatItTakes(HttpRequestMessage request, Func<Task> serve)
    {
        if (request.Method == HttpMethod.Get)
        {
            await serve().ConfigureAwait(false);
            return;
        }
        var before = await AskForPurse().ConfigureAwait(false);
        await serve().ConfigureAwait(false);
        var after = await AskForPurse().ConfigureAwait(false);
        // Only what became less is noted: 500 before and 380 after gives 120. An item missing
        // afterwards counts as 0, so it was taken whole.
        foreach (var (item, amount) in before.Where(held => held.Value > after.GetValueOrDefault(held.Key)))
            (s_press.Value ?? _nobody).Taken.Add((item, amount - after.GetValueOrDefault(item), request.RequestUri!.AbsolutePath));
    }

    /// <summary>
    /// Goes through the presses that took something, in order. Two of them in one turn are a fault
    /// if they are closer than the later one's LeastPause: 0.4 seconds apart is enough for
    /// hourglasses, but not for a purchase.
    /// </summary>
    private IEnumerable<string> Faults()
    {
        var last = _nobody;
        foreach (var press in _presses.Prepend(_nobody).Where(static press => press.Taken.Count > 0))
        {
            if (press.Taken.Exists(taken => !press.Showed(taken.Item, taken.Amount)))
                yield return $"More than it showed: {press}";
            if (press.Turn == last.Turn && press.At - last.At < press.LeastPause)
                yield return $"Twice: {last}, then {press}";
            last = press;
        }
    }

    /// <summary>
    /// Reads groups of three digits as one number: "4 000" is matched whole and becomes 4000 once
    /// Spaces has removed the gap.
    /// </summary>
    [GeneratedRegex(@"\d+(\s\d{3})*")]
    private static partial Regex Amounts();

    [GeneratedRegex(@"\s")]
    private static partial Regex Spaces();

    /// <param name="Turn">Quick presses of one turn were meant as one.</param>
    /// <param name="Numbers">All that stood on the screen: some prices stand beside their button.</param>
    private sealed record PressMade(int Turn, double At, string Name, string? Currency, long? Price, int[] Numbers)
    {
        /// <summary>A building that is paid for may hand over some gold in the same moment.</summary>
        private const int Income = 100;

        /// <summary>
        /// Filled while requests are served, thus after the press was recorded; one press may lead
        /// to several entries.
        /// </summary>
        public List<(int Item, int Amount, string Route)> Taken { get; } = [];

        /// <summary>
        /// The short pause holds only if everything taken was a speed-up. An empty list would pass
        /// as well, but Faults asks only presses that took something.
        /// </summary>
        public double LeastPause => Taken.TrueForAll(static taken => SpeedUps.MinutesOf(taken.Item) > 0) ? DoubleClick : Look;

        /// <summary>
        /// If the button's own price is in this item, the price is the limit. Otherwise a number on
        /// the screen has to match: exactly, or for gold up to 99 above the amount. With 250 on the
        /// screen, 160 gold taken is accepted and 140 is not.
        /// </summary>
        public bool Showed(int item, int amount) => Currency == $"{item}" && Price is { } price
            ? amount <= price
            : Numbers.Any(number => number >= amount && number < amount + (item == EntityIds.Gold ? Income : 1));

        public override string ToString() => $"{Name} for {Price} of {Currency} at {At:F2} s took {string.Join(' ', Taken)}";
    }
}
