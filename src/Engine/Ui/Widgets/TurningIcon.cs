/*
 * Makes an icon that turns 240 degrees a second, a full round in 1.5, by a motion that never ends
 * itself.
 */
namespace Velmor.Engine.Ui;

/// <summary>Something goes on that takes its time.</summary>
public static class TurningIcon
{
    public static Icon Create(float size)
    {
        var icon = new Icon("refresh", size) { Width = size };
        Motion.Run(icon, seconds =>
        {
            icon.Turn = (icon.Turn + seconds * 240) % 360;
            return true;
        });
        return icon;
    }
}
