using System.Collections;
using System.Numerics;
using Velmor.Art;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Island.Scenery;

/// <summary>Clouds with a lock over an area that the player has not opened.</summary>
public sealed class AreaClouds(IslandArea area) : Component
{
    private const int Count = 8, Shapes = 4;

    private static readonly Lazy<Mesh[]> s_shapes = new(() => [.. Enumerable.Range(0, Shapes).AsParallel().AsOrdered().Select(i =>
    {
        var m = new MeshBuilder();
        m.Cloud(i * 37 + 5);
        return m.Build();
    })]);

    private readonly List<Node> _clouds = [];
    private Node? _padlock;
    private bool _locked = true;

    public IslandArea Area { get; } = area;

    /// <summary>Shows or hides the clouds at once.</summary>
    public bool Locked
    {
        get => _locked;
        set
        {
            _locked = value;
            Show(value ? 0 : 1);
        }
    }

    /// <summary>Covers the clouds with a colour; w is the share.</summary>
    public Vector4 Tint
    {
        set => _clouds.ForEach(cloud => cloud.Get<ModelView>()!.Tint = value);
    }

    /// <summary>Blows the clouds away; lasts two seconds.</summary>
    public IEnumerator Open()
    {
        _locked = false;
        for (float share = 0; share < 1; share += Time.Delta / 2)
        {
            Show(share);
            yield return null;
        }
        Show(1);
    }

    protected override void OnCreated()
    {
        for (int i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 2.4f);
            float away = MathF.Sqrt((i + 0.3f) / Count);
            var cloud = new Node("Cloud")
            {
                Position = new(cos * away * Area.Land.Radii.X * 0.85f, 2.6f + i % 3 * 0.4f, sin * away * Area.Land.Radii.Y * 0.8f + 3.1f),
                Components =
                {
                    new ModelView { Mesh = s_shapes.Value[i % Shapes], Role = ModelRole.Cloud, CastsShadow = false },
                    new Drifting { Phase = i * 1.3f },
                },
            };
            _clouds.Add(Node.AddChild(cloud));
        }
        _padlock = Node.AddChild(Padlock.Create(new(0, 4.4f, 5.2f), 1.9f));
        Show(_locked ? 0 : 1);
    }

    private void Show(float open)
    {
        foreach (var cloud in _clouds)
        {
            cloud.Active = open < 1;
            cloud.Scale = new(1 + open * 0.5f);
            cloud.Get<ModelView>()!.Opacity = 1 - open;
        }
        if (_padlock is not null)
            _padlock.Active = open <= 0;
    }
}
