using System.Numerics;
using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;
using Velmor.Engine.Scenes;

namespace Velmor.Art;

/// <summary>Bursts of particles that happen once; each is a node that removes itself.</summary>
public static class Effects
{
    /// <summary>Opaque fire with one bright flash: light alone would vanish on grass.</summary>
    public static Node Explosion(Vector3 place, float size = 1)
    {
        var fire = new ParticleStyle
        {
            Shape = SpriteShape.Puff,
            Life = (0.5f, 1.1f),
            Spread = new(0.9f * size, 0.25f, 0.9f * size),
            Velocity = (new Vector3(-1.9f, 1.2f, -1.9f) * size, new Vector3(1.9f, 4.4f, 1.9f) * size),
            Drag = 2.2f,
            Size = (0.55f * size, 0.95f * size),
            Growth = 0.2f,
            Colour = 0xFFD75A,
            EndColour = 0xEC3E10,
            EndOpacity = 0.8f,
        };
        return Burst(place, [
            (1, new() { Flat = true, Life = (4, 4), Size = (1.9f * size, 1.9f * size), Colour = 0x1E100C, EndColour = 0x1E100C, Opacity = 0.65f }),
            (14, new()
            {
                Shape = SpriteShape.Puff,
                Life = (0.9f, 1.8f),
                Spread = new(0.8f * size, 0.5f, 0.8f * size),
                Velocity = (new(-1.2f, 0.8f, -1), new(1.2f, 2.4f, 1)),
                Drag = 1.6f,
                Size = (0.4f * size, 0.7f * size),
                Growth = 2,
                Spin = 1,
                Colour = 0x5C383A,
                EndColour = 0x78687C,
            }),
            ((int)(22 * size), fire),
            (1, new()
            {
                Shape = SpriteShape.Ring,
                Flat = true,
                Life = (0.8f, 0.8f),
                Size = (1.0f * size, 1.0f * size),
                Growth = 3.4f,
                Colour = 0xFFF6C8,
                EndColour = 0xFF9632,
            }),
            (1, new() { Additive = true, Life = (0.4f, 0.4f), Size = (3.4f * size, 3.4f * size), Growth = 1.6f, Colour = 0xFFF0BE, EndColour = 0xFF6E14 }),
            ((int)(24 * size), Sparks(0xFFE68C, 0xFF5A14, 5 * size) with { Life = (0.6f, 1.1f), Gravity = -7 }),
        ]);
    }

    /// <summary>Sparks where a blow lands.</summary>
    public static Node Hit(Vector3 place, Rgb? colour = null) =>
        Burst(place, [(6, Sparks(colour ?? 0xFFFAD2, (colour ?? 0xFFBE46) * 0.8f, 2.6f))]);

    /// <summary>The flash of a weapon.</summary>
    public static Node Shot(Vector3 place, Rgb colour) => Burst(place, [(1, new()
    {
        Additive = true, Life = (0.14f, 0.14f), Size = (0.5f, 0.5f), Growth = 1.6f, Colour = Rgb.White, EndColour = colour,
    })]);

    /// <summary>White dust of someone who leaves the field.</summary>
    public static Node Puff(Vector3 place) => Burst(place, [(7, new()
    {
        Shape = SpriteShape.Puff, Life = (0.6f, 0.9f), Spread = new(0.3f, 0.3f, 0.3f), Velocity = (new(-0.6f, 0.4f, -0.6f), new(0.6f, 1.2f, 0.6f)),
        Size = (0.2f, 0.3f), Growth = 2.4f, Spin = 1, EndColour = 0xDCD7EB, Opacity = 0.85f,
    })]);

    /// <summary>Dust and confetti where something new stands.</summary>
    public static Node Cheer(Vector3 place, float size)
    {
        Rgb[] colours = [0xFF5A7A, 0xFFD23F, 0x4FC3F7, 0x8BD450, 0xB87AF0];
        return Burst(place, [
            (18, new()
            {
                Shape = SpriteShape.Puff,
                Life = (0.6f, 1.1f),
                Spread = new(size / 2, 0.1f, size / 2),
                Velocity = (new(-1.6f, 0.3f, -1.6f), new(1.6f, 1.2f, 1.6f)),
                Drag = 1.5f,
                Size = (0.5f, 0.8f),
                Growth = 1.8f,
                Spin = 1,
                EndColour = 0xF0E8D8,
                Opacity = 0.9f,
            }),
            .. colours.Select(colour => (12, new ParticleStyle
            {
                Shape = SpriteShape.Disc,
                Life = (1.2f, 2),
                Spread = new(size / 4, size / 4, size / 4),
                Velocity = (new(-2.2f, 4, -2.2f), new(2.2f, 7.5f, 2.2f)),
                Gravity = -7,
                Drag = 0.8f,
                Size = (0.12f, 0.2f),
                Colour = colour,
                EndColour = colour,
                EndOpacity = 0.7f,
            })),
        ]);
    }

    private static ParticleStyle Sparks(Rgb from, Rgb to, float speed) => new()
    {
        Additive = true,
        Life = (0.2f, 0.35f),
        Velocity = (new Vector3(-1, 0.1f, -1) * speed, new Vector3(1, 1.2f, 1) * speed),
        Gravity = -4,
        Size = (0.10f, 0.19f),
        Growth = 0.1f,
        Colour = from,
        EndColour = to,
    };

    private static Node Burst(Vector3 place, (int Count, ParticleStyle Style)[] particles) => new("Effect")
    {
        Position = place,
        Components = { new Burster { Particles = particles }, new ParticleEmitter { RemovesNode = true } },
    };

    private sealed class Burster : Component
    {
        public required (int Count, ParticleStyle Style)[] Particles { get; init; }

        protected override void OnShown()
        {
            foreach (var (count, style) in Particles)
                Get<ParticleEmitter>()!.Burst(count, style);
        }
    }
}
