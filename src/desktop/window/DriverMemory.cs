using System.Runtime.InteropServices;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// On a machine without a graphics card, the graphics driver allocates several megabytes for each frame and frees them again. By default, the C
/// library of Linux returns this memory to the system every time, and getting new memory takes up to half of the frame's time. This class tells
/// the library to keep the memory.
/// </summary>
static partial class DriverMemory
{
    const int TrimThreshold = -1, MmapThreshold = -3, Megabyte = 1 << 20;

    public static void Keep()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            Set(TrimThreshold, 64 * Megabyte);
            Set(MmapThreshold, 16 * Megabyte);
        }
        catch (Exception problem) when (problem is DllNotFoundException or EntryPointNotFoundException) { } // this system uses a different C library
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int Set(int what, int value);
}
