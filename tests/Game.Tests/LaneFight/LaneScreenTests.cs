/*
 * Plays the host's messages to a fight on stage and checks the marks, projectiles, figures and
 * sounds that come of them. The constructor builds the scene around one fight, whose time is moved
 * on by a component in that scene, so waiting a number of seconds also plays the fight. Tests send
 * actions through one helper, wait, and then search the scene's nodes or the list of clips that
 * the recording sound device was asked to play.
 */
using System.Numerics;
using Velmor.Engine;
using Velmor.Engine.Platform;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Tests.Ui;
using Velmor.Fight;
using Velmor.Gallery;
using Velmor.Model;
using Velmor.Players;
using Velmor.Rules.Fight;
using Velmor.Rules.Fight.Arenas;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.Game.Tests.LaneFight;

/// <summary>What a player sees and hears of what the host of a Commander's battle tells him.</summary>
public sealed class LaneScreenTests : IDisposable
{
    /// <summary>
    /// Passed to the bomb and later used to recognise its circle among the others.
    /// </summary>
    private const float Range = 2.75f;

    private readonly Recorder _sound = new();
    private readonly ToldFight _fight;

    /// <summary>
    /// The sound device is in place before the scene exists, so nothing played from then on is
    /// missed. The fight is shown only after the scene has been stepped, and each test starts four
    /// seconds after the second ready message.
    /// </summary>
    public LaneScreenTests()
    {
        _ = ContentFolder.Game;
        GameLoop.Reset();
        FightGallery.UseOwnContent();
        GameAudio.Start(_sound);
        _fight = new(
            new()
            {
                FightId = 0,
                Arena = Arena.Load(Path.Combine(GameResources.Folder, "arenas"), ArenaNames.For(FightTypeEnum.Arena, 0)),
                OwnSide = 0,
                Unit = static kind => Vars.MetaUnitsD.GetValueOrDefault(kind),
                Spell = static kind => Vars.MetaSpellsD.GetValueOrDefault(kind),
                Deck = [(int)CardTypeE.CookieSquadBody, (int)CardTypeE.SaltSprayBombThrower],
            },
            static _ => { });
        // The clockwork sits in the match node, so the fight advances with the scene's frames.
        SceneManager.Register("Lanes", scene => FightScene.BuildStage(scene, new Node("Match") { Components = { new Clockwork(_fight) } }));
        SceneManager.Load("Lanes");
        GameLoop.Step();
        FightScene.Show(_fight, new("Coco", "3502"));
        Tell(NetworkActionUtil.CreateServerReadyAction());
        Tell(NetworkActionUtil.CreateServerReadyAction());
        UiTest.Wait(4);
    }

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_bomb_that_is_called_shows_whom_it_will_hit_until_it_falls(int side)
    {
        Bring(side, CardTypeE.SaltSprayBombThrower);
        UiTest.Wait(2);
        Tell(NetworkActionUtil.CreateCallBomber(side, 1, new(3, 0, 1), Range));
        // Counted from the call: at 4 s there is only the mark, at 4.5 s mark and bomb together,
        // at 5.1 s neither.
        UiTest.Wait(4);
        Assert.Equal((true, false), (IsMarked, Falls));
        UiTest.Wait(0.5);
        Assert.Equal((true, true), (IsMarked, Falls));
        UiTest.Wait(0.6);
        Assert.Equal((false, false), (IsMarked, Falls));
    }

    [Fact]
    public void No_bomb_falls_on_who_has_won()
    {
        Bring(0, CardTypeE.SaltSprayBombThrower);
        UiTest.Wait(2);
        Tell(NetworkActionUtil.CreateCallBomber(0, 1, new(3, 0, 1), Range));
        UiTest.Wait(4);
        Tell(NetworkActionUtil.CreateGameOverAction(1));
        // Looks every tenth for 2 s, which covers the time from 4 to 5.1 s in which the bomb would
        // otherwise be seen.
        for (int tenth = 0; tenth < 20; tenth++)
        {
            UiTest.Wait(0.1);
            Assert.Equal((false, false), (IsMarked, Falls));
        }
    }

    [Fact]
    public void Smoke_hides_a_bar_and_leaves_a_pale_figure_also_when_it_is_hit()
    {
        Bring(1, CardTypeE.IceCreamGiant);
        UiTest.Wait(3);
        var unit = Assert.Single(SceneManager.FindComponent<FightDisplay>()!.Units.Values);
        var figure = unit.Node.FindChild("Figure")!.Get<ModelView>()!;
        // Bar and full opacity are checked first, so the change below can be put down to the
        // smoke.
        Assert.Equal((true, 1f), (unit.hpBar!.Active, figure.Opacity));
        Tell(NetworkActionUtil.CreateConditionAction(1, 0, ConditionTypeE.Smoke, 1));
        // The hit comes after the smoke on purpose, as a change of health must not bring the bar
        // back.
        Tell(NetworkActionUtil.CreateHealthAction(1, 0, 20));
        UiTest.Wait(0.1);
        Assert.False(unit.hpBar.Active);
        Assert.InRange(figure.Opacity, 0.1f, 0.9f);
    }

