using System.Runtime.InteropServices;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// A driver without a graphics card allocates some megabytes for each frame and frees them again. The C library of Linux returns them to the
/// system every time, and using new memory takes up to half of the frame's time. So this class asks the library to keep them.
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
        catch (Exception problem) when (problem is DllNotFoundException or EntryPointNotFoundException) { } // this system has another C library
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int Set(int what, int value);
}
