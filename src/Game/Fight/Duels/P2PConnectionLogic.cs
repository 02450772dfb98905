using System.Globalization;
using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Net;
using Velmor.Rules;
using Velmor.Rules.Fight.Duels;
using Velmor.Rules.Records;

namespace Velmor.Fight;

/// <summary>Looks for another player in the arena. Whoever finds nobody for some time plays the computer.</summary>
public sealed class P2PConnectionLogic : Component
{
    private const int ShortestSearch = 10, LongestSearch = 24, LongestEstimate = 29;

    /// <summary>For the other to come to the room, once he was named.</summary>
    private const float Grace = 5;

    /// <summary>Seconds in which the two can look at each other.</summary>
    private const double Introduction = 1.2;

    private readonly CancellationTokenSource _end = new();
    private CommMessage? _hall;
    private float _searches = Random.Shared.Next(ShortestSearch, LongestSearch + 1);
    private float _waited;
    private bool _isDone;

    /// <summary>Who was found: a name and the key of a picture.</summary>
    public event Action<OpponentLook>? Found;

    /// <summary>Whole seconds for which the player has waited.</summary>
    public int Waited => (int)MathF.Round(_waited);

    /// <summary>Minutes for which nobody is called to the player, because he has kept others waiting. He may still play the computer.</summary>
    public int PauseMinutes { get; private set; }

    /// <summary>In how many seconds somebody should have come. Nobody has promised.</summary>
    public int Estimated { get; } = Random.Shared.Next(ShortestSearch, LongestEstimate + 1);

    /// <summary>Plays the computer now.</summary>
    public void DisconnectAndStartBotMatch()
    {
        if (_isDone)
            return;
        Leave();
        ConnectionLogic.Leave();
        Ph_SinglePlayerMainController.CreatePvpBot();
    }

    protected override void OnStarted() => Search().LogFailure();

    protected override void OnFrame()
    {
        // Whoever is kept out reads why, and chooses himself.
        if (_isDone || PauseMinutes > 0)
            return;
        _searches -= Time.UnscaledDelta;
        _waited += Time.UnscaledDelta;
        var line = ConnectionLogic.Current;
        if (line is { Opponent: { } opponent, IsCalledOff: false })
        {
            _isDone = true;
            Found?.Invoke(opponent);
            InvokeLater("Begin", () => SceneManager.LoadAsync(FightScene.Name), Introduction);
        }
        else if (_searches < 0 || line?.IsCalledOff == true)
        {
            DisconnectAndStartBotMatch();
        }
    }

    protected override void OnDestroyed() => Leave();

    /// <summary>The next scene takes its time: until then, somebody else would be called to a player who does not come.</summary>
    private void Leave()
    {
        _isDone = true;
        _end.Cancel();
        _hall?.DisposeAsync().AsTask().LogFailure();
        _hall = null;
    }

    private async Task Search()
    {
        try
        {
            var hall = _hall = await CommMessage.Connect(_end.Token);
            hall.On(Calls.NewRoomData, LeaveGameAction);
            hall.On(Calls.SentMsg, Hear);
            if (await hall.Join(RelayRooms.Arena, _end.Token))
                await hall.SendMessage(Calls.SecondPlayerId, $"{PlayerData.PlayerID}", RelayTarget.Master, stop: _end.Token);
        }
        catch (Exception error) when (!_end.IsCancellationRequested)
        {
            // The computer is always there.
            Engine.Log.Warning($"No way to the arena: {error.Message}");
            _searches = 0;
        }
    }

    private void Hear(string word)
    {
        if (word.Split(' ') is [DuelRules.Paused, var minutes])
            PauseMinutes = int.Parse(minutes, CultureInfo.InvariantCulture);
    }

    private void LeaveGameAction(string message)
    {
        if (_isDone || ConnectionLogic.Current is not null)
            return;
        _searches = MathF.Max(_searches, Grace);
        ConnectionLogic.Enter(GameJson.Read<ControllJSON>(message));
    }
}
