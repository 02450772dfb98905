using Velmor.Engine.Models;

namespace Velmor.Art;

/// <summary>What may differ between two things of one kind.</summary>
public readonly record struct Look(int Level, Rgb Team)
{
    public static readonly Look Default = new(1, Palette.Blue);

    public static readonly Look Enemy = new(1, Palette.Red);
}
