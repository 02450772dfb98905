/*
 * Plays whole duels in one process: a DuelHost that decides, and two Players that each run a
 * DuelFight as a player's program would. Everything between them passes through a Line that delays
 * and sometimes holds back messages. Step moves the simulated clock by one frame: wishes reach the
 * host, the host advances on its beat, its news goes out, and then both players advance. No real
 * time is involved and the seeds are fixed. The tests drive Step directly or through RunUntil and
 * compare what host and players believe.
 */
using System.Numerics;
using Velmor.Players;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;
using Zurazar;

namespace Velmor.Rules.Tests.Fight;

/// <summary>Fights between two players over lines as they are: late, and now and then stuck.</summary>
public sealed class DuelTests
{
    private const int Anna = 1001, Ben = 1002;
    private const float Frame = 1 / 60f;

    /// <summary>No figure is smaller.</summary>
    private const float SmallestFigure = 0.5f;

    private static GameContent Content => ContentFolder.Game;
    private static readonly Arena s_arena = Arena.Load(Path.Combine(ContentFolder.Path, "arenas"), DuelRules.ArenaName);
    private static readonly int[] s_cards = [6101, 6102, 6103, 6104, 6106, 6110, 6114, 6122];

    /// <summary>
    /// xUnit makes a new instance of the class for each test, so host, players and clock start
    /// afresh; only the arena and the cards are shared.
    /// </summary>
    private readonly DuelHost _host = new(Definitions, s_arena, new(Anna, s_cards, (int)SpellTypeE.Heal), new(Ben, s_cards, -1), seed: 5);
    private readonly Player[] _players = [new(0, Anna), new(1, Ben)];
    private double _now;
    private double _nextBeat;

    private static FightDefinitions Definitions => new(Content.Units, Content.Spells, Content.Fights);

    [Fact]
    public void Units_move_evenly_though_news_is_late_and_gets_stuck()
    {
        float farthest = 0, slowest = float.MaxValue;
        int still = 0, longestStill = 0;
        // The last seen place of each unit by SpawnId, one dictionary for each player's view.
        var before = new Dictionary<int, Vector3>[] { [], [] };
        while (_players.Any(player => player.Fight.Ending is null))
        {
            Assert.True(_now < DuelRules.Duration + 10);
            PlayWhatGoes();
            // The fight clock before the step, to measure how far one frame moves it.
            double shown = _players[0].Fight.Now;
            Step();
            if (_players[0].Fight.Phase == BattlePhase.Running)
            {
                // A pace of 1 means that the shown fight runs as fast as the simulated clock.
                float pace = (float)(_players[0].Fight.Now - shown) / Frame;
                slowest = MathF.Min(slowest, pace);
                // Counts frames in a row below a fifth of full pace; one faster frame starts the
                // count again.
                still = pace < 0.2f ? still + 1 : 0;
                longestStill = Math.Max(longestStill, still);
            }
            foreach (var (side, player) in _players.Index())
            {
                foreach (var unit in player.Fight.Units)
                {
                    // A unit seen for the first time has no earlier place, so its appearance does
                    // not count as a jump.
                    if (before[side].TryGetValue(unit.SpawnId, out var place))
                        farthest = MathF.Max(farthest, Vector3.Distance(place, unit.Position));
                    before[side][unit.SpawnId] = unit.Position;
                }
            }
        }
        // Makes sure that the line did get stuck, or the smooth movement below would prove
        // nothing.
        Assert.InRange(_players[0].Line.Stalls, 20, 1000);
        Assert.True(before[0].Count > 30, $"{before[0].Count} units");
        Assert.InRange(farthest, 0.01f, SmallestFigure);
        // Fourteen slow frames in a row, about 0.23 s, still pass.
        Assert.True(longestStill * Frame < 0.25f, $"everybody stood for {longestStill * Frame} s");
        // Each player sees the result from his own side, so the second one's is turned round
        // before they are compared.
        Assert.Equal(_players[0].Fight.Ending!.Result, _players[1].Fight.Ending!.Result switch
        {
            FightResult.WON => FightResult.LOST,
            FightResult.LOST => FightResult.WON,
            var draw => draw,
        });
    }

