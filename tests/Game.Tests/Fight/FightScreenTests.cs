using System.Numerics;
using SkiaSharp;
using Velmor.Engine;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Tests.Ui;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.Fight.Scenery;
using Velmor.Gallery;
using Velmor.Model;
using Velmor.Players;
using Velmor.Rules.Fight;
using Velmor.Ui;

namespace Velmor.Game.Tests.Fight;

/// <summary>A fight as a player meets it: cards and spells are dragged with the pointer, the rest is read from the screen.</summary>
public sealed class FightScreenTests : IDisposable
{
    private static readonly int[] s_deck = [6104, 6101, 6110, 6105, 6114, 6102];
    private readonly List<string> _errors = [];

    public FightScreenTests()
    {
        _ = ContentFolder.Game;
        GameLoop.Reset();
        FightGallery.UseOwnContent();
        SceneManager.Register("LoginNew", _ => { });
        SceneManager.Register(FightScene.Name, FightScene.Build);
        Log.Written += Remember;
    }

    private static Ph_SinglePlayerMatchController Match => Ph_SinglePlayerMatchController.instance!;

    private static Battle Battle => Match.Battle!;

    private static Ph_SinglePlayerDeckHandler Hand => PvpEnvironmentControll.instance!.Hand;

    public void Dispose()
    {
        Log.Written -= Remember;
        GameLoop.Reset();
        Assert.Empty(_errors);
    }

    [Fact]
    public void A_card_dropped_on_the_field_brings_its_unit_at_once_and_makes_room_for_the_next()
    {
        Start();
        int energy = Battle.Side(0).Energy, next = Hand.myDeck!.Next;
        UiTest.Drag(UiTest.Middle(Hand.CardOn(0)!), OnScreen(new(-5, 0)));
        var unit = Assert.Single(Battle.Units.ToArray(), unit => unit.Side == 0);
        Assert.Equal(6104, unit.Kind);
        Assert.True(Vector2.Distance(unit.Ground, new(-5, 0)) < 0.3f, $"it stands at {unit.Ground}");
        Assert.Contains(Visuals, visual => visual.spawnedId == unit.SpawnId);
        Assert.Equal(energy - Battle.Definitions.Unit(6104, 2).Energy, Battle.Side(0).Energy);
        Assert.Equal(next, Hand.CardOn(0)!.cardId);
    }

    /// <summary>Who clicks the window's cross twice, or once more after his no, has not said yes.</summary>
    [Fact]
    public void Closing_the_window_is_asked_about_until_somebody_insists()
    {
        Start();
        Assert.Equal((false, false), (MayClose(0), MayClose(0.6)));
        UiTest.Wait(0.5);
        UiTest.Click("No");
        Assert.Equal((false, true), (MayClose(0), MayClose(2)));

        static bool MayClose(double after)
        {
            UiTest.Wait(after);
            return ClosingQuestion.MayClose(static () => { });
        }
    }

    [Fact]
    public void A_minimised_window_lets_the_computer_wait()
    {
        Start();
        UiTest.Wait(1);
        GameLoop.SetPaused(true);
        GameLoop.Step();
        double now = Battle.Now;
        UiTest.Wait(30);
        Assert.Equal(now, Battle.Now);

        GameLoop.SetPaused(false);
        UiTest.Wait(1);
        Assert.InRange(Battle.Now - now, 0.8, 1.1);

        // Whoever is taken out of the fight meanwhile, say by a lost connection, finds no island that stands still.
        GameLoop.SetPaused(true);
        GameLoop.Step();
        SceneManager.Load("LoginNew");
        UiTest.Wait(0.2);
        now = Time.Now;
        UiTest.Wait(1);
        Assert.InRange(Time.Now - now, 0.8, 1.1);
    }

    [Fact]
    public void A_refusal_is_told_without_an_island()
    {
        Start();
        Refusal.Raise(Refusal.Server);
        Refusal.Raise(Refusal.Rubies);
        UiTest.Wait(0.5);

        Assert.Single(UiTest.Shown.OfType<RefusalPanel>());
    }

