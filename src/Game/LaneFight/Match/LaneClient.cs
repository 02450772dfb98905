using Velmor.Engine;
using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight.View;
using Zurazar;

namespace Velmor.LaneFight;

/// <summary>The player's end: says what he does, and shows what the host tells.</summary>
public sealed class LaneClient(LaneSession session, ToldFight fight) : Component
{
    /// <summary>A little longer than the host waits for a guest.</summary>
    private const float PatienceWithHost = 35;

    /// <summary>A game that stood still for longer may have been given up for lost on the other side, which soon shows here.</summary>
    private static readonly TimeSpan s_longestPause = TimeSpan.FromSeconds(4), s_aftermath = TimeSpan.FromSeconds(30);

    private readonly NetworkClient _client = session.Client;
    private readonly LaneReport _report = new(session, fight);
    private float _waited;
    private long _lastFrame, _returned;

    public ToldFight Fight => fight;

    public override int Order => -10;

    protected override void OnStarted()
    {
        CardTypeE[] units = [.. Enumerable.Range(0, 8).Select(i => (CardTypeE)session.Units.ElementAtOrDefault(i))];
        SpellTypeE[] spells = [.. Enumerable.Range(0, 2).Select(i => (SpellTypeE)session.Spells.ElementAtOrDefault(i))];
        _client.SendReliable(NetworkActionUtil.CreatePlayerUnitsAction(session.OwnSide, units));
        _client.SendReliable(NetworkActionUtil.CreatePlayerSpellsAction(session.OwnSide, spells));
        _client.SendReliable(NetworkActionUtil.CreateSendAvatar(session.OwnSide, PlayerData.AvatarId));
        fight.Happened += Tell;
        Ph_SinglePlayerMainController.MatchData = null;
        if (!session.IsTrial)
            _report.Begin();
    }

    protected override void OnFrame()
    {
        long now = Time.Clock.GetTimestamp();
        if (_lastFrame != 0 && Time.Clock.GetElapsedTime(_lastFrame, now) > s_longestPause)
            _returned = now;
        _lastFrame = now;
        bool wasConnected = _client.IsConnected;
        _client.PollEvents();
        foreach (var (_, action) in _client.GetActions())
            fight.Take(action);
        fight.Advance(Time.Delta);
        _client.Flush();
        _waited += fight is { Phase: BattlePhase.Waiting } or { Phase: BattlePhase.Running, TimeLeft: 0 } ? Time.Delta : 0;
        if (session.IsCutOff || _waited > PatienceWithHost)
            fight.BreakOff(wasAway: _returned != 0 && Time.Clock.GetElapsedTime(_returned, now) < s_aftermath);
        else if (!wasConnected)
            fight.LoseHost();
    }

    protected override void OnDestroyed() => LaneSession.End();

    private void Tell(in FightEvent happened)
    {
        if (happened.Kind != FightEventKind.Ended)
            return;
        Homecoming.Next = session.Again;
        if (session.IsTrial)
            return;
        if (fight.Type is FightTypeEnum.Arena or FightTypeEnum.TutorialOne)
            StoredSettings.Set(Vars.prefOpenPreArena, 1);
        if (fight.Ending!.Cause != EndCause.Silence)
            _report.Send();
        else if (!session.IsCutOff)
            LaneReport.Dispute();
    }
}
