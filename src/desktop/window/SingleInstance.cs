using System.IO.Pipes;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Wendmoor.Desktop.Window;

/// <summary>
/// A lock on a data folder, which only one running program can hold. Two programs would overwrite each other's hospital, so a second one only
/// asks the first to show its window, and then ends.
/// </summary>
sealed partial class SingleInstance : IDisposable
{
    const int ASFW_ANY = -1;

    readonly FileStream lockFile;
    readonly CancellationTokenSource cancellation = new();

    /// <summary>Called on another thread when the program has been started again with the same data folder.</summary>
    public Action? SecondInstanceStarted { get; set; }

    SingleInstance(FileStream lockFile, string pipe)
    {
        this.lockFile = lockFile;
        _ = Listen(pipe);
    }

    /// <summary>Claims the data folder, or returns null if another program is using it. That program is then asked to show its window.</summary>
    /// <param name="refusalReason">If this method returns null, this is the reason why the other program couldn't be asked; null if it was asked.</param>
    public static SingleInstance? TryClaim(string folder, out string? refusalReason)
    {
        // A hash is used because pipe names must be short on macOS, while a folder's path can have any length.
        var pipe = "wendmoor-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(folder)))[..12];
        var path = Path.Combine(folder, "running");
        refusalReason = null;
        for (var tries = 0; ; tries++)
            try { return new SingleInstance(new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None), pipe); }
            catch (IOException) when (File.Exists(path))
            {
                if (tries == 0) refusalReason = NotifyFirstInstance(pipe);
                if (tries == MaxTries) return null;
                Thread.Sleep(RetryMilliseconds);
            }
    }

    // A program that has just been killed may hold the lock for another moment. The lock is therefore requested several times.
    const int MaxTries = 10, RetryMilliseconds = 100;

    /// <returns>The reason why the other program doesn't respond; null if it does.</returns>
    static string? NotifyFirstInstance(string pipe)
    {
        // On Windows, only the program that the player has just started can allow another one to bring its window to the front.
        if (OperatingSystem.IsWindows()) AllowSetForegroundWindow(ASFW_ANY);
        try
        {
            using var stream = new NamedPipeClientStream(".", pipe, PipeDirection.Out, PipeOptions.CurrentUserOnly);
            stream.Connect(1000);
            return null;
        }
        catch (Exception exception) when (exception is TimeoutException or IOException or UnauthorizedAccessException) { return exception.Message; }
    }

    async Task Listen(string pipe)
    {
        try
        {
            while (true)
            {
                await using var stream = new NamedPipeServerStream(pipe, PipeDirection.In, 1, PipeTransmissionMode.Byte,
                    PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
                await stream.WaitForConnectionAsync(cancellation.Token).ConfigureAwait(false);
                SecondInstanceStarted?.Invoke();
            }
        }
        catch (OperationCanceledException) { }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"A second start won't bring this window to the front: {exception.Message}");
        }
    }

    public void Dispose()
    {
        cancellation.Cancel();
        lockFile.Dispose();
    }

    [LibraryImport("user32")]
    private static partial int AllowSetForegroundWindow(int process);
}
