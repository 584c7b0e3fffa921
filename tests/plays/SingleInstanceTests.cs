using Wendmoor.Desktop.Window;

namespace Wendmoor.Plays.Tests;

public class SingleInstanceTests
{
    [Fact]
    public async Task The_game_starts_again_right_after_a_kill_but_not_twice_at_once()
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;
        // This simulates a killed program that hasn't ended completely yet.
        var oldLock = new FileStream(Path.Combine(folder, "running"), FileMode.Create, FileAccess.ReadWrite, FileShare.None);
        var claimTask = Task.Run(() => SingleInstance.TryClaim(folder, out _));
        await Task.Delay(300);
        await oldLock.DisposeAsync();
        using (var claimedInstance = await claimTask)
        {
            Assert.NotNull(claimedInstance);
            Assert.Null(SingleInstance.TryClaim(folder, out _));
        }
        Directory.Delete(folder, recursive: true);
    }
}
