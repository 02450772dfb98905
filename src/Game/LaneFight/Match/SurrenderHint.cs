using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Rules.LaneFight.View;

namespace Velmor.LaneFight;

/// <summary>
/// Each card is played once: who has neither cards nor units left can only wait for the end, and is shown how to have it
/// at once. Not so if waiting wins.
/// </summary>
public sealed class SurrenderHint(ToldFight fight, PvpEnvironmentControll screen) : Component
{
    /// <summary>A card's units are on their way for a moment.</summary>
    private const float Patience = 1;

    private Ph_TutorialFingerPointer? _finger;
    private float _since;

    protected override void OnFrame()
    {
        bool isLost = fight.Phase == BattlePhase.Running && !fight.HasUnitsRemaining && !WinsByWaiting;
        _since = isLost ? _since + Time.Delta : 0;
        if (_since > Patience)
            _finger ??= Ph_TutorialFingerPointer.Show(() => LaneLesson.Middle(screen.Surrender),
                null, null, () => _since <= Patience || screen.Surrender.surrenderPanel.Exists());
    }

    protected override void OnDestroyed()
    {
        if (_finger.Exists())
            _finger.Destroy();
    }

    private bool WinsByWaiting => LaneFightKinds.IsEven(fight.FightId) && fight.Gate(fight.OwnSide).Left > fight.Gate(1 - fight.OwnSide).Left;
}
