/*
 * Runs lane fights in the game's scenes, or between two clients in one process, against a server
 * whose clock the tests turn. Begin goes through the lobby and ends up opposite the computer. Meet
 * pairs two OpponentSearch objects by hand, gives one connection to LaneSession and returns the
 * other search, so that a test can let the opponent leave or fall silent. Pass moves the shared
 * clock while it polls, and GameLoop.StepUntil serves where the game's own steps are enough.
 * Outcomes are read from the fight's Ending, from Gains and, after Synchronise, from PlayerData.
 */
using System.Numerics;
using System.Text.Json;
using messages;
using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules;
using Velmor.Rules.Definitions;
using Velmor.Rules.Entities;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;
using Velmor.Rules.Records;
using Velmor.Server;
using Zurazar;

namespace Velmor.EndToEnd.Tests;

/// <summary>Lane fights with all their lines, from the lobby to the counted result.</summary>
public sealed class LaneFightTests : GameWithServer
{
    public LaneFightTests()
    {
        // Game and server read one clock from here on. Pass relies on this: advancing ServerClock
        // must also age whatever the game measures by Time.Clock.
        Time.Clock = ServerClock;
        GameScenes.Register();
        SignIn();
    }

    /// <summary>
    /// The player is side 0, so a game over that names side 1 as loser is his victory. Starting
    /// with p points, the draw must end at p + 400 and the victory at p + 600.
    /// </summary>
    [Theory]
    [InlineData(MatchController.Draw, FightResult.DRAW, 400)]
    [InlineData(1, FightResult.WON, 600)]
    public void Who_finds_nobody_fights_the_computer_and_the_result_counts(int loser, FightResult result, int gain)
    {
        int points = PlayerData.GetValueForID(CounterIds.CounterPowerPoints);
        var fight = Begin(LaneFightKinds.Arena);
        Assert.True(GameLoop.StepUntil(() => fight.Phase == BattlePhase.Running));
        // The fight is kept going until one second beyond PowerPoints.ShortestSeconds, and only
        // then is its end forced.
        var fought = ServerClock.GetUtcNow().AddSeconds(PowerPoints.ShortestSeconds + 1);
        // The step of 0.016 seconds matches the 16 milliseconds that Pass adds to the clock after
        // each unmet check, so fight and clock keep the same pace.
        Assert.True(Pass(() =>
        {
            GameLoop.Step(0.016);
            PlayCards(fight, fight.Hand.Slots);
            return ServerClock.GetUtcNow() >= fought;
        }));
        Assert.Equal(LaneSide.Cards, LaneSession.Current!.ComputerUnits.Count);
        Assert.Empty(LaneSession.Current.ComputerUnits.Except(Garrison.GarrisonAvailableUnitIds));
        // At least one unit must be trained, or the comparison of levels below would only compare
        // zeros.
        Assert.Contains(Garrison.GarrisonAvailableUnitIds, static unit => UnitController.GetLevelForUnit(unit) > 0);
        Assert.All(Garrison.GarrisonAvailableUnitIds, static unit =>
        {
            int trained = UnitController.GetLevelForUnit(unit);
            // The first argument of LevelOf is the side. The player's own units must have exactly
            // their trained level, the computer's at least that.
            Assert.Equal((trained, true), (LaneSession.Current!.LevelOf(0, 0, unit), LaneSession.Current.LevelOf(1, 0, unit) >= trained));
        });

        // The ending is handed straight to the client as a network action instead of coming out of
        // the match, which lets the test choose the loser.
        fight.Take(NetworkAction.FromBytes(NetworkActionUtil.CreateGameOverAction(loser)));
        Assert.Equal(result, fight.Ending?.Result);
        var gains = Wait(PvpEnvironmentControll.instance!.Gains!);
        Assert.Equal(gain, Assert.Single(gains).Amount);
        Assert.True(GameLoop.StepUntil(() => PvpEnvironmentControll.instance!.EndGamePanel is not null));
        UiTest.Find<Button>("Statistics").Click();
        Assert.IsType<MatchStats>(Modals.Top).Close();
        UiTest.Find<ExitBtn>("Exit").BtnExitClicked();
        // Leaving by the exit must also clear the session. The points are compared only after the
        // following Synchronise, which brings in the server's count.
        Assert.True(GameLoop.StepUntil(static () => LaneSession.Current is null));
        Synchronise();
        Assert.Equal(points + gain, PlayerData.GetValueForID(CounterIds.CounterPowerPoints));
    }

