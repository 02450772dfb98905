namespace Velmor.Engine.Models;

/// <summary>What a figure is doing at a moment; skeletons turn it into a pose.</summary>
/// <param name="Time">Seconds, for breathing and other idle movement.</param>
/// <param name="Steps">How far it has walked, in radians of its stride.</param>
/// <param name="Pace">0 stands, 1 walks.</param>
/// <param name="Strike">0 none, then from 0 to 1 through one blow.</param>
/// <param name="Fall">0 alive, 1 lies on the ground.</param>
/// <param name="IsLeft">The blow is struck with the other hand.</param>
public readonly record struct Motion(float Time = 0, float Steps = 0, float Pace = 0, float Strike = 0, float Fall = 0, bool IsLeft = false);
