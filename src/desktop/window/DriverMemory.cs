using System.Runtime.InteropServices;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// Tells the C library of Linux to keep memory that has been freed. Without a graphics card, the graphics driver needs several megabytes for each
/// frame, and getting them from the system each time would be slow.
/// </summary>
static partial class DriverMemory
{
    const int M_TRIM_THRESHOLD = -1, M_MMAP_THRESHOLD = -3, Megabyte = 1 << 20;

    public static void KeepFreedMemory()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            SetOption(M_TRIM_THRESHOLD, 64 * Megabyte);
            SetOption(M_MMAP_THRESHOLD, 16 * Megabyte);
        }
        catch (Exception exception) when (exception is DllNotFoundException or EntryPointNotFoundException) { } // this system uses a different C library
    }

    [LibraryImport("libc.so.6", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
