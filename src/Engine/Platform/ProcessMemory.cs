using System.Runtime.InteropServices;

namespace Velmor.Engine.Platform;

/// <summary>
/// Without a graphics card, all textures lie in the process's own memory. The C library of Linux keeps what was freed in
/// between for later, which after an hour of opened and closed windows is more than the game itself needs.
/// </summary>
public static partial class ProcessMemory
{
    // From malloc.h of glibc.
    private const int TrimThreshold = -1, MapThreshold = -3, MostArenas = -8;

    private const int LargeBlock = 128 << 10;

    // Drawing takes and frees some megabytes in each frame: given back, they would have to be fetched again in the next.
    private const int MostFree = 16 << 20;

    /// <summary>
    /// Has large blocks go back to the system as soon as they are freed, and small ones once they are many.
    /// Call it before there are other threads: each may get a heap of its own, and holes in all of them add up.
    /// </summary>
    public static void ReturnFreed()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = SetOption(MapThreshold, LargeBlock);
            _ = SetOption(TrimThreshold, MostFree);
            _ = SetOption(MostArenas, 2);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries return it by themselves.
        }
    }

    /// <summary>Gives back what was freed, best after a collection. Takes some ten milliseconds: for moments when nobody looks.</summary>
    public static void Trim()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            _ = Trim(0);
        }
        catch (EntryPointNotFoundException)
        {
            // As above.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint kept);
}
