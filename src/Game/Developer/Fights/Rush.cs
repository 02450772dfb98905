/*
 * Offers a button that sends all own living units against the enemy's gate once the enemy has
 * nothing left. OnFrame does the looking, and only where a LaneHost with a running match is found;
 * it passes its finding to the fight as a network action. The button itself waits for that action
 * in Hear.
 */
using Velmor.Engine.Scenes;
using Velmor.Engine.Ui;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.Developer;

/// <summary>When the enemy has played everything and nobody of his is left, one button sends all own units to his gate.</summary>
internal sealed class Rush(ToldFight fight) : Component
{
    private const float Shows = 2;

    private readonly Button _button = new(Vars.read_lok("fight_rush"), ButtonKind.Fight)
    {
        Name = "Rush",
        AlignX = Align.End,
        AlignY = Align.Center,
        Margin = 20,
        MinWidth = 150,
        Active = false,
    };
    private bool _isReported, _wasShown;

    protected override void OnStarted()
    {
        fight.Heard += Hear;
        _button.Clicked = Go;
        UiRoot.OfOrder(0).Add(_button);
    }

    protected override void OnDestroyed() => fight.Heard -= Hear;

    /// <summary>The host looks, and tells the other side.</summary>
    protected override void OnFrame()
    {
        if (_isReported || SceneManager.FindComponent<LaneHost>()?.Match is not { MatchTimer: > 0 } match)
            return;
        var enemy = match.Sides[1 - fight.OwnSide];
        int played = fight.Statistics(enemy.Number).Sum(static kind => kind.TimesSpawned);
        // Zeros in the deck are not counted: with six other entries, the enemy's spawns must add
        // up to 6 and his field be empty.
        if (enemy.Units.Count > 0 || played < enemy.Deck.Count(static kind => kind != 0))
            return;
        // The condition stays true over many frames, so this flag keeps the report to one.
        _isReported = true;
        fight.Take(NetworkAction.FromBytes(NetworkActionUtil.CreatePlayerHasNoUnitsLeft(enemy.Number)));
    }

    /// <summary>
    /// Once on, the button stays on, because other actions leave the value as it was.
    /// </summary>
    private void Hear(NetworkAction action) => _button.Active |= action.ActionType == NetworkActionE.PlayerHasNoUnits;

    private void Go()
    {
        // An attack without an enemy is aimed at the gate.
        foreach (var unit in SceneManager.FindComponent<FightDisplay>()!.Units.Values.Where(static unit => unit is { IsOwn: true, isAlive: true }))
            fight.Attack(unit.spawnedId, enemy: null);
        UiRoot.Sound?.Invoke("pvp_startfight");
        if (!_wasShown)
            Notices.Show(Vars.read_lok("fight_rush"), "Swords", Shows);
        _wasShown = true;
    }
}