    /// <summary>Cookies come by the dozen, so they are heard when they are sent out; chocolate balls are not sent out by anybody.</summary>
    [Theory]
    [InlineData(CardTypeE.CookieSquadBody, 3, 1, 1)]
    [InlineData(CardTypeE.IceCreamGiant, 1, 0, 1)]
    [InlineData(CardTypeE.TomatoTank, 2, 0, 0)]
    public void Each_card_of_the_other_side_is_heard_once(CardTypeE kind, int count, int atOnce, int inAll)
    {
        // Units are numbered from 0. Three cookies make one sound at once and no more later, one
        // giant is heard only after a while, and two tanks are not heard at all.
        for (int unit = 0; unit < count; unit++)
            Bring(1, kind, unit);
        UiTest.Wait(0.1);
        Assert.Equal(atOnce, Heard);
        UiTest.Wait(3);
        Assert.Equal(inAll, Heard);
    }

    [Theory]
    [InlineData(1, "card_unavailable")]
    [InlineData(5, "card_select")]
    public void A_card_sounds_as_it_is_lifted_like_one_that_can_be_paid_or_not(byte energy, string sound)
    {
        // The energy is the only difference between the two cases: with 1 the first card cannot be
        // paid, with 5 it can.
        Tell(NetworkActionUtil.CreateEnergyAction(0, energy));
        UiTest.Wait(0.1);
        var card = UiTest.Middle(PvpEnvironmentControll.instance!.Hand.CardOn(0)!);
        UiTest.Send(InputKind.PointerDown, card);
        // Moving 60 pixels up from the card's middle is what lifts it.
        UiTest.Send(InputKind.PointerMove, new(card.X, card.Y - 60));
        // Other clips are left out, and comparing with a list of one name also rules out that both
        // sounds play or one plays twice.
        Assert.Equal([sound], _sound.Played.Where(static name => name is "card_unavailable" or "card_select"));
        UiTest.Send(InputKind.PointerUp, card);
    }

    /// <summary>
    /// Counts from the start of the test, so a later reading includes the earlier ones.
    /// </summary>
    private int Heard => _sound.Played.Count(static name => name is "unit_spawn_audio" or "pvp_unitcreated");

    /// <summary>
    /// Compared without a tolerance, which works because 2.75 has an exact form as a float.
    /// </summary>
    private static bool IsMarked => All<CircleView>().Any(static circle => circle.Radius == Range);

    private static bool Falls => All<phProjectileGraphic>().Any();

    /// <summary>
    /// Goes through each root and what hangs below it. OfType also drops the nulls that come from
    /// nodes without such a component.
    /// </summary>
    private static IEnumerable<T> All<T>() where T : Component =>
        SceneManager.Roots.SelectMany(static root => root.SelfAndDescendants(false)).Select(static node => node.Get<T>()).OfType<T>();

    /// <summary>
    /// Units appear at the same spot at which the bomb tests aim, so a bomber of either side stands
    /// there too.
    /// </summary>
    private void Bring(int side, CardTypeE kind, int unit = 0) =>
        Tell(NetworkActionUtil.CreateUnitSpawnServerAction(side, unit, 1, kind, new Vector3(3, 0, 1)));

    /// <summary>
    /// Each action passes through its bytes, as it would over the network, so reading them is
    /// tested along with the display.
    /// </summary>
    private void Tell(byte[] action) => _fight.Take(NetworkAction.FromBytes(action));

    private sealed class Clockwork(ToldFight fight) : Component
    {
        protected override void OnFrame() => fight.Advance(Time.Delta);
    }

    /// <summary>
    /// A silent device that notes only the names of clips. It calls itself inaudible and reports no
    /// voice as playing, yet the tests need Play to be called all the same.
    /// </summary>
    private sealed class Recorder : ISound
    {
        public List<string> Played { get; } = [];
        public bool Audible => false;
        public string? Problem => null;
        public double Time => 0;
        public bool IsMuted(SoundBus bus) => false;
        public void Mute(SoundBus bus, bool muted) { }
        public void Hush(bool hushed) { }

        public int Play(Clip clip, SoundBus bus, float gain, float pitch, bool loop, double at)
        {
            Played.Add(clip.Name);
            return 0;
        }

        public void SetGain(int voice, float gain, float seconds) { }
        public void SetPitch(int voice, float pitch) { }
        public bool IsPlaying(int voice) => false;
        public void Stop(int voice, float fadeSeconds) { }
        public void Update() { }
        public void Dispose() { }
    }
}
