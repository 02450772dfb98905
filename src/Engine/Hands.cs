using System.Numerics;
using Velmor.Engine.Platform;
using Velmor.Engine.Scenes;

namespace Velmor.Engine;

/// <summary>What the player's hands do at the moment. Whoever wants to move the view by itself asks here first.</summary>
public static class Hands
{
    /// <summary>A mouse that rested so long is not on its way to something.</summary>
    private const double Still = 0.3;

    private const long Mouse = 0;

    private static readonly HashSet<long> s_down = [];
    private static PointerButton s_button;
    private static double s_actedAt = double.NegativeInfinity, s_movedAt = double.NegativeInfinity;

    static Hands() => GameLoop.OnReset(static () =>
    {
        s_down.Clear();
        s_button = PointerButton.None;
        s_actedAt = s_movedAt = double.NegativeInfinity;
        Acts = 0;
    });

    /// <summary>Grows with each press and each turn of the wheel.</summary>
    public static int Acts { get; private set; }

    /// <summary>Where the last press went down, in pixels.</summary>
    public static Vector2 PressedAt { get; private set; }

    /// <summary>Something is pressed or dragged.</summary>
    public static bool AreBusy => s_down.Count > 0;

    /// <summary>The player has neither pressed nor zoomed for so many seconds, and is not about to.</summary>
    public static bool HaveRested(double seconds) =>
        !AreBusy && Time.RealNow - s_actedAt >= seconds && Time.RealNow - s_movedAt >= Math.Min(seconds, Still);

    /// <summary>
    /// The event is of another mouse button than the one that is down, and would end what that one has begun. Or it is of one at
    /// the side, which is for other programs: some players hold it for as long as they talk.
    /// </summary>
    public static bool Ignore(in InputEvent input) =>
        input is { Kind: InputKind.PointerDown or InputKind.PointerUp, Pointer: Mouse, Button: not PointerButton.None }
            && (input.Button is PointerButton.Back or PointerButton.Forward || (s_button != PointerButton.None && input.Button != s_button));

    public static void See(in InputEvent input)
    {
        if (input.Pointer == Mouse && input.Kind is InputKind.PointerDown or InputKind.PointerUp or InputKind.FocusLost)
            s_button = input.Kind == InputKind.PointerDown ? input.Button : PointerButton.None;
        switch (input.Kind)
        {
            case InputKind.PointerDown:
                s_down.Add(input.Pointer);
                PressedAt = new(input.X, input.Y);
                Act();
                break;
            case InputKind.Wheel or InputKind.Pinch:
                Act();
                break;
            case InputKind.PointerUp:
                s_down.Remove(input.Pointer);
                s_actedAt = Time.RealNow;
                break;
            case InputKind.PointerMove:
                s_movedAt = Time.RealNow;
                break;
            case InputKind.FocusLost:
                s_down.Clear();
                break;
        }
    }

    private static void Act()
    {
        Acts++;
        s_actedAt = Time.RealNow;
    }
}