    [Theory]
    [InlineData(900, 600)]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void Both_gates_are_in_sight_in_every_window(int width, int height)
    {
        Start();
        Screen.Size = new(width, height);
        UiTest.Wait(1);
        foreach (int side in new[] { 0, 1 })
        {
            var gate = Camera.Main!.WorldToScreen(SceneManager.FindComponent<FightDisplay>()!.GateMiddle(side));
            Assert.InRange(gate.X, width * 0.03f, width * 0.97f);
            Assert.InRange(gate.Y, 0, height);
        }
        Screen.Size = new(1280, 720);
    }

    [Fact]
    public void Figures_in_a_heap_step_aside_and_fight_where_they_stood()
    {
        Start();
        for (int i = 0; i < 3; i++)
            Battle.Spawn(0, 6110, 3, new(-6, 0));
        UiTest.Wait(2);
        var heap = Visuals.Where(static visual => visual.IsOwn).ToArray();
        Assert.Equal(3, heap.Length);
        Assert.Contains(heap, static visual => visual.Aside.Length() > 0.05f);
        Assert.All(heap, static visual =>
        {
            var (drawn, real) = (visual.Node.Position, visual.Unit.Position);
            Assert.InRange(Vector2.Distance(new(drawn.X, -drawn.Z), new(real.X, real.Z)), 0, 0.7f);
        });
    }

    [Theory]
    [InlineData(8, 0, 10, "fight_drop_far")]
    [InlineData(0.2f, 0, 10, "fight_drop_blocked")]
    [InlineData(-5, 0, 1, "fight_drop_energy")]
    public void A_refused_card_says_why_and_stays(float x, float z, int energy, string reason)
    {
        Start();
        Battle.SetEnergy(0, energy);
        var card = Hand.CardOn(0);
        UiTest.Drag(UiTest.Middle(card!), OnScreen(new(x, z)));
        Assert.True(UiTest.Has(Vars.read_lok(reason)), string.Join(" | ", UiTest.Texts));
        Assert.Equal((energy, card), (Battle.Side(0).Energy, Hand.CardOn(0)));
        Assert.DoesNotContain(Battle.Units.ToArray(), unit => unit.Side == 0);
    }

    [Fact]
    public void A_spell_needs_somebody_in_its_circle_and_then_time_to_return()
    {
        Start();
        var card = phSpellCardMover.instance!;
        Assert.Equal(0, card.SelfAndDescendants().OfType<Card>().First().Cost);
        UiTest.Drag(UiTest.Middle(card), OnScreen(new(3, 2)));
        Assert.Equal(0, card.spellTimer);
        Assert.True(UiTest.Has(Vars.read_lok("fight_spell_nobody")));

        Battle.Spawn(1, 6110, 3, new(3, 2));
        UiTest.Drag(UiTest.Middle(card), OnScreen(new(3, 2)));
        Assert.InRange(card.spellTimer, 1, Vars.MetaSpellsD[6015].cooldown);
        Assert.False(phSpellCardMover.isDraggingSpell);
    }

    [Fact]
    public void A_unit_goes_where_it_is_dragged_while_the_view_stands_still()
    {
        Start();
        var unit = Battle.Spawn(0, 6110, 3, new(-6, 2));
        UiTest.Wait(1.2);
        var view = PvPCameraDragControll.instance!;
        float before = view.target;
        var from = OnScreen(unit.Ground) - new SKPoint(0, 15);
        DragWorld(from, OnScreen(new(-9, -3)));
        UiTest.Wait(3);
        Assert.True(Vector2.Distance(unit.Ground, new(-9, -3)) < 1.5f, $"it stands at {unit.Ground}");
        Assert.Equal(before, view.target);
    }

    [Theory]
    [InlineData(6110, false)]
    [InlineData(6109, true)]
    public void Only_who_flies_can_be_sent_over_a_river(int kind, bool goes)
    {
        Start();
        var unit = Battle.Spawn(0, kind, 3, new(-6, 2));
        UiTest.Wait(1.2);
        var picture = Visuals.First(visual => visual.spawnedId == unit.SpawnId);
        DragWorld(SceneManager.FindComponent<FightDisplay>()!.ToInterface(picture.Middle), OnScreen(Vector2.Zero));
        Assert.Equal(goes, unit.IsUnderMoveOrder);
    }

