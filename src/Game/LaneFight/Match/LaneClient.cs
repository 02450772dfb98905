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

    private readonly NetworkClient _client = session.Client;
    private readonly LaneReport _report = new(session, fight);
    private readonly LaneClock _clock = new(isShared: !session.SinglePlayer);
    private float _waited;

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
        fight.MetBefore = session.Age.TotalSeconds;
        Ph_SinglePlayerMainController.MatchData = null;
        if (!session.IsTrial)
            _report.Begin();
    }

    protected override void OnFrame()
    {
        float passed = _clock.Next();
        bool wasConnected = _client.IsConnected;
        _client.PollEvents();
        foreach (var (_, action) in _client.GetActions())
            fight.Take(action);
        fight.Advance(passed);
        _client.Flush();
        _waited += fight is { Phase: BattlePhase.Waiting } or { Phase: BattlePhase.Running, TimeLeft: 0 } ? passed : 0;
        if (session.IsCutOff && !_clock.WasAway)
            fight.LoseLine();
        else if (session.IsCutOff || _waited > PatienceWithHost)
            fight.BreakOff(_clock.WasAway);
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
        if (fight.Ending!.Cause is not (EndCause.Silence or EndCause.LineBroke))
            _report.Send();
        else if (!session.IsCutOff)
            LaneReport.Dispute();
    }
}
