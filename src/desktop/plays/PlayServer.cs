using System.Text.Json;

namespace Wendmoor.Desktop.Plays;

/// <summary>A request to run a play. The <see cref="PlayReport"/> with the result has the same number.</summary>
readonly record struct PlayRequest(int Number, string File, bool Rebuilds, int? Answers = null);

readonly record struct PlayReport(int Number, int Code, string Output, string Errors);

/// <summary>
/// Runs all the plays that are requested on standard input, in parallel and each with an engine of its own. A separate process for each play
/// would have to compile the same code again.
/// </summary>
static class PlayServer
{
    // The stack size of threads that run plays, in bytes. On Linux, the main thread, on which a single play runs, usually has a stack of the same size.
    public const int StackBytes = 8 << 20;

    public static int Run()
    {
        var reports = Console.Out;
        var reportLock = new Lock();
        var output = new OutputPerPlay(Console.Error);
        var errors = new OutputPerPlay(Console.Error);
        Console.SetOut(output);
        Console.SetError(errors);
        while (Console.In.ReadLine() is { } line)
        {
            var request = JsonSerializer.Deserialize<PlayRequest>(line);
            var worker = new Thread(() =>
            {
                var outputText = output.StartCollecting();
                var errorText = errors.StartCollecting();
                var exitCode = RunPlay(request);
                var report = JsonSerializer.Serialize(new PlayReport(request.Number, exitCode, outputText.ToString(), errorText.ToString()));
                lock (reportLock) reports.WriteLine(report);
            }, StackBytes);
            worker.IsBackground = true;
            worker.Start();
        }
        return 0;
    }

    public static int RunPlay(PlayRequest request)
    {
        try { return PlayProgram.Run(request.File, inWindow: false, runsAtMaxSpeed: false, request.Rebuilds, request.Answers); }
        catch (Exception exception)
        {
            // An exception that isn't caught here would end the process, and with it all the other plays.
            Console.Error.WriteLine($"{request.File} ended the program: {exception}");
            return 1;
        }
    }
}
