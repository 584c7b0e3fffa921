using System.Diagnostics;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Desktop.Window;

/// <summary>Limits how long a program that has been asked to end waits for its last save.</summary>
sealed class LastSaveTimer(Engine engine)
{
    // A server that doesn't answer must not keep the window open. The player's own disk may be slow, or another program may lock the file for a
    // while. The disk is given more time, because an unfinished save could be lost.
    static readonly TimeSpan ServerTimeout = TimeSpan.FromSeconds(5), DiskTimeout = TimeSpan.FromSeconds(45);

    readonly Stopwatch timeSinceQuit = new(), serverWait = new();

    /// <summary>Whether the program has to keep running, because it hasn't been asked to end or should still wait for its last save.</summary>
    public bool MustKeepRunning
    {
        get
        {
            if (!engine.IsQuitting) return true;
            timeSinceQuit.Start();
            // The hospital isn't sent to a server until the disk has finished, so the time spent on writing doesn't count as waiting for the
            // server. A write doesn't reset the timer, because the game goes on and writes something every few seconds.
            var isWriting = Preferences.IsWriting;
            if (isWriting) serverWait.Stop(); else serverWait.Start();
            return !engine.CanExit && (isWriting || serverWait.Elapsed < ServerTimeout) && timeSinceQuit.Elapsed < DiskTimeout;
        }
    }
}
