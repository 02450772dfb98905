using Velmor.Engine.Models;
using Velmor.Engine.Rendering;
using Velmor.Engine.Rendering.Views;

namespace Velmor.Fight;

/// <summary>How a spell is seen: the colour of its ring and of those it works on, and what fills the air.</summary>
/// <param name="Rate">Particles a second for each unit of ground.</param>
internal sealed record SpellLook(Rgb Colour, ParticleStyle Air, float Rate = 1.6f)
{
    private static readonly Dictionary<int, SpellLook> s_looks = new()
    {
        [6001] = new(0xC9D3E0, Cloud(0xE8EEF6, 0xB4C0D2), 1.1f),
        [6002] = new(0xFFB8D8, Rising(0xFFD8EA, 0xFF8FC0, SpriteShape.Disc)),
        [6003] = new(0x7FDCFF, Rising(0xE6FAFF, 0x62C8FF, SpriteShape.Ring)),
        [6004] = new(0xFFE27A, Rising(0xFFF6C8, 0xFFC93C, SpriteShape.Glow)),
        [6005] = new(0x7DE35A, Rising(0xD8FFB0, 0x55C93A, SpriteShape.Glow), 3),
        [6006] = new(0xA6E86A, Rising(0xE4FFC0, 0x7CC93A, SpriteShape.Puff)),
        [6007] = new(0xD99A3C, Creeping(0xE8B050, 0x9C5A1C)),
        [6008] = new(0x8C6A34, Creeping(0xF2D890, 0xB88A3C)),
        [6009] = new(0xA8E4FF, Falling(0xFFFFFF, 0xA8DCFF), 2.2f),
        [6010] = new(0x4FA63C, Cloud(0x8FCB5A, 0x2F7A34), 1.1f),
        [6011] = new(0xC77BFF, Rising(0xF0C8FF, 0xA24BE8, SpriteShape.Puff)),
        [6012] = new(0xFF9A3C, Rising(0xFFE0A0, 0xE8602C, SpriteShape.Glow), 2.4f),
        [6013] = new(0xFF7FC8, Rising(0xFFE4F4, 0xFF5FB0, SpriteShape.Glow), 2.4f),
        [6015] = new(0xFF7A2C, Flames(), 5),
        [6016] = new(0x9BD04A, Cloud(0xC4E070, 0x6C9A2C), 1.3f),
        [6017] = new(0x5AE0D0, Rising(0xE0FFFA, 0x3CC4B8, SpriteShape.Glow), 2.4f),
    };

    private static readonly SpellLook s_unknown = new(0xFFFFFF, Rising(0xFFFFFF, 0xFFFFFF, SpriteShape.Glow));

    public static SpellLook Of(int spell) => s_looks.GetValueOrDefault(spell, s_unknown);

    private static ParticleStyle Rising(Rgb from, Rgb to, SpriteShape shape) => new()
    {
        Shape = shape,
        Life = (0.7f, 1.3f),
        Velocity = (new(-0.15f, 1, -0.15f), new(0.15f, 2.2f, 0.15f)),
        Size = (0.10f, 0.22f),
        Growth = 0.4f,
        Colour = from,
        EndColour = to,
        Opacity = 0.95f,
    };

    private static ParticleStyle Falling(Rgb from, Rgb to) => new()
    {
        Shape = SpriteShape.Disc,
        Life = (0.9f, 1.4f),
        Velocity = (new(-0.5f, -0.2f, -0.3f), new(0.5f, 0.4f, 0.3f)),
        Gravity = -0.6f,
        Size = (0.06f, 0.13f),
        Colour = from,
        EndColour = to,
        Opacity = 1,
    };

    private static ParticleStyle Cloud(Rgb from, Rgb to) => new()
    {
        Shape = SpriteShape.Puff,
        Life = (1.4f, 2.4f),
        Velocity = (new(-0.3f, 0.1f, -0.2f), new(0.3f, 0.5f, 0.2f)),
        Size = (0.45f, 0.8f),
        Growth = 1.5f,
        Spin = 0.5f,
        Colour = from,
        EndColour = to,
        Opacity = 0.5f,
    };

    private static ParticleStyle Creeping(Rgb from, Rgb to) => new()
    {
        Shape = SpriteShape.Disc,
        Flat = true,
        Life = (1.2f, 2),
        Size = (0.25f, 0.55f),
        Growth = 1.3f,
        Colour = from,
        EndColour = to,
        Opacity = 0.7f,
    };

    private static ParticleStyle Flames() => new()
    {
        Shape = SpriteShape.Puff,
        Life = (0.5f, 1),
        Velocity = (new(-0.2f, 0.9f, -0.1f), new(0.2f, 2.2f, 0.1f)),
        Size = (0.42f, 0.75f),
        Growth = 0.25f,
        Spin = 2,
        Colour = 0xFFE070,
        EndColour = 0xEC3E10,
        Opacity = 1,
        EndOpacity = 0.85f,
    };
}
