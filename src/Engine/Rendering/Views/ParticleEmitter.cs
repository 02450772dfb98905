/*
 * Keeps the living particles in one list, where each carries the style it was sent out with, so a
 * new Style changes only later ones. OnFrame ages, moves and removes them before it sends out what
 * Rate asks for. Burst adds to the same list at once, and Draw works out each look from age
 * without changing anything.
 */
using System.Numerics;
using Velmor.Engine.Scenes;

namespace Velmor.Engine.Rendering.Views;

/// <summary>Sends out particles steadily, in bursts, or both. They stay where they are when the node moves on.</summary>
public sealed class ParticleEmitter : Sprites
{
    private record struct Particle(ParticleStyle Style, Vector3 Place, Vector3 Velocity, float Age, float Life, float Size, float Angle, float Spin);

    private readonly List<Particle> _particles = [];
    /// <summary>
    /// The seed is fixed, so each emitter draws the same sequence of numbers.
    /// </summary>
    private readonly Random _random = new(11);
    /// <summary>
    /// The part of a particle still owed, carried from frame to frame. At a Rate of 2.2 and 60
    /// frames a second each frame adds about 0.037, so one leaves about every 27 frames.
    /// </summary>
    private float _due;

    public ParticleStyle Style { get; set; } = new();

    /// <summary>How many a second.</summary>
    public float Rate { get; set; }

    /// <summary>Removes the node once the last particle is gone, for effects that happen once.</summary>
    public bool RemovesNode { get; set; }

    public void Burst(int count, ParticleStyle? style = null)
    {
        for (int i = 0; i < count; i++)
            Emit(style ?? Style);
    }

    protected internal override void OnFrame()
    {
        float delta = Time.Delta;
        // Backwards, as RemoveAt then shifts only particles that were already stepped.
        for (int i = _particles.Count - 1; i >= 0; i--)
        {
            // This is a copy of a struct: its new age counts only once it is written back below.
            var particle = _particles[i];
            particle.Age += delta;
            if (particle.Age >= particle.Life)
            {
                _particles.RemoveAt(i);
                continue;
            }
            // The floor of 0 keeps a long frame from turning the flight round: a Drag of 4 over
            // 0.5 seconds would otherwise give a factor of -1.
            var velocity = (particle.Velocity + new Vector3(0, particle.Style.Gravity * delta, 0)) * MathF.Max(0, 1 - particle.Style.Drag * delta);
            _particles[i] = particle with { Velocity = velocity, Place = particle.Place + velocity * delta, Angle = particle.Angle + particle.Spin * delta };
        }
        for (_due += Rate * delta; _due >= 1; _due--)
            Emit(Style);
        // With a Rate of 0 this already holds in the first frame, so a Burst has to come before
        // that.
        if (RemovesNode && _particles.Count == 0 && Rate <= 0)
            Node.Destroy();
    }

    internal override void Draw(SpriteBatch batch)
    {
        foreach (var particle in _particles)
        {
            var style = particle.Style;
            float age = particle.Age / particle.Life;
            // A Growth of 3.2 gives 1 + 2.2 * 0.5 = 2.1 times the size at half of the life.
            float size = particle.Size * (1 + (style.Growth - 1) * age);
            var colour = style.Colour.Mix(style.EndColour, age);
            float opacity = style.Opacity + (style.EndOpacity - style.Opacity) * age;
            if (style.Flat)
                batch.Flat(style.Shape, particle.Place, size, colour, opacity, style.Additive);
            else
                batch.Facing(style.Shape, particle.Place, size, particle.Angle, colour, opacity, style.Additive);
        }
    }

    /// <summary>
    /// Spread is applied to each axis by itself, so particles start within a box, not a ball.
    /// </summary>
    private void Emit(ParticleStyle style) => _particles.Add(new(
        style,
        Node.WorldPosition + new Vector3(Between(-1, 1), Between(-1, 1), Between(-1, 1)) * style.Spread,
        new(Between(style.Velocity.Least.X, style.Velocity.Most.X),
            Between(style.Velocity.Least.Y, style.Velocity.Most.Y), Between(style.Velocity.Least.Z, style.Velocity.Most.Z)),
        0, Between(style.Life.Least, style.Life.Most), Between(style.Size.Least, style.Size.Most), Between(0, MathF.Tau), Between(-style.Spin, style.Spin)));

    private float Between(float least, float most) => least + (most - least) * _random.NextSingle();
}
