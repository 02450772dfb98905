using SkiaSharp;
using Velmor.Engine.Ui;

namespace Velmor.Fight;

/// <summary>Blue and red, which everybody can tell apart, for whoever looks at the fight and for the other side.</summary>
internal static class SideColors
{
    public static SKColor Of(bool isOwn) => Theme.Rgb(isOwn ? 0x2F9BFFu : 0xF0413Au);
}
