using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Island;

/// <summary>Each kind of work keeps its colour on the roof, at the screen's edge and in the window.</summary>
internal static class WorkColors
{
    public static SKColor Of(WorkKind kind) => kind switch
    {
        WorkKind.Research => Theme.Purple,
        WorkKind.Production => Theme.Green,
        _ => Theme.Orange,
    };
}
