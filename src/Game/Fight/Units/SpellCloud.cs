using System.Numerics;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Fight;

/// <summary>A spell on the ground that it was cast on: a ring that bursts open, and what fills the air until it ends.</summary>
internal sealed class SpellCloud(int spell, float area, float seconds) : Component
{
    private const float OpensIn = 0.35f, Shortest = 0.9f, FadesIn = 0.5f;

    private readonly float radius = MathF.Max(area, 1);
    private readonly float lasts = MathF.Max(seconds, Shortest);
    private CircleView circle = null!;
    private ParticleEmitter air = null!;
    private float age;

    protected override void OnCreated()
    {
        var look = SpellLook.Of(spell);
        circle = Node.Add(new CircleView { Colour = look.Colour, Fill = 0.32f, Radius = 0.1f });
        air = Node.Add(new ParticleEmitter
        {
            Style = look.Air with { Spread = new(radius * 0.72f, 0.15f, radius * 0.72f) },
            Rate = look.Rate * radius * radius,
        });
        air.Burst(12);
        air.Burst(1, new() { Shape = SpriteShape.Ring, Flat = true, Life = (0.6f, 0.6f), Size = (radius * 0.4f, radius * 0.4f), Growth = 3, Colour = 0xFFFFFF, EndColour = look.Colour });
        air.Burst(1, new() { Additive = true, Life = (0.35f, 0.35f), Size = (radius, radius), Growth = 1.5f, Colour = look.Colour, EndColour = look.Colour, Opacity = 0.7f });
    }

    protected override void OnFrame()
    {
        age += Time.Delta;
        float open = MathF.Min(1, age / OpensIn);
        circle.Radius = radius * (1 - (1 - open) * (1 - open) * (1 - open));
        circle.Opacity = Math.Clamp((lasts - age) / FadesIn, 0, 1) * (0.75f + 0.1f * MathF.Sin(age * 6));
        if (age < lasts)
            return;
        air.Rate = 0;
        air.RemovesNode = true;
    }
}
