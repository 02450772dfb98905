using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Velmor.Engine.Platform;

/// <summary>
/// X tells of each press and release twice: once for the device, once for the pointer that the device moves. Where the second
/// press comes only after the first release, as under window managers that look at each click first, one click turns into
/// two. Both carry the server's time, which the library doesn't pass on; so we read it and let each press through once.
/// </summary>
internal static unsafe class XPresses
{
    private const int CorePress = 4, CoreRelease = 5, Extended = 35;

    private static readonly Dictionary<(SDL_EventType Kind, byte Button), ulong> s_delivered = [];
    private static ulong? s_time;

    public static void Watch()
    {
        s_delivered.Clear();
        s_time = null;
        if (OperatingSystem.IsLinux())
            SDL_SetX11EventHook(&Hear, 0);
        SDL_SetEventFilter(&IsNew, 0);
    }

    /// <summary>What the library reports from now on stems from a press or release at this time of the X server; null: from something else.</summary>
    internal static void HeardAt(ulong? time) => s_time = time;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Hear(nint _, nint xEvent)
    {
        HeardAt(*(int*)xEvent switch
        {
            CorePress or CoreRelease => ((CoreButton*)xEvent)->Time.Value,
            Extended when ((ExtendedEvent*)xEvent)->Kind is CorePress or CoreRelease && ((ExtendedEvent*)xEvent)->Data is not null and var data
                => data->Time.Value,
            _ => null,
        });
        return true;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool IsNew(nint _, SDL_Event* e)
    {
        if (s_time is not { } time || e->Type is not (SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP))
            return true;
        var press = (e->Type, e->button.button);
        if (s_delivered.TryGetValue(press, out ulong last) && last == time)
            return false;
        s_delivered[press] = time;
        return true;
    }

#pragma warning disable CS0649 // The system fills these in.
    private struct EventHead
    {
        public int Type;
        public CULong Serial;
        public int IsSent;
        public nint Display;
    }

    private struct CoreButton
    {
        public EventHead Head;
        public CULong Window, Root, Child;
        public CULong Time;
    }

    private struct ExtendedEvent
    {
        public EventHead Head;
        public int Extension;
        public int Kind;
        public uint Cookie;
        public ExtendedButton* Data;
    }

    private struct ExtendedButton
    {
        public EventHead Head;
        public int Extension;
        public int Kind;
        public CULong Time;
    }
#pragma warning restore CS0649
}