    [Fact]
    public void Who_gives_up_before_a_gate_is_hit_has_lost_without_a_fight_and_reads_so()
    {
        var (points, fights) = (PlayerData.GetValueForID(CounterIds.CounterPowerPoints), PlayerData.GetValueForID(CounterIds.Fights));
        var fight = Begin(LaneFightKinds.Arena);
        Assert.True(GameLoop.StepUntil(() => fight.Phase == BattlePhase.Running));
        fight.Surrender();
        Assert.True(GameLoop.StepUntil(() => fight.Ending is { Result: FightResult.LOST }));
        // The gains do arrive here, but as an empty list, and neither the points nor the counter
        // of fights may move.
        Assert.Empty(Wait(PvpEnvironmentControll.instance!.Gains!));
        Synchronise();
        Assert.Equal((points, fights), (PlayerData.GetValueForID(CounterIds.CounterPowerPoints), PlayerData.GetValueForID(CounterIds.Fights)));
        using var statistics = JsonDocument.Parse(Wait(HttpClient.GetUnitStats()) ?? "");
        // The server's statistics still record a lost match, although the counter of fights stands
        // still.
        Assert.Equal(1, statistics.RootElement.GetProperty("match_lost").GetInt32());
        Assert.True(GameLoop.StepUntil(static () => UiTest.Has(Vars.read_lok("arena_surrender_early"))));
    }

    /// <summary>
    /// Two soups are held and one is picked. The arena leaves both; the village fight leaves 2 - 1
    /// = 1, although the test never throws the soup.
    /// </summary>
    [Theory]
    [InlineData(LaneFightKinds.Arena, 2)]
    [InlineData(LaneFightKinds.Village, 1)]
    public void The_arena_takes_no_spell(int kind, int left)
    {
        const int Soup = 6005;
        AtServer(static turn => turn.Player.Items[Soup] = 2);
        Synchronise();
        Wait(Decks.Init());
        Assert.True(Garrison.PickSpell(Soup));
        var fight = Begin(kind);
        // The session lists the soup for both kinds of fight, so the difference appears only once
        // the result has been settled.
        Assert.Equal([Soup], LaneSession.Current!.Spells);
        Assert.True(GameLoop.StepUntil(() => fight.Phase == BattlePhase.Running));
        // Side 1 is the computer's. Taking it out of the match ends the fight without a card being
        // played.
        SceneManager.FindComponent<LaneHost>()!.Match.Leave(1);
        Assert.True(GameLoop.StepUntil(() => fight.Ending is not null));
        // Waiting for the gains first makes sure that the server has settled the fight before
        // Synchronise reads the soups again.
        Wait(PvpEnvironmentControll.instance!.Gains!);
        Synchronise();
        Assert.Equal(left, PlayerData.GetValueForID(Soup));
    }

    [Fact]
    public void Whoever_attacks_somebody_meets_his_troops_and_settles_it_once()
    {
        List<bool> settled = [];
        // The launch is prepared before the lobby opens, and the session takes its enemies from
        // there: of the pairs (6104, 1) and (6101, 0) it keeps the first numbers in the same
        // order.
        var launch = FightLaunch.Begin(FightTypeEnum.AttackOnVillage, FightIds.Village);
        (launch.EnemyUnits, launch.Decided) = ([(6104, 1), (6101, 0)], settled.Add);
        var fight = Begin(LaneFightKinds.Village);
        Assert.Equal([6104, 6101], LaneSession.Current!.ComputerUnits);
        Assert.True(GameLoop.StepUntil(() => fight.Phase == BattlePhase.Running));
        SceneManager.FindComponent<LaneHost>()!.Match.Leave(1);
        Assert.True(GameLoop.StepUntil(() => fight.Ending is not null));
        // The list collects each call of Decided, so a second settlement would show as a second
        // entry. The launch must also have dropped the callback afterwards.
        Assert.Equal([true], settled);
        Assert.Null(launch.Decided);
    }

