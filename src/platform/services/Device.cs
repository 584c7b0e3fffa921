using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Services;

/// <summary>Facts about the machine and the program, for reports and support.</summary>
public static class Device
{
    public static string GameVersion { get; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "0.0.0";

    public static string Platform { get; } =
        OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : OperatingSystem.IsLinux() ? "Linux" : "Other";

    public static string OSVersion => RuntimeInformation.OSDescription;

    public static string Model => RuntimeInformation.OSArchitecture.ToString();

    public static string Language => CultureInfo.CurrentUICulture.EnglishName;

    public static int MemoryMegabytes { get; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
}
