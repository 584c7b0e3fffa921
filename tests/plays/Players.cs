using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text;
using System.Text.Json;
using Wendmoor.Desktop.Plays;

namespace Wendmoor.Plays.Tests;

/// <summary>Starts the real program once and lets it run several plays at the same time, so that its code is only compiled once.</summary>
sealed class Players
{
    readonly ConcurrentDictionary<int, TaskCompletionSource<PlayReport?>> awaited = new();
    readonly Process program;
    readonly Lock gate = new();
    readonly StringBuilder complaints = new();
    int count;

    public Players()
    {
        var start = PlayTests.Start("plays");
        start.RedirectStandardInput = true;
        // All plays wait during a garbage collection, so it uses all cores.
        start.Environment["DOTNET_gcServer"] = "1";
        start.Environment["DOTNET_gcConcurrent"] = "0";
        program = Process.Start(start)!;
        program.ErrorDataReceived += (_, line) => { lock (complaints) complaints.AppendLine(line.Data); };
        program.BeginErrorReadLine();
        new Thread(Listen) { IsBackground = true }.Start();
    }

    public bool HaveLeft => program.HasExited;

    /// <summary>The error output that comes from the program itself and not from a play.</summary>
    public string Complaints { get { lock (complaints) return complaints.ToString().Trim(); } }

    /// <returns>The report, or null if the program has ended, whether because of this play or another one.</returns>
    public PlayReport? Play(string file, bool rebuilds, int? answers)
    {
        var answer = new TaskCompletionSource<PlayReport?>();
        var request = new PlayRequest(Interlocked.Increment(ref count), file, rebuilds, answers);
        awaited[request.Number] = answer;
        try
        {
            lock (gate) program.StandardInput.WriteLine(JsonSerializer.Serialize(request));
        }
        catch (IOException) { return null; }
        if (HaveLeft) answer.TrySetResult(null);
        return answer.Task.Result;
    }

    void Listen()
    {
        while (program.StandardOutput.ReadLine() is { } line)
        {
            var report = JsonSerializer.Deserialize<PlayReport>(line);
            if (awaited.TryRemove(report.Number, out var answer)) answer.TrySetResult(report);
        }
        program.WaitForExit();
        foreach (var answer in awaited.Values) answer.TrySetResult(null);
    }
}