    [Fact]
    public void A_card_answers_at_once_and_comes_back_when_the_host_refuses_it()
    {
        var (fight, hand) = (_players[0].Fight, _players[0].Fight.Hand);
        RunUntil(() => fight.Phase == BattlePhase.Running);
        int slot = Enumerable.Range(0, 4).First(slot => hand.Card(slot)!.Energy <= hand.Energy);
        var (card, energy, next) = (hand.Card(slot)!, hand.Energy, hand.Next!.Kind);
        hand.Play(slot, new(-6, 0));
        // No Step lies between Play and this check, so energy, hand and units come from the
        // player's own program, before the host has heard of the card.
        Assert.Equal((energy - card.Energy, next, Math.Max(1, card.Count)), (hand.Energy, hand.Card(slot)!.Kind, fight.Units.Count()));
        int[] shown = [.. fight.Units.Select(unit => unit.SpawnId)];
        RunUntil(() => fight.Units.All(unit => unit.IsReady));
        // Once the units are ready they still have the ids they were shown with, so they were not
        // taken away and made again.
        Assert.Equal(shown, fight.Units.Select(unit => unit.SpawnId));
        Assert.NotNull(hand.Next);

        // This program believes in more than there is.
        fight.Take(Calls.EnergyTimer, "10_0_1111_0000_0");
        // Looks for a card dearer than what the first play left, with one energy to spare, so that
        // the host refuses it while the player's program lets it pass.
        slot = Enumerable.Range(0, 4).First(slot => hand.Card(slot)!.Energy > energy - card.Energy + 1);
        CardVerdict? refusal = null;
        // Keeps the verdict of the latest refusal; other events leave it as it was.
        fight.Happened += (in FightEvent happened) => refusal = happened.Kind == FightEventKind.CardRefused ? happened.Verdict : refusal;
        int kind = hand.Card(slot)!.Kind;
        hand.Play(slot, new(-6, 0));
        Assert.True(fight.Units.Count() > shown.Length);
        RunUntil(() => refusal is not null);
        // After the refusal the card is back in its slot and its units are gone, so the count is
        // that of the first play again.
        Assert.Equal((CardVerdict.NoEnergy, kind, shown.Length), (refusal, hand.Card(slot)!.Kind, fight.Units.Count()));
    }

