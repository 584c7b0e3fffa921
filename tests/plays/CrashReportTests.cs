using Wendmoor.Desktop.Window;

namespace Wendmoor.Plays.Tests;

public sealed class CrashReportTests
{
    [Fact]
    public void Players_whose_system_is_too_old_for_the_game_can_find_out_why_it_does_not_start()
    {
        // On Windows, the same exception means that a file is missing.
        if (OperatingSystem.IsWindows()) return;
        const string reason = "version `GLIBC_2.35' not found";
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        var (_, message) = CrashReport.Describe(folder, recentLines: [], new DllNotFoundException(reason));
        var report = Assert.Single(Directory.GetFiles(folder));
        Assert.Contains(report, message);
        Assert.Contains(reason, File.ReadAllText(report));
        Directory.Delete(folder, recursive: true);
    }
}
