using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Island.Scenery;

public enum CrewTask
{
    Rest,

    /// <summary>Goods are carried out of the door and to the street.</summary>
    Carry,

    /// <summary>Builders hammer on a scaffold.</summary>
    Build,
}

/// <summary>The people who work at a building; they are seen only while there is work.</summary>
public sealed class Crew : Component
{
    private static readonly Lazy<Prefab> s_carrier = new(() => Prefab.From(m => m.Villager(0xE87A4A, cargo: true), Biped.Instance));
    private static readonly Lazy<Prefab> s_builder = new(() => Prefab.From(m => m.Builder(), Biped.Instance));

    // Always the same model for the same building: whoever comes home then finds the island's pictures still true.
    private static readonly Dictionary<Vector3, Prefab> s_scaffolds = [];

    private readonly List<Node> _people = [];
    private Node? _scaffold;
    private CrewTask _task;

    /// <summary>What stands between them.</summary>
    public Vector3 Size { get; set; } = new(3, 2, 2.6f);

    /// <summary>A scaffold is put up around a building that stands already.</summary>
    public bool NeedsScaffold { get; set; }

    public CrewTask Task
    {
        get => _task;
        set
        {
            if (_task == value)
                return;
            _task = value;
            _people.ForEach(person => person.Destroy());
            _people.Clear();
            _scaffold?.Destroy();
            _scaffold = null;
            for (int i = 0; i < (value == CrewTask.Build ? 2 : value == CrewTask.Carry ? 1 : 0); i++)
            {
                var person = Node.AddChild((value == CrewTask.Build ? s_builder : s_carrier).Value.CreateNode("Worker"));
                person.Scale = new(0.6f);
                _people.Add(person);
            }
            if (value == CrewTask.Build && NeedsScaffold)
                _scaffold = Node.AddChild(ScaffoldOf(Size).CreateNode("Scaffold", ModelRole.Scenery));
            Move();
        }
    }

    protected override void OnFrame() => Move();

    private static Prefab ScaffoldOf(Vector3 size)
    {
        if (!s_scaffolds.TryGetValue(size, out var scaffold))
            s_scaffolds[size] = scaffold = Prefab.From(m => m.Scaffold(size));
        return scaffold;
    }

    private void Move()
    {
        float time = (float)Time.Now + Node.WorldPosition.X;
        for (int i = 0; i < _people.Count; i++)
        {
            var person = _people[i];
            var view = person.Get<ModelView>()!;
            if (_task == CrewTask.Build)
            {
                person.Position = i == 0 ? new(-Size.X * 0.28f, 0, Size.Z / 2 + 0.75f) : new(Size.X / 2 + 0.7f, 0, Size.Z * 0.1f);
                person.Heading = i == 0 ? 180 : -90;
                float blow = (time + i * 0.4f) % 0.8f / 0.6f;
                view.Motion = new Motion(time, Strike: blow < 1 ? blow : 0);
                continue;
            }
            // Out with a load, a short rest at the street, and back for the next.
            float round = time % 9 / 9, along = round < 0.42f ? round / 0.42f : round < 0.5f ? 1 : round < 0.92f ? 1 - (round - 0.5f) / 0.42f : 0;
            person.Position = Vector3.Lerp(new(0.15f, 0.1f, Size.Z / 2 + 0.3f), new(-1.3f, 0, Size.Z / 2 + 1.6f), along);
            person.Heading = round < 0.5f ? -42 : 138;
            view.Motion = new Motion(time, time * 6, along is > 0 and < 1 ? 1 : 0);
        }
    }
}
