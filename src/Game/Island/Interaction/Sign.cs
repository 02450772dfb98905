using System.Numerics;
using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Island;

/// <summary>What matters more gets its place first.</summary>
internal enum SignRank { Ready, Work, Free, Name }

/// <summary>A widget that belongs to a place on the island.</summary>
internal sealed class Sign(Widget widget, SignRank rank, Vector3 anchor)
{
    public Widget Widget { get; } = widget;
    public SignRank Rank { get; } = rank;
    public Vector3 Anchor { get; set; } = anchor;

    public bool HasRoom { get; set; } = true;

    /// <summary>How far it gives way to others.</summary>
    public SKPoint Move { get; set; }
}
