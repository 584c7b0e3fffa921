using System.Diagnostics;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Desktop.Window;

/// <summary>Limits how long a program that has been asked to end waits for its last save.</summary>
sealed class LastSaveTimer(Engine engine)
{
    // A server that doesn't answer must not keep the window open. The player's own disk is given more time, because a save that it hasn't finished
    // would be lost: the disk may be slow, or another program may keep the file locked for a while.
    static readonly TimeSpan ServerTimeout = TimeSpan.FromSeconds(5), DiskTimeout = TimeSpan.FromSeconds(45);

    readonly Stopwatch timeSinceQuit = new(), serverWait = new();

    /// <summary>Whether the program has to keep running, because it hasn't been asked to end or is still saving.</summary>
    public bool MustKeepRunning
    {
        get
        {
            if (!engine.IsQuitting) return true;
            timeSinceQuit.Start();
            // The hospital is only sent to a server when it has been stored on the disk, so the time spent on writing doesn't count as waiting
            // for the server. The timer isn't reset by a write, because the game goes on and writes something every few seconds.
            var isWriting = Preferences.IsWriting;
            if (isWriting) serverWait.Stop(); else serverWait.Start();
            return !engine.CanExit && (isWriting || serverWait.Elapsed < ServerTimeout) && timeSinceQuit.Elapsed < DiskTimeout;
        }
    }
}