    [Fact]
    public void Nobody_gets_more_than_the_rules_give_whatever_his_program_says()
    {
        RunUntil(() => _players[0].Fight.Phase == BattlePhase.Running);
        // With full energy, the refusals below cannot come from a lack of it.
        RunUntil(() => _players[0].Fight.Hand.Energy == FightSide.MaxEnergy);
        var hand = _players[0].Fight.Hand;
        int kind = hand.Card(0)!.Kind, order = 0;
        // Speaks to the host directly, past the player's program and the line. A string goes out
        // as it is, anything else as JSON. Each message gets the next order number unless again
        // repeats one.
        void Say(int side, Calls what, object payload, int? again = null) =>
            _host.Take(side, again ?? ++order, new(what, payload as string ?? GameJson.Write(payload)));
        CardDrop Drop(float x, int side = 0, int? unit = null, int slot = 0) => new(new(x, 0, 0), default, [side, unit ?? kind, slot, 9]);

        // Four wishes, each wrong in one way: beyond the open ground, absurdly far away, a unit
        // that is not among the cards, and a slot that does not exist.
        Say(0, Calls.CardWantCreateUnit, Drop(8));
        Say(0, Calls.CardWantCreateUnit, Drop(float.MaxValue));
        Say(0, Calls.CardWantCreateUnit, Drop(-6, unit: 6116));
        Say(0, Calls.CardWantCreateUnit, Drop(-6, slot: -7));
        foreach (string nonsense in new[] { "{", "null", "{}", """{"pos":null,"data":[0]}""", """{"data":[null]}""" })
        {
            foreach (var what in Enum.GetValues<Calls>())
            {
                // Surrender is left out here and tried on its own at the end.
                if (what != Calls.Surrender)
                    Say(0, what, nonsense);
            }
        }
        Assert.Equal(0, Spawned());

        // The payload names side 1, but player 0 sends it and the units appear on side 0: the host
        // goes by who speaks.
        Say(0, Calls.CardWantCreateUnit, Drop(-6, side: 1));
        int once = Spawned();
        Assert.InRange(once, 1, 9);
        int slot = Enumerable.Range(0, 4).First(slot => hand.Card(slot)!.Energy <= hand.Energy);
        // The card is affordable and its place is good, so only the repeated order number can keep
        // it from being played.
        Say(0, Calls.CardWantCreateUnit, Drop(-6, unit: hand.Card(slot)!.Kind, slot: slot), again: order);
        Say(0, Calls.CardWantCreateUnit, Drop(-6), again: 1);
        Assert.Equal(once, Spawned());

        // Orders to the other's units, and the other's surrender, are nobody else's.
        order = 0;
        float reached = First();
        Say(1, Calls.OrderToMove, new IntV3(1, new(-12, 0, 0)));
        RunUntil(() => true, 4);
        // Side 0's unit was told by side 1 to go to -12. After four seconds it must not have
        // fallen behind where it was.
        Assert.InRange(First(), reached, 12);
        Say(1, Calls.OrderToMove, """{"int1":1,"v3":{"x":1e30,"y":0,"z":0}}""");
        Say(1, Calls.Surrender, "0");
        // Neither player has the id 0, so this means that nobody has won.
        Assert.Equal(0, _host.Winner);

        float First() => _players[0].Fight.Units.First(unit => unit.Side == 0).Position.X;

        int Spawned()
        {
            // Waits a second for the news to travel, then counts on the other player's screen,
            // which shows only what the host passed on.
            RunUntil(() => true, 1);
            return _players[1].Fight.Units.Count(unit => unit.Side == 0);
        }
    }

    [Fact]
    public void Who_comes_back_sees_the_fight_as_it_stands()
    {
        while (_now < 60)
        {
            PlayWhatGoes();
            Step();
        }
        // Two seconds without new cards let what is under way arrive.
        RunUntil(() => true, 2);
        var back = new Player(0, Anna);
        // The shared news is taken out before the full account is read, so that later news follows
        // on from that account.
        _host.TakeNews();
        // Sent as of time 0, the account is long due by now and is read in the next step.
        back.Hear(_host.Everything(0), 0);
        back.Hear(_host.TakeOwnNews(0), 0);
        _players[0] = back;
        RunUntil(() => true, 2);
        var (here, there) = (back.Fight, _players[1].Fight);
        Assert.NotEmpty(here.Units);
        // Units are matched by the host's ids, and sorted, as the order in each program does not
        // matter.
        Assert.Equal(there.Units.Select(unit => unit.HostId).Order(), here.Units.Select(unit => unit.HostId).Order());
        Assert.Equal((there.Gate(0), there.Gate(1), there.Phase), (here.Gate(0), here.Gate(1), here.Phase));
        Assert.InRange(here.TimeLeft - there.TimeLeft, -1, 1);
        Assert.NotNull(here.Hand.Card(0));
    }

    /// <summary>
    /// Steps for at least the given seconds and then until isDone holds, which is not asked before.
    /// With a condition that is always true it simply waits. It fails after 100 simulated seconds
    /// instead of hanging.
    /// </summary>
    private void RunUntil(Func<bool> isDone, double atLeast = 0)
    {
        for (double end = _now + atLeast, limit = _now + 100; _now < end || !isDone();)
        {
            Assert.True(_now < limit);
            Step();
        }
    }