    [Fact]
    public void A_unit_that_is_sent_against_a_flyer_out_of_its_reach_goes_to_where_he_is()
    {
        Start();
        var (unit, flyer) = (Battle.Spawn(0, 6110, 3, new(-6, 2)), Battle.Spawn(1, 6109, 3, new(6, 2)));
        UiTest.Wait(1.2);
        var target = Visuals.First(visual => visual.spawnedId == flyer.SpawnId);
        DragWorld(OnScreen(unit.Ground) - new SKPoint(0, 15), SceneManager.FindComponent<FightDisplay>()!.ToInterface(target.Middle));
        Assert.True(unit.IsUnderMoveOrder);
        Assert.False(unit.IsUnderAttackOrder);
    }

    [Fact]
    public void A_fight_that_is_decided_elsewhere_is_played_from_the_right_and_may_refuse_late()
    {
        SceneManager.Load(FightScene.Name);
        GameLoop.Step();
        var fight = new DistantFight();
        FightScene.Show(fight, new("Quince", "3501"));
        UiTest.Wait(1);
        fight.Bring(7, side: 1, 6110, new(5, 2));
        fight.Bring(8, side: 0, 6110, new(-5, 2));
        // News of a unit that nobody has heard of.
        fight.Tell(new(FightEventKind.UnitHit, 0, Unit: 99, Amount: 5));
        UiTest.Wait(0.2);
        Assert.Equal([(7, true), (8, false)], Visuals.Select(unit => (unit.spawnedId, unit.IsOwn)).Order());

        var card = Hand.CardOn(0);
        UiTest.Drag(UiTest.Middle(card!), OnScreen(new(5, 0)));
        DragWorld(OnScreen(new(5, 2)) - new SKPoint(0, 15), OnScreen(new(-5, 2)) - new SKPoint(0, 15));
        Assert.Equal(["play 0", "attack 8"], fight.Wishes);
        Assert.Equal(card, Hand.CardOn(0));
        Assert.False(UiTest.Has(Vars.read_lok("fight_drop_energy")));
        fight.Tell(new(FightEventKind.CardRefused, 1, Id: 0, Verdict: CardVerdict.NoEnergy));
        Assert.True(UiTest.Has(Vars.read_lok("fight_drop_energy")));

        fight.End(FightResult.WON);
        UiTest.Wait(3);
        Assert.True(UiTest.Has(Vars.read_lok("fight_won_title")));
    }

    [Fact]
    public void Who_gives_up_loses_his_gate()
    {
        Start();
        Match.PlayerSurrender();
        GameLoop.Step();
        Assert.Equal([true, false], SceneManager.FindComponent<FightDisplay>()!.Field.Gates.Select(static gate => gate.Broken));
    }

    [Fact]
    public void Who_loses_the_same_fight_again_and_again_hears_something_else_each_time()
    {
        Start();
        string?[] advice = [.. Enumerable.Range(0, 4).Select(static _ =>
        {
            LostFights.Count(9401, FightResult.LOST);
            return LostFights.Advice(Battle);
        })];
        Assert.All(advice[..2], Assert.Null);
        Assert.Equal(2, advice[2..].OfType<string>().Distinct().Count());
        LostFights.Count(9503, FightResult.WON);
        Assert.NotNull(LostFights.Advice(Battle));
        LostFights.Count(9401, FightResult.WON);
        Assert.Null(LostFights.Advice(Battle));
    }

    [Fact]
    public void Who_loses_to_one_after_another_is_helped_as_well()
    {
        Start();
        foreach (int fight in new[] { 9601, 9503, 9401 })
        {
            Assert.Null(LostFights.Advice(Battle));
            LostFights.Count(fight, FightResult.LOST);
        }
        Assert.NotNull(LostFights.Advice(Battle));
        Match.PlayerSurrender();
        UiTest.Wait(4);
        Assert.True(UiTest.Has(Vars.read_lok("fight_surrender_early")), "whoever flees at once hears what that costs");
    }

    [Fact]
    public void Statistics_sum_up_the_own_troops_and_no_gate()
    {
        Start();
        Assert.True(Battle.PlayCard(0, 0, new(-5, 0)));
        UiTest.Wait(5);
        var own = Assert.Single(Battle.Side(0).Statistics.Values);
        (own.DamageDealt, own.DamageTaken) = (345.6f, 12.9f);
        Match.BaseGetHit(100, 0);
        new MatchStats(Battle, 75).Open();
        Assert.Equal(("01:15", "345", "12"), (Figure("stats_length"), Figure("stats_dealt"), Figure("stats_taken")));

        static string Figure(string fact) => ((Row)UiTest.Find<Label>(Vars.read_lok(fact)).Parent!).Children.OfType<Label>().Last().Text;
    }

