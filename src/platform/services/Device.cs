using System.ComponentModel;
using System.Diagnostics;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Wendmoor.Platform.Services;

/// <summary>Facts about the machine and the program.</summary>
public static class Device
{
    public static string GameVersion { get; } = Assembly.GetEntryAssembly()?.GetName().Version?.ToString(3) ?? "0.0.0";

    public static string Platform { get; } =
        OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : OperatingSystem.IsLinux() ? "Linux" : "Other";

    public static string OSVersion => RuntimeInformation.OSDescription;

    public static string Model => RuntimeInformation.OSArchitecture.ToString();

    /// <summary>The language that the user has chosen in the operating system, such as "de-AT"; empty if unknown.</summary>
    public static string Language { get; } = OperatingSystem.IsWindows() ? GetWindowsLanguage() : GetUnixLanguage();

    static string GetUnixLanguage()
    {
        // The first variable that is set applies. Its value looks like "de_AT.UTF-8"; "C" and "POSIX" aren't languages.
        var locale = new[] { "LC_ALL", "LC_MESSAGES", "LANG" }.Select(Environment.GetEnvironmentVariable)
            .FirstOrDefault(static value => !string.IsNullOrEmpty(value)) ?? "";
        var tag = locale.Split('.', '@')[0].Replace('_', '-');
        if (tag is not ("" or "C" or "POSIX")) return tag;
        return OperatingSystem.IsMacOS() ? GetMacLanguage() : "";
    }

    // On macOS, programs that are started from an icon don't get the environment variables for the language, so this reads the system's settings.
    static string GetMacLanguage()
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo("/usr/bin/defaults", ["read", "-g", "AppleLanguages"]) { RedirectStandardOutput = true })!;
            return ParseFirstLanguage(process.StandardOutput.ReadToEnd());
        }
        catch (Win32Exception) { return ""; }
    }

    /// <param name="list">The list as macOS prints it, such as <c>( "de-AT", en )</c>, but over several lines.</param>
    public static string ParseFirstLanguage(string list) =>
        list.Split([' ', '\n', ',', '"', '(', ')'], StringSplitOptions.RemoveEmptyEntries).FirstOrDefault() ?? "";

    // Asks Windows for the language of its menus, which needn't be the one of its dates and numbers. The runtime doesn't know it, because its
    // culture support is switched off.
    static string GetWindowsLanguage()
    {
        var name = new char[85];
        // The returned length includes the null character at the end.
        return LCIDToLocaleName(GetUserDefaultUILanguage(), name, name.Length, flags: 0) is > 1 and var length ? new string(name, 0, length - 1) : "";
    }

    [DllImport("kernel32")]
    static extern ushort GetUserDefaultUILanguage();

    [DllImport("kernel32", CharSet = CharSet.Unicode)]
    static extern int LCIDToLocaleName(uint language, [Out] char[] name, int length, uint flags);

    public static int MemoryMegabytes { get; } = (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);
}