    private void Step()
    {
        _now += Frame;
        foreach (var (side, player) in _players.Index())
        {
            // Hands over the wishes that are due, in the order in which they were made; the line
            // never lets a later one overtake.
            while (player.Wishes.TryPeek(out var wish) && wish.Arrives <= _now)
            {
                player.Wishes.Dequeue();
                _host.Take(side, wish.Order, wish.Message);
            }
        }
        if (_now >= _nextBeat)
        {
            // Adding the beat, instead of counting from now, keeps frames that do not divide it
            // evenly from shifting the rhythm.
            _nextBeat += DuelRules.Beat;
            _host.Advance(DuelRules.Beat);
            // Taken once and given to both, while each side's own news is taken separately for it.
            string news = _host.TakeNews();
            foreach (var (side, player) in _players.Index())
            {
                player.Hear(news, _now);
                player.Hear(_host.TakeOwnNews(side), _now);
                // The end is told to each player once, after the news of the same beat.
                if (_host.Ending is not null && !player.HasEnd)
                {
                    player.HasEnd = true;
                    player.Hear(new RelayMessage(Calls.EndMatchData, GameJson.Write(new EndMatchData { winner_id = _host.Winner })).ToString(), _now);
                }
            }
        }
        foreach (var player in _players)
            player.Step(_now);
    }

    private void PlayWhatGoes()
    {
        foreach (var (side, player) in _players.Index())
        {
            for (int slot = 0; slot < 4; slot++)
            {
                var place = new Vector2(side == 0 ? -5 : 5, slot * 2 - 3);
                // Judged by what the player's program believes, so the host may still refuse the
                // card.
                if (player.Fight.Hand.Judge(slot, place) == CardVerdict.Fine)
                    player.Fight.Hand.Play(slot, place);
            }
        }
    }

    /// <summary>A line with 150 ms each way on which every twentieth packet is lost: what follows waits until it was sent again.</summary>
    private sealed class Line(ulong seed)
    {
        private const double Delay = 0.15;
        private const int LostOf = 20;

        private readonly FightRandom _random = new(seed);
        private double _free;

        public int Stalls { get; private set; }

        /// <summary>
        /// When a packet sent now gets through. Sent at 10.0 it arrives at 10.15; lost once, it
        /// takes 0.35 more and arrives at 10.50. One sent at 10.1 would be due at 10.25 but waits
        /// for 10.50 too, because _free never goes back.
        /// </summary>
        public double Arrival(double sent)
        {
            double arrives = sent + Delay;
            while (_random.Below(LostOf) == 0)
            {
                arrives += 2 * Delay + 0.05;
                Stalls++;
            }
            return _free = Math.Max(_free, arrives);
        }
    }

    private sealed class Player
    {
        private readonly Line _out;
        private readonly Queue<(double Arrives, string Text)> _news = [];
        private double _now;

        public Player(int side, int id)
        {
            (Line, _out) = (new((ulong)side + 3), new((ulong)side + 7));
            // Wishes are stamped with the time of the player's last Step and wait in the queue
            // until the test's Step hands them to the host.
            Fight = new(
                new()
                {
                    Definitions = Definitions,
                    Arena = s_arena,
                    OwnSide = side,
                    Player = id,
                    Cards = s_cards,
                    Spell = side == 0 ? (int)SpellTypeE.Heal : -1,
                },
                (kind, payload, order) => Wishes.Enqueue((_out.Arrival(_now), order, new(kind, payload))));
        }

        public DuelFight Fight { get; }
        public Line Line { get; }
        public bool HasEnd { get; set; }
        public Queue<(double Arrives, int Order, RelayMessage Message)> Wishes { get; } = [];

        public void Hear(string? text, double now)
        {
            // Null means that the host had nothing to tell; it takes no place on the line.
            if (text is not null)
                _news.Enqueue((Line.Arrival(now), text));
        }

        public void Step(double now)
        {
            _now = now;
            // News is read before the fight advances, so the frame already shows it.
            while (_news.TryPeek(out var next) && next.Arrives <= now)
                Read(_news.Dequeue().Text);
            Fight.Advance(Frame);
        }

        /// <summary>
        /// Opens bulk messages part by part, calling itself for each. Any other kind must be one
        /// that DuelFight says it understands. Text that does not parse fails the test here.
        /// </summary>
        private void Read(string text)
        {
            var message = RelayMessage.Parse(text)!.Value;
            if (message.Kind != Calls.Bulk)
            {
                Assert.Contains(message.Kind, DuelFight.Told);
                Fight.Take(message.Kind, message.Payload);
                return;
            }
            foreach (string part in GameJson.Read<string[]>(message.Payload))
                Read(part);
        }
    }
}