    [Fact]
    public void The_end_is_told_once_and_leads_home()
    {
        Start();
        var results = new List<FightResult>();
        Match.Decided += results.Add;
        Match.BaseGetHit(100000, 1);
        Match.PlayerSurrender();
        UiTest.Wait(1.8);
        Assert.False(UiTest.Has(Vars.read_lok("fight_won_title")));
        UiTest.Wait(0.4);
        Assert.True(UiTest.Has(Vars.read_lok("fight_won_title")));
        Assert.Equal([FightResult.WON], results);
        UiTest.Click("Exit");
        UiTest.Wait(0.1);
        Assert.Equal(("LoginNew", 1f), (SceneManager.Current!.Name, Time.Scale));
    }

    [Fact]
    public void The_fight_stands_still_behind_its_loading_panel_until_the_player_is_ready()
    {
        PreFightCanvas.instance.OpenPreFightLoadingScreen(FightTypeEnum.Arena, 9401);
        Assert.True(GameLoop.StepUntil(() => Ph_SinglePlayerMatchController.instance is not null));
        Match.StartFight(Request(9401), 1);
        UiTest.Wait(6);
        Assert.Equal((BattlePhase.Waiting, 0f), (Battle.Phase, Battle.TimeElapsed));
        UiTest.Click("Close");
        UiTest.Wait(0.1);
        Assert.Equal(BattlePhase.Countdown, Battle.Phase);
        UiTest.Wait(5);
        Assert.True(Match.matchstarted);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    [InlineData(9502)]
    [InlineData(9601)]
    [InlineData(9801)]
    public void Every_unit_and_spell_can_be_shown_on_every_kind_of_field(int fightId)
    {
        Start(fightId);
        foreach (int kind in Vars.MetaUnitsD.Keys)
        {
            Battle.Spawn(kind % 2, kind, 5, Battle.Arena.Ways.Nearest(new(kind % 2 == 0 ? -3 : 3, kind % 9 - 4)));
        }
        int number = 0;
        for (int second = 0; second < 12; second++)
        {
            foreach (int spell in Vars.MetaSpellsD.Keys.Where(_ => number++ % 5 == 0))
                Battle.CastFreely(spell, 0, new(spell % 5 - 2, 0));
            UiTest.Wait(1);
            UiTest.Draw(640, 360).Dispose();
        }
        var alive = Battle.Units.ToArray().Select(unit => unit.SpawnId).ToHashSet();
        Assert.True(alive.SetEquals(Visuals.Where(visual => visual.isAlive).Select(visual => visual.spawnedId)),
            "a unit without a picture, or a picture without a unit");
    }

    [Fact]
    public void A_hit_uncovers_a_unit_in_smoke()
    {
        Start();
        var unit = Battle.Spawn(0, 6110, 2, new(-5, 0));
        UiTest.Wait(unit.Stats.SpawnTime + 1);
        var figure = Visuals.Single(visual => visual.spawnedId == unit.SpawnId).Node.FindChild("Figure")!.Get<ModelView>()!;
        Battle.CastFreely(6001, 0, unit.Ground);
        UiTest.Wait(0.1);
        Assert.True(unit.IsUnderSmoke && figure.Opacity < 1);
        unit.TakeHit(10, null);
        UiTest.Wait(0.1);
        Assert.Equal((true, 1), (unit.IsUnderSmoke, figure.Opacity));
    }

    [Fact]
    public void Each_hit_has_its_number_and_a_flash_that_ends_while_the_fight_stands_still()
    {
        Start();
        var unit = Battle.Spawn(0, 6110, 2, new(-5, 0));
        UiTest.Wait(unit.Stats.SpawnTime + 1);
        var figure = Visuals.Single(visual => visual.spawnedId == unit.SpawnId).Node.FindChild("Figure")!.Get<ModelView>()!;
        unit.TakeHit(10, null);
        unit.TakeHit(10, null);
        Time.Scale = 0;
        GameLoop.Step();
        Assert.Equal(2, UiTest.Shown.OfType<HitNumber>().Count());
        Assert.True(figure.Tint.W > 0);
        UiTest.Wait(0.1);
        Assert.Equal(0, figure.Tint.W);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(9601, false)]
    public void Flags_sink_with_their_gates_in_the_arena(int fightId, bool sinks)
    {
        Start(fightId);
        var cloth = SceneManager.Roots.SelectMany(static root => root.SelfAndDescendants()).Single(static node => node.Name == "Flag2").FindChild("Cloth")!;
        float before = cloth.Position.Y;
        Match.BaseGetHit((int)Battle.Side(1).GateHp / 2, 1);
        UiTest.Wait(2);
        Assert.Equal(sinks, cloth.Position.Y < before - 0.5f);
    }

    [Fact]
    public void Nothing_points_at_who_is_out_of_view_while_the_fallen_gate_is_shown()
    {
        Start();
        Battle.Spawn(0, 6110, 2, new(-13, 0));
        UiTest.Wait(2);
        Match.BaseGetHit(100000, 1);
        UiTest.Wait(1.5);
        var unit = Visuals.Single();
        Assert.True(SceneManager.FindComponent<FightDisplay>()!.ToInterface(unit.Middle).X < 0);
        Assert.Empty(UiTest.Shown.OfType<phUnitIndicator>());
    }

    [Fact]
    public void Icons_of_spells_close_up_when_one_ends()
    {
        var bar = new LookAtHpSprite(3, Theme.Blue, 40, charges: false);
        foreach (int spell in new[] { 6001, 6002, 6003, 6004 })
            bar.SetEffect(spell);
        Assert.Equal(["6001", "6002", "6003"], bar.Effects);
        bar.UnsetEffect(6001);
        bar.UnsetEffect(6009);
        Assert.Equal(["6002", "6003"], bar.Effects);
    }

    [Theory]
    [InlineData(0.46f, ".5")]
    [InlineData(12.34f, "12.3")]
    [InlineData(50, "50.0")]
    public void Damage_is_written_with_one_decimal(float amount, string text) => Assert.Equal(text, amount.WithTenth());

    [Theory]
    [InlineData(3, 0, 4, 0.25f)]
    [InlineData(3, 1.9f, 4, 0.0125f)]
    [InlineData(-2, 0, 4, 1)]
    public void A_card_shades_the_cost_that_is_missing(int energy, float timer, int cost, float share) =>
        Assert.Equal(share, Ph_Card.MissingShare(energy, timer, cost), 0.001f);

    private static IEnumerable<phUnitVisual> Visuals =>
        SceneManager.Roots.SelectMany(root => root.SelfAndDescendants()).Select(node => node.Get<phUnitVisual>()).OfType<phUnitVisual>();

    private static FightRequest Request(int fightId) => new()
    {
        FightId = fightId,
        Cards = s_deck,
        CardLevels = [.. s_deck.Select(_ => 2)],
        SpellId = 6015,
        EnemyUnits = [.. s_deck.Select(kind => (kind, 2))],
    };

    /// <summary>Starts a fight in which the enemy waits, past its countdown.</summary>
    private static void Start(int fightId = 9401)
    {
        SceneManager.Load(FightScene.Name);
        GameLoop.Step();
        var definitions = new FightDefinitions(Vars.MetaUnitsD, Vars.MetaSpellsD, Vars.MetaFightD);
        Match.StartFight(FightPlanner.Plan(Request(fightId), definitions, new(1)) with { Opponent = null }, definitions, 1);
        Battle.StartMatch();
        UiTest.Wait(1);
    }

    private static SKPoint OnScreen(Vector2 place)
    {
        var field = SceneManager.FindComponent<FightDisplay>()!;
        return field.ToInterface(new(place.X, FightField.GroundHeight, -place.Y));
    }

    private static void DragWorld(SKPoint from, SKPoint to)
    {
        void Send(Engine.Platform.InputKind kind, SKPoint point) =>
            WorldInput.Send(new(kind, X: point.X * UiRoot.PixelsPerUnit, Y: point.Y * UiRoot.PixelsPerUnit));
        Send(Engine.Platform.InputKind.PointerDown, from);
        Send(Engine.Platform.InputKind.PointerMove, new((from.X + to.X) / 2, (from.Y + to.Y) / 2));
        Send(Engine.Platform.InputKind.PointerMove, to);
        GameLoop.Step();
        Send(Engine.Platform.InputKind.PointerUp, to);
    }

    private void Remember(LogLevel level, string text)
    {
        if (level == LogLevel.Error)
            _errors.Add(text);
    }
}
