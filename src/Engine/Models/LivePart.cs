using System.Numerics;

namespace Velmor.Engine.Models;

/// <summary>A part of a model that moves by itself, while the rest may stand still for ever.</summary>
public abstract record LivePart;

/// <summary>Turns about an axis through its own origin, as wings and water wheels do.</summary>
public sealed record TurningPart(Mesh Mesh, Vector3 Axis, float DegreesPerSecond) : LivePart;

/// <summary>Moves in the wind only, as flags do; its corners carry the sway.</summary>
public sealed record WavingPart(Mesh Mesh) : LivePart;

/// <summary>Smoke that rises from here.</summary>
public sealed record SmokePart(Rgb Colour, float Size = 1) : LivePart;
