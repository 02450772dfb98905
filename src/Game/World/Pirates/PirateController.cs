using System.Collections;
using System.Numerics;
using Velmor.Art;
using Velmor.Engine;
using Velmor.Engine.Rendering;
using Velmor.Engine.Scenes;
using Velmor.Engine.Sound;
using Velmor.Engine.Ui;
using Velmor.Island;
using Velmor.Model;
using Velmor.Quests;
using Velmor.Rules.Entities;
using Velmor.Ui;

namespace Velmor.World;

/// <summary>
/// Shows the pirates of the server's calendar: a warning, their ship with the time until it leaves, and how it leaves,
/// full or beaten. What they took is told by <see cref="RaidNews"/>.
/// </summary>
/// <param name="layer">Takes the sign over the ship.</param>
/// <param name="fight">Goes aboard.</param>
public sealed class PirateController(UIController hub, Widget layer, Action fight) : Component
{
    private const string BeatenKey = "pirates_beaten", WarningDueKey = "pirates_warning_due";
    private const double LookEvery = 1, BeforeShip = 1.5;

    /// <summary>Seconds between questions to the server about a visit that should be over.</summary>
    private const double AskEvery = 20;

    private static readonly Vector3 s_aboveMast = new(0, 5.2f, 0), s_aside = new(4.4f, 0, 0);

    private readonly Node _ship = PirateShip.Create();
    private readonly MapBubble _sign = new("Swords", 58) { Name = "Pirates", Active = false };
    private double _askAfter;
    private bool _isHere;

    /// <summary>After the camera.</summary>
    public override int Order => 20;

    /// <summary>The fight is won; the island tells it when the player is back.</summary>
    public static void PlayerWon()
    {
        StoredSettings.Set(BeatenKey, 1);
        PirateDeck.Clear();
    }

    /// <summary>The ship then lies between what the home screen shows on both sides.</summary>
    public void MoveCameraToPirate() => CameraMover.CM?.GoToDestination(_ship.WorldPosition + s_aside);

    protected override void OnCreated()
    {
        Node.AddChild(_ship);
        layer.Add(_sign);
        _sign.Clicked = () =>
        {
            // The sign stands for the ship, to which the guide leads.
            Guide.Current?.Pressed(_ship);
            fight();
        };
    }

    protected override void OnStarted() => InvokeLater("Look", Look, LookEvery, repeatEvery: LookEvery);

    protected override void OnLateFrame()
    {
        _sign.Active = _isHere && _ship.Active;
        if (!_sign.Active || Camera.Main is not { } camera)
            return;
        var pixel = camera.WorldToScreen(_ship.WorldPosition + s_aboveMast);
        _sign.Pin = UiRoot.ToUnits(pixel.X, pixel.Y);
    }

    private void Look()
    {
        // The outcome of a fight comes first: it may have driven them off.
        if (!BuildingsController.BuildingControlerLoadedVillage || PlayerData.bulkSyncing || QuestControllerNew.IsResultUnderWay?.Invoke() == true)
            return;
        if (StoredSettings.GetInt(BeatenKey) > 0)
        {
            StoredSettings.Delete(BeatenKey);
            _isHere = false;
            Run("Visit", Flee());
            return;
        }
        bool isOver = PirateSchedule.CheckIfPirateResultPending();
        if (isOver || PirateSchedule.NextArrivalTimestamp < 0 && PlayerData.GetValueForID(TokenIds.TokenShowPirate) > 0)
            Ask();
        bool isHere = PirateSchedule.CheckIfPiratePending() && !isOver;
        if (isHere)
            _sign.Count = Countdown.Text(PirateSchedule.SecondsLeft);
        if (isHere == _isHere)
            return;
        _isHere = isHere;
        if (isHere)
            Run("Visit", Arrive());
        else
            Leave();
    }

    private void Ask()
    {
        if (Time.RealNow < _askAfter)
            return;
        _askAfter = Time.RealNow + AskEvery;
        PlayerData.SyncEntitiesWithServerDataShort();
    }

    private IEnumerator Arrive()
    {
        if (PirateSchedule.NoteVisit())
        {
            PirateDeck.Clear();
            StoredSettings.Set(WarningDueKey, 1);
        }
        // The warning waits for open windows. Whoever leaves the island from one of them gets it when he is back.
        bool isNew = StoredSettings.GetInt(WarningDueKey) > 0;
        if (isNew)
        {
            yield return new WaitForUIPanelDisappear();
            hub.PirateNotifOn();
            yield return Wait.Seconds(BeforeShip);
        }
        _ship.Active = true;
        if (!isNew)
            yield break;
        Speech.Say("pirate", Vars.read_lok("pirates_here"));
        yield return Wait.Seconds(BeforeShip);
        yield return new WaitForUIPanelDisappear();
        StoredSettings.Delete(WarningDueKey);
        // Whoever has heard him is shown the ship, unless he is being shown something else; before, the view is the player's.
        Report("pirates_here", () =>
        {
            if (Guide.Current is not { IsGuiding: true })
                MoveCameraToPirate();
        });
    }

    private void Leave()
    {
        StopRoutine("Visit");
        PirateDeck.Clear();
        GameAudio.Play("pirate_laugh");
        _ship.Get<PirateShip>()!.SailAway();
    }

    private IEnumerator Flee()
    {
        _ship.Get<PirateShip>()!.SailAway();
        yield return new WaitForUIPanelDisappear();
        Report("pirates_beaten", static () => { });
    }

    /// <summary>The general keeps out of sight of the ship that he speaks of.</summary>
    private void Report(string text, Action heard) => hub.Narrator.Say(
        Speaker.Of(Character.GeneralGreen), Vars.read_lok(text), isLarge: true, heard, shown: new PlaceTarget(_ship, 0, fight, MoveCameraToPirate));
}