    /// <summary>Whoever plays as he is shown wins, and so does whoever has plans of his own.</summary>
    /// <param name="soups">How many he throws, each as soon as somebody is there who could eat it.</param>
    /// <param name="pause">Seconds for which he watches between two cards.</param>
    [Theory]
    [InlineData(1, 0, 0, 1, 2, 3, 4, 5)]
    [InlineData(0, 0, 5, 4, 3, 2, 1, 0)]
    [InlineData(10, 0, 2, 0, 1, 3, 4, 5)]
    [InlineData(0, 35, 3, 1, 2, 0, 4, 5)]
    public void The_first_one_goes_on_to_its_end_with_anybody(int soups, double pause, params int[] order)
    {
        var fight = Begin(FightIds.FirstGuidedFight);
        var (soup, display) = (fight.Hand.Spells[0], SceneManager.FindComponent<FightDisplay>()!);
        var cards = new Queue<int>(order);
        double next = 0;
        // While soups are left and a unit of his own stands on the field, the turn belongs to the
        // soup, even if it cannot be thrown yet. Cards come only when there is no such unit or no
        // soup left, which is why a first card can be played before the first soup.
        Assert.True(GameLoop.StepUntil(() =>
        {
            if (soups > 0 && display.Units.Values.FirstOrDefault(static unit => unit.IsOwn)?.Unit.Position is { } own)
            {
                var place = new Vector2(own.X, own.Z);
                if (soup.JudgeSpell(place) == CardVerdict.Fine)
                {
                    soup.CastSpell(place);
                    soups--;
                }
            }
            else if (fight.Now >= next && cards.TryPeek(out int card) && fight.Hand.Judge(card, new(-8, 0)) == CardVerdict.Fine)
            {
                // A card leaves the queue only when it has been judged fine, so a refused one is
                // tried again and the order holds. With a pause of 35, a card played at 10 puts
                // off the next until 45.
                fight.Hand.Play(cards.Dequeue(), new(-8, 0));
                next = fight.Now + pause;
            }
            return fight.Ending is not null;
        }));
        Assert.Equal(FightResult.WON, fight.Ending?.Result);
    }

