using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using System.Text.Json;
using Wendmoor.Desktop.Plays;

namespace Wendmoor.Plays.Tests;

/// <summary>
/// Runs plays in one process of the real program, so that its code isn't compiled again for each play. Several plays can run at the same time.
/// </summary>
sealed class PlayRunner
{
    readonly ConcurrentDictionary<int, TaskCompletionSource<PlayReport?>> pendingReports = new();
    readonly Process program;
    readonly Lock inputLock = new();
    readonly StringBuilder errors = new();
    int requestCount;

    public PlayRunner()
    {
        var start = PlayTests.CreateStartInfo("plays");
        start.RedirectStandardInput = true;
        // All plays have to wait during a garbage collection, so let it use all cores.
        start.Environment["DOTNET_gcServer"] = "1";
        start.Environment["DOTNET_gcConcurrent"] = "0";
        program = Process.Start(start)!;
        program.ErrorDataReceived += (_, line) => { lock (errors) errors.AppendLine(line.Data); };
        program.BeginErrorReadLine();
        new Thread(ReadReports) { IsBackground = true }.Start();
    }

    public bool HasExited => program.HasExited;

    /// <summary>The error output that comes from the program itself and not from a play.</summary>
    public string Errors { get { lock (errors) return errors.ToString().Trim(); } }

    /// <returns>The report, or null if the program has ended, which may be the fault of another play.</returns>
    public PlayReport? Play(string file, bool rebuilds, int? answersSeed)
    {
        var reportSource = new TaskCompletionSource<PlayReport?>();
        var request = new PlayRequest(Interlocked.Increment(ref requestCount), file, rebuilds, answersSeed);
        pendingReports[request.Number] = reportSource;
        try
        {
            lock (inputLock) program.StandardInput.WriteLine(JsonSerializer.Serialize(request));
        }
        catch (IOException) { return null; }
        if (HasExited) reportSource.TrySetResult(null);
        return reportSource.Task.Result;
    }

    void ReadReports()
    {
        while (program.StandardOutput.ReadLine() is { } line)
        {
            var report = JsonSerializer.Deserialize<PlayReport>(line);
            if (pendingReports.TryRemove(report.Number, out var reportSource)) reportSource.TrySetResult(report);
        }
        program.WaitForExit();
        foreach (var reportSource in pendingReports.Values) reportSource.TrySetResult(null);
    }
}
