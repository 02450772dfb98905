using Velmor.Engine.Scenes;
using Velmor.Model;
using Velmor.Rules.Village;
using Zurazar;

namespace Velmor.Island;

/// <summary>Looks once a second after work that has ended, however long the game was away.</summary>
public sealed partial class BuildingsController
{
    /// <summary>Seconds until an answer that brought no change is asked for again: the server's clock may be a little behind.</summary>
    private const int Patience = 3;

    private readonly Dictionary<Building, Progress> _progress = [];
    private int _second;
    private double _nextQuestion;

    /// <summary>A construction, an upgrade, a research or an ordered piece is done.</summary>
    public event Action<FinishedWork>? WorkFinished;

    /// <summary>Whatever the server has said of later times is to be asked for again.</summary>
    public event Action? ClockSetBack;

    protected override void OnFrame()
    {
        int now = GameTime.GetEpochSeconds();
        if (now == _second || !BuildingControlerLoadedVillage)
            return;
        bool isSetBack = now < _second;
        _second = now;
        if (isSetBack)
        {
            // By the corrected clock, all work seems to last for as long as it was wrong; the server has set that right.
            Synchronise("the clock was set back").LogFailure();
            ClockSetBack?.Invoke();
        }
        NoticeFinishedWork();
        if (Time.RealNow < _nextQuestion)
            return;
        if (s_buildings.Exists(building => building.Work is { Kind: not WorkKind.Production, SecondsLeft: 0 }))
        {
            _nextQuestion = Time.RealNow + Patience;
            Synchronise("work has ended").LogFailure();
        }
        else if (HttpClient.IsBehind)
        {
            _nextQuestion = Time.RealNow + Patience;
            Synchronise("changed by another program").LogFailure();
        }
        else if (s_buildings.Find(building =>
            building.state == Building.State.Idle && building.currentProductID != 0 && building.Definition.IsPassive()) is { } idle)
        {
            _nextQuestion = Time.RealNow + Patience;
            StartOwnWork(idle).LogFailure();
        }
    }

    /// <summary>Nobody pressed a button for this, so nobody is told when it fails.</summary>
    private async Task StartOwnWork(Building idle)
    {
        await HttpClient.MakeItem(idle.currentProductID, idle.Location, 1, pRubies: false, pPassive: true);
        await Synchronise("own work");
    }

    /// <summary>Work ends by time, by a speed-up or for rubies: what has grown since the last look tells of all three.</summary>
    private void NoticeFinishedWork()
    {
        foreach (var building in s_buildings)
        {
            var now = new Progress(
                building.FinishedLevels, building.CurrentTech, building.state == Building.State.ActiveProducing ? building.QueueBalance : 0);
            if (_progress.TryGetValue(building, out var before) && now != before)
            {
                if (now.Levels > before.Levels)
                    WorkFinished?.Invoke(new(building, before.Levels == 0 ? WorkKind.Construction : WorkKind.Upgrade, building.Id));
                if (before.Tech != 0 && now.Tech == 0)
                    WorkFinished?.Invoke(new(building, WorkKind.Research, before.Tech));
                if (now.Pieces > before.Pieces)
                    WorkFinished?.Invoke(new(building, WorkKind.Production, building.currentProductID));
            }
            _progress[building] = now;
        }
    }

    private readonly record struct Progress(int Levels, int Tech, int Pieces);
}
