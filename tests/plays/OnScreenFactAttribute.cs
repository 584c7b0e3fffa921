namespace Wendmoor.Plays.Tests;

/// <summary>A test that needs a screen. It is skipped on a Mac, where windows can only be opened on the program's first thread.</summary>
public sealed class OnScreenFactAttribute : FactAttribute
{
    public OnScreenFactAttribute()
    {
        var hasScreen = OperatingSystem.IsWindows()
            || OperatingSystem.IsLinux() && (Environment.GetEnvironmentVariable("DISPLAY") ?? Environment.GetEnvironmentVariable("WAYLAND_DISPLAY")) is not null;
        if (!hasScreen) Skip = "needs a screen; xvfb-run gives it one";
    }
}
