using Velmor.Engine.Scenes;
using Velmor.Fight;
using Velmor.LaneFight;
using Velmor.Model;
using Velmor.Rules.Fight;
using Velmor.Rules.LaneFight;
using Velmor.Startup;

namespace Zurazar;

/// <summary>
/// Arranges a lane fight: with another player if there is one within half a minute, else with the computer. To a server of
/// the player's own nobody comes.
/// </summary>
public sealed class LobbyConnect : Component
{
    private const float TIMER_SECONDS = 4, QUEUE_TIMER_SECONDS = 30;

    /// <summary>Seconds in which two who have met can look at each other.</summary>
    private const double Introduction = 1.2;

    private readonly int _fight = LobbyScene.FightId;
    private OpponentSearch? _search;
    private LocalLines? _local;
    private float _connectionTimer = TIMER_SECONDS;
    private float _queueTimer = QUEUE_TIMER_SECONDS;
    private bool _isDone;

    /// <summary>Somebody was found, and the fight is about to begin.</summary>
    public event Action<LaneSession>? Found;

    /// <summary>Somebody may come.</summary>
    public bool IsSearching => !_isDone && _local is null;

    /// <summary>Minutes for which nobody is called to the player, because he has kept others waiting. He may still play the computer.</summary>
    public int PauseMinutes => (int)(((_search?.Pause ?? 0) + 59) / 60);

    /// <summary>Whole seconds until the computer takes the other side.</summary>
    public int SecondsLeft => (int)MathF.Ceiling(MathF.Max(0, _queueTimer));

    /// <summary>Plays the computer now.</summary>
    public void Setup()
    {
        if (_local != null || _isDone)
            return;
        _search?.Dispose();
        _search = null;
        _local = new();
    }

    /// <summary>Turns back, unless somebody has been found.</summary>
    public void Leave()
    {
        if (_isDone)
            return;
        _isDone = true;
        LaneDoor.Return();
    }

    protected override void OnStarted()
    {
        UnifiedAnalyticsHelper.SendFirst(Vars.prefFirstPeer, "First_PeerConnect_Scene_InGame");
        if (_fight != LaneFightKinds.Arena || LobbyScene.IsEasy || EmbeddedServer.IsUsed)
        {
            Setup();
            return;
        }

        UnifiedAnalyticsHelper.TrySendEvent("EnterMatchmaker");
        _search = new(MessageClient.Authorization, PlayerData.PlayerName);
        Search(_search).LogFailure();
    }

    protected override void OnFrame()
    {
        if (_isDone)
            return;
        if (_local != null)
        {
            if (_local.Connect())
                BeginAlone(_local);
            return;
        }

        if (_search is not { Pause: 0 } search)
            return;
        search.Advance();
        if (search.IsReady)
        {
            BeginTogether(search);
            return;
        }

        if (search.IsConnected)
            _queueTimer -= Time.UnscaledDelta;
        else if (search.KnowsWay)
            _connectionTimer -= Time.UnscaledDelta;
        if (_queueTimer <= 0 || _connectionTimer <= 0)
            Setup();
    }

    protected override void OnDestroyed() => _search?.Dispose();

    private async Task Search(OpponentSearch search)
    {
        if (!await search.Start() && this.Exists())
            Setup();
    }

    private void BeginTogether(OpponentSearch search)
    {
        var (server, client) = search.HandOver();
        Begin(new()
        {
            FightId = _fight,
            Server = server,
            Client = client,
            Units = Deck(_fight),
            Spells = Spells(_fight),
            Again = Again(_fight),
            OpponentName = search.Opponent!.OpponentName,
            OpponentFace = $"{search.Opponent.Info?.Avatarid ?? 0}",
            OpponentPoints = (int)(search.Opponent.Info?.Battlepoints ?? 0),
            OpponentLevels = search.OpponentLevels,
        });
    }

    private void BeginAlone(LocalLines lines)
    {
        int[] own = Spells(_fight);
        var (units, spells) = ComputerDecks.For(_fight, own.Length, LobbyScene.IsEasy);
        var opponent = LaneOpponent.Of(_fight, units);
        Begin(new()
        {
            FightId = _fight,
            Server = lines.Server,
            Client = lines.Client,
            Computer = lines.Computer,
            IsEasy = LobbyScene.IsEasy,
            ComputerUnits = units,
            ComputerSpells = spells,
            Units = Deck(_fight),
            Spells = own,
            Again = Again(_fight),
            OpponentName = opponent.Name,
            OpponentFace = opponent.Face,
        });
    }

    private void Begin(LaneSession session)
    {
        _isDone = true;
        LaneSession.Begin(session);
        Found?.Invoke(session);
        if (session.SinglePlayer)
            SceneManager.LoadAsync(LaneFightScene.Name);
        else
            InvokeLater("Begin", () => SceneManager.LoadAsync(LaneFightScene.Name), Introduction);
    }

    /// <summary>Eight cards, also for who knows fewer kinds: then some come twice.</summary>
    internal static int[] Deck(int fight)
    {
        if (fight == FightIds.FirstGuidedFight)
            return [6101, 6110, 6122, 6101, 6103, 6104, 0, 0];
        // Nobody is kept waiting by an unfinished choice: the best of the others come along.
        return LaneSide.Fill([.. Garrison.selectedUnits.Where(unit => unit != 0)
            .Union(Garrison.GarrisonAvailableUnitIds.OrderByDescending(UnitController.GetLevelForUnit)).Take(LaneSide.Cards)]);
    }

    internal static int[] Spells(int fight) => fight == FightIds.FirstGuidedFight
        ? [(int)SpellTypeE.Heal, (int)SpellTypeE.AttackSpeed]
        : [.. Garrison.selectedSpells.Where(static spell => spell > 0)];

    /// <summary>One more round is fought with the same cards, without another look at them.</summary>
    internal static Action Again(int fight)
    {
        if (fight == FightIds.FirstGuidedFight)
            return LaneDoor.Enter;
        int[] units = [.. Garrison.selectedUnits];
        int spell = Garrison.selectedSpells[0];
        return () =>
        {
            foreach (int unit in units)
                Garrison.PickUnit(unit);
            Garrison.PickSpell(spell);
            LobbyScene.Open(fight);
        };
    }
}
