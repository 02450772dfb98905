using System.Collections;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Picking;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;
using Velmor.Island.Scenery;
using Velmor.Model;
using Velmor.Rules.Village;

namespace Velmor.Island;

/// <summary>Shows what stands on a slot: a plot to build on, a building site, or the building as its level and work have it.</summary>
public sealed class SlotModel(BuildingSlot slot) : Component
{
    /// <summary>The height at which a flat plot is tapped.</summary>
    private const float PlotHeight = 0.6f;

    private static readonly Lazy<Prefab> s_plot = new(() => Prefab.From(m => m.BuildingPlot()));
    private static readonly Lazy<Prefab> s_site = new(() => Prefab.From(m => m.BuildingSite()));

    private readonly BoxCollider _tapped = new();
    private readonly Crew _crew = new();
    private readonly List<(ParticleEmitter Smoke, float Rate)> _smoke = [];
    private (Shape Shape, int Id, int Level)? _shown;
    private Node? _model;
    private bool? _works;

    private enum Shape { Nothing, Plot, Site, Building }

    protected override void OnCreated()
    {
        Node.Add(_tapped).Enabled = false;
        Node.Add(_crew);
    }

    protected override void OnFrame()
    {
        var building = slot.Building;
        var wanted = building switch
        {
            null => (slot.IsUnlocked ? Shape.Plot : Shape.Nothing, 0, 0),
            { state: Building.State.Building } => (Shape.Site, 0, 0),
            _ => (Shape.Building, building.Id, building.FinishedLevels),
        };
        if (_shown is null)
            Put(Make(wanted)); // A new island shows its houses in its first picture.
        else if (wanted != _shown)
            Run(Change(wanted));
        _shown = wanted;
        // Who works by itself goes on between two rounds.
        bool works = building?.state is Building.State.ActiveProducing or Building.State.PassiveProducing or Building.State.Researching
            || building?.state == Building.State.Idle && building.Definition.IsPassive();
        if (works != _works)
            ShowWork(works);
        _crew.NeedsScaffold = building?.state == Building.State.Upgrading;
        _crew.Task = building?.state is Building.State.Building or Building.State.Upgrading ? CrewTask.Build : works ? CrewTask.Carry : CrewTask.Rest;
    }

    /// <summary>Makes the models of the village's buildings beforehand.</summary>
    public static Task PrepareVillage(IProgress<float> progress) => Task.Run(() =>
    {
        var records = LoadBulkUserDataNew.bulkData?.Village.buildings.Values.ToArray() ?? [];
        int done = 0;
        Parallel.ForEach(records, record =>
        {
            Make((Shape.Building, record.id, record.status == "upgrading" ? record.level : record.level + 1));
            progress.Report(Interlocked.Increment(ref done) / (float)records.Length);
        });
    });

    private static Prefab? Make((Shape Shape, int Id, int Level) wanted) => wanted.Shape switch
    {
        Shape.Nothing => null,
        Shape.Building => ModelCatalogue.Get(wanted.Id, Look.Default with { Level = wanted.Level }),
        Shape.Site => s_site.Value,
        _ => s_plot.Value,
    };

    /// <summary>The new shape is made off the frame; what stood here before stays until then.</summary>
    private IEnumerator Change((Shape Shape, int Id, int Level) wanted)
    {
        var making = Task.Run(() => Make(wanted));
        yield return making;
        if (wanted != _shown)
            yield break;
        Put(making.Result);
        if (wanted.Shape == Shape.Building)
            Node.AddChild(Effects.Cheer(_tapped.Centre, _tapped.Size.X));
    }

    private void Put(Prefab? prefab)
    {
        _model?.Destroy();
        _smoke.Clear();
        _works = null;
        // The beds for mines can be seen from the first day: whoever presses one is told what it waits for.
        _tapped.Enabled = prefab is not null || MineRules.IsPlot(slot.locationID);
        var bounds = (prefab ?? s_plot.Value).Mesh.Bounds;
        var (centre, size) = (bounds.Centre, bounds.Size);
        (_tapped.Centre, _tapped.Size) = (centre, size with { Y = MathF.Max(size.Y, PlotHeight) });
        _tapped.Model = prefab?.Mesh;
        if (prefab is null)
            return;
        _model = Node.AddChild(prefab.CreateNode("Model", ModelRole.Scenery));
        _smoke.AddRange(_model.GetAllInChildren<ParticleEmitter>().Select(smoke => (smoke, smoke.Rate)));
        _crew.Size = new(MathF.Min(size.X, 3.2f), size.Y, MathF.Min(size.Z, 2.8f));
    }

    /// <summary>Wings turn and chimneys smoke while the building works.</summary>
    private void ShowWork(bool works)
    {
        if (!_model.Exists())
            return;
        _works = works;
        foreach (var turning in _model.GetAllInChildren<Turning>())
            turning.Enabled = works;
        foreach (var (smoke, rate) in _smoke)
            smoke.Rate = works ? rate : 0;
    }
}
