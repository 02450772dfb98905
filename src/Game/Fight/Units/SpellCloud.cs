using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>A spell on the ground that it was cast on: a ring that bursts open, and what fills the air until it ends.</summary>
internal sealed class SpellCloud(int spell, float area, float seconds) : Component
{
    private const float OpensIn = 0.35f, Shortest = 0.9f, FadesIn = 0.5f;

    private readonly float _radius = MathF.Max(area, 1);
    private readonly float _lasts = MathF.Max(seconds, Shortest);
    private CircleView _circle = null!;
    private ParticleEmitter _air = null!;
    private float _age;

    protected override void OnCreated()
    {
        var look = SpellLook.Of(spell);
        _circle = Node.Add(new CircleView { Colour = look.Colour, Fill = 0.32f, Radius = 0.1f });
        _air = Node.Add(new ParticleEmitter
        {
            Style = look.Air with { Spread = new(_radius * 0.72f, 0.15f, _radius * 0.72f) },
            Rate = look.Rate * _radius * _radius,
        });
        _air.Burst(12);
        _air.Burst(1, new()
        {
            Shape = SpriteShape.Ring,
            Flat = true,
            Life = (0.6f, 0.6f),
            Size = (_radius * 0.4f, _radius * 0.4f),
            Growth = 3,
            Colour = 0xFFFFFF,
            EndColour = look.Colour,
        });
        _air.Burst(1, new()
        {
            Additive = true,
            Life = (0.35f, 0.35f),
            Size = (_radius, _radius),
            Growth = 1.5f,
            Colour = look.Colour,
            EndColour = look.Colour,
            Opacity = 0.7f,
        });
    }

    protected override void OnFrame()
    {
        _age += Time.Delta;
        float open = MathF.Min(1, _age / OpensIn);
        _circle.Radius = _radius * (1 - (1 - open) * (1 - open) * (1 - open));
        _circle.Opacity = Math.Clamp((_lasts - _age) / FadesIn, 0, 1) * (0.75f + 0.1f * MathF.Sin(_age * 6));
        if (_age < _lasts)
            return;
        _air.Rate = 0;
        _air.RemovesNode = true;
    }
}