    /// <summary>Both play in this program; all that they share is the server between them.</summary>
    [Fact]
    public void Two_players_meet_and_see_the_same_fight()
    {
        var other = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("the other's device")) ?? "");
        using var first = new OpponentSearch(MessageClient.Authorization, PlayerData.PlayerName);
        using var second = new OpponentSearch(TicketOf(other), other.username);
        Assert.True(Wait(first.Start()) && Wait(second.Start()));
        // Both searches have to be advanced in the same loop, because neither can become ready
        // without the other.
        Assert.True(Pass(() =>
        {
            first.Advance();
            second.Advance();
            return first.IsReady && second.IsReady;
        }));

        // Whoever runs the fight knows how far the other one has trained his units.
        int[] trained = [.. Vars.MetaUnitsD.Keys.Where(static unit => UnitController.GetLevelForUnit(unit) > 0)];
        // Without a trained unit the next comparison could pass with two empty sets and prove
        // nothing.
        Assert.NotEmpty(trained);
        Assert.Equal(trained.ToDictionary(static unit => unit, UnitController.GetLevelForUnit), second.OpponentLevels);

        // Opponent.Master is true for the search whose own side has to host. That one's HandOver
        // yields a server besides its client; the guest's server is ignored.
        var (host, guest) = first.Opponent!.Master ? (first, second) : (second, first);
        var (server, hostClient) = host.HandOver();
        var (_, guestClient) = guest.HandOver();
        using var _1 = server;
        using var _2 = hostClient;
        using var _3 = guestClient;
        var arena = Arena.Load(Path.Combine(GameResources.Folder, "arenas"), ArenaNames.For(FightTypeEnum.Arena, 0));
        // The test runs the match itself here, without LaneHost, and only Exchange drives it.
        // HasGuest tells it that side 1 is played by a person.
        var match = new MatchController(new() { FightId = 0, Arena = arena, Unit = Unit, Spell = _ => null, HasGuest = true }, server!);
        ToldFight[] fights = [See(0, hostClient), See(1, guestClient)];
        // Both sides send their eight cards before the match starts, but the match receives them
        // only when Exchange first polls the server.
        for (int side = 0; side < 2; side++)
            (side == 0 ? hostClient : guestClient)
                .SendReliable(NetworkActionUtil.CreatePlayerUnitsAction(side, [.. Enumerable.Repeat(CardTypeE.OrangeTankette, 8)]));
        match.Start();
        Assert.True(Pass(() =>
        {
            Exchange();
            foreach (var fight in fights)
                PlayCards(fight, fight.Hand.Slots);
            // Each fight counts the units of its own side as it was told of them, so three on both
            // sides show that orders reach the match and its news comes back.
            return fights.All(fight => fight.Statistics(fight.OwnSide).Sum(kind => kind.TimesSpawned) >= 3);
        }));
        // Side 1, the guest, gives up. The loop then waits until both have been told, since the
        // two must agree on one winner.
        fights[1].Surrender();
        Assert.True(Pass(() =>
        {
            Exchange();
            return fights.All(fight => fight.Ending is not null);
        }));
        Assert.Equal((FightResult.WON, FightResult.LOST), (fights[0].Ending!.Result, fights[1].Ending!.Result));

        // One turn of the whole line: the server's incoming actions are applied, the match makes
        // one step, and Flush sends the news before the clients are polled. Each fight then
        // advances by the same MatchController.Step, so that neither runs ahead of the match.
        void Exchange()
        {
            server!.PollEvents();
            foreach (var (side, action) in server.GetActions())
                match.Apply(side, action);
            match.StepOnce();
            server.Flush();
            foreach (var (fight, client) in fights.Zip([hostClient, guestClient]))
            {
                client.PollEvents();
                foreach (var (_, action) in client.GetActions())
                    fight.Take(action);
                fight.Advance(MatchController.Step);
            }
        }

        // A fight built here has no reference to the match. Its orders leave through SendReliable,
        // and its news comes in only through Take.
        ToldFight See(int side, NetworkClient client) => new(
            new() { FightId = 0, Arena = arena, OwnSide = side, Unit = Unit, Spell = _ => null, Deck = [.. Enumerable.Repeat(6104, 8)] },
            client.SendReliable);
    }

    [Fact]
    public void Who_waits_in_the_lobby_is_led_to_whoever_comes()
    {
        Wait(Decks.Init());
        int chosen = Garrison.GarrisonAvailableUnitIds.MinBy(UnitController.GetLevelForUnit);
        // The old choice is cleared first, so that the least trained unit is the only one picked
        // and must turn up as the session's first unit.
        Array.Clear(Garrison.selectedUnits);
        Garrison.PickUnit(chosen);
        var person = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("the other's device")) ?? "");
        using var other = new OpponentSearch(TicketOf(person), person.username);
        Assert.True(Wait(other.Start()));
        LobbyScene.Open(LaneFightKinds.Arena);
        Assert.True(Pass(() =>
        {
            // Nobody loses his patience, however long the lines take.
            GameLoop.Step(0);
            other.Advance();
            return other.IsReady && LaneSession.Current is not null;
        }));
        var session = LaneSession.Current!;
        // Exactly one of the two hosts: the game's session must hold a server just when the other
        // search is not the master.
        Assert.Equal((person.username, false, !other.Opponent!.Master), (session.OpponentName, session.SinglePlayer, session.Server is not null));
        Assert.Equal(chosen, session.Units[0]);
    }

    /// <summary>The server carries every word between the two. Without it neither can know how the other fares.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_wins_when_the_server_is_gone(bool isHost)
    {
        // The other line is kept open until the end of the test, so that only the loss of the
        // server can end the fight.
        using var other = Meet(isHost, out var fight);
        StopServer();
        Assert.True(Pass(fight));
        Assert.Equal((FightResult.DRAW, EndCause.LineBroke), (fight.Ending!.Result, fight.Ending.Cause));
        // Gains stays null here, unlike the empty list after an early surrender: a draw by a
        // broken line asks for no reward at all.
        Assert.Null(PvpEnvironmentControll.instance!.Gains);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_stays_has_won(bool isHost)
    {
        var other = Meet(isHost, out var fight);
        // Disposing the other search closes his line while the server still runs. The fight must
        // therefore count as won, with gains, and not as a broken line.
        other.Dispose();
        Assert.True(Pass(fight));
        Assert.Equal(FightResult.WON, fight.Ending!.Result);
        Assert.NotNull(PvpEnvironmentControll.instance!.Gains);
    }

    [Theory]
    [InlineData(true, FightResult.WON)]
    [InlineData(false, FightResult.DRAW)]
    public void Whoever_comes_and_never_begins_keeps_nobody_for_ever(bool isHost, FightResult result)
    {
        var (server, client) = Meet(isHost, out var fight).HandOver();
        using var _1 = server;
        using var _2 = client;
        // The other side's connections are polled, so his line stays alive, but he never sends his
        // cards. If the game hosts, it wins; if it is the guest, the fight ends in a draw. The
        // server is null when the other one is the guest.
        Assert.True(Pass(() =>
        {
            server?.PollEvents();
            client.PollEvents();
            GameLoop.Step(0.016);
            return fight.Ending is not null;
        }));
        Assert.Equal(result, fight.Ending!.Result);
    }

    /// <summary>What somebody else shows in the lobby: the server hands it to him with any answer.</summary>
    private static AuthorizationT TicketOf(SignInAnswer person)
    {
        // Asks as the other player, with his own jwt. GetValues throws if the ticket header is
        // missing and Single if it is repeated, so a bad answer fails here and not later in the
        // lobby.
        using var web = new System.Net.Http.HttpClient { DefaultRequestHeaders = { Authorization = new("Bearer", person.jwt) } };
        using var answer = Wait(web.GetAsync(HttpClient.Hostname + "api/user"));
        return MessageClient.AuthorizationOf(answer.Headers.GetValues(GameServer.TicketHeader).Single());
    }

    /// <summary>Takes the game into a fight with somebody else.</summary>
    /// <returns>The other one's line, on which he is until it ends.</returns>
    private OpponentSearch Meet(bool isHost, out ToldFight fight)
    {
        var other = GameJson.Read<SignInAnswer>(Wait(HttpClient.LoginAnonymous("the other's device")) ?? "");
        var first = new OpponentSearch(MessageClient.Authorization, PlayerData.PlayerName);
        var second = new OpponentSearch(TicketOf(other), other.username);
        Assert.True(Wait(first.Start()) && Wait(second.Start()));
        Assert.True(Pass(() =>
        {
            first.Advance();
            second.Advance();
            return first.IsReady && second.IsReady;
        }));
        // Which search hosts is known only after both are ready, so the game gets the one that
        // fits isHost. If the first is no master and a host is wanted, isFirst is false and the
        // second goes to the game.
        bool isFirst = first.Opponent!.Master == isHost;
        var (server, client) = (isFirst ? first : second).HandOver();
        LaneSession.Begin(new()
        {
            FightId = 0,
            Server = server,
            Client = client,
            Units = [6104],
            Spells = [],
            OpponentName = "",
            OpponentFace = "0",
            OpponentLevels = new Dictionary<int, int> { [6104] = 3 },
        });
        // The host plays side 0 and the guest side 1, so the opponent's level is asked for on the
        // other side. It must be the 3 given above.
        Assert.Equal(3, LaneSession.Current!.LevelOf(isHost ? 1 : 0, 0, 6104));
        SceneManager.LoadAsync(LaneFightScene.Name);
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<LaneClient>() is not null));
        fight = SceneManager.FindComponent<LaneClient>()!.Fight;
        return isFirst ? second : first;
    }

    /// <summary>Plays until a fight is over.</summary>
    private bool Pass(ToldFight fight) => Pass(() =>
    {
        GameLoop.Step(0.016);
        return fight.Ending is not null;
    });

    /// <summary>
    /// Gives every unit its level 0 values for the match and both clients alike; an unknown kind
    /// gives null instead of throwing.
    /// </summary>
    private static Unit_Conf? Unit(int kind) => Vars.MetaUnitsD.GetValueOrDefault(kind)?.AtLevel(0);

    /// <summary>Turns the clock of the game and the server together, no faster than the server's own thread can follow.</summary>
    private bool Pass(Func<bool> condition)
    {
        // At most 20,000 turns of 16 milliseconds, which is 320 seconds on the shared clock, after
        // which the caller's assertion gets false. The condition is checked before the clock
        // moves, so one that already holds costs no time.
        for (int i = 0; i < 20_000; i++)
        {
            if (condition())
                return true;
            ServerClock.Advance(TimeSpan.FromMilliseconds(16));
            Thread.Sleep(1);
        }

        return false;
    }

    private static void PlayCards(ToldFight fight, int most)
    {
        for (int slot = 0; slot < most; slot++)
        {
            // Each slot gets a row of its own: slot 0 lies at -3.5, slot 7 at 3.5. Side 0 plays at
            // x = -8 and side 1 at x = 8. A card that is refused is skipped until the next call.
            var place = new Vector2(fight.OwnSide == 0 ? -8 : 8, slot - 3.5f);
            if (fight.Hand.Judge(slot, place) == CardVerdict.Fine)
                fight.Hand.Play(slot, place);
        }
    }

    /// <summary>Goes through the lobby; nobody else is there.</summary>
    private static ToldFight Begin(int fight)
    {
        // The fight is returned as soon as its LaneClient exists, which may be before it is
        // running. Callers that need the running phase wait for it themselves.
        LobbyScene.Open(fight);
        Assert.True(GameLoop.StepUntil(() => SceneManager.FindComponent<LaneClient>() is not null));
        return SceneManager.FindComponent<LaneClient>()!.Fight;
    }
}
