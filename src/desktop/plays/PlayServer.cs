using System.Text.Json;

namespace Wendmoor.Desktop.Plays;

/// <summary>A request to run one play, read from the standard input.</summary>
readonly record struct PlayRequest(int Number, string File, bool Rebuilds, int? Answers = null);

/// <summary>The result of one play, with everything that it has written.</summary>
readonly record struct PlayReport(int Number, int Code, string Output, string Errors);

/// <summary>
/// Runs each play that it reads, side by side and with an engine of its own, until the input ends. A separate program for each play would spend
/// more time on compiling its code than on playing.
/// </summary>
static class PlayServer
{
    // The size of the stack in bytes. This is as much as the main thread has, on which a play normally runs.
    public const int Stack = 8 << 20;

    public static int Run()
    {
        var (answers, gate) = (Console.Out, new Lock());
        var (output, errors) = (new OutputPerPlay(Console.Error), new OutputPerPlay(Console.Error));
        Console.SetOut(output);
        Console.SetError(errors);
        while (Console.In.ReadLine() is { } line)
        {
            var request = JsonSerializer.Deserialize<PlayRequest>(line);
            var stage = new Thread(() =>
            {
                var (said, complained) = (output.Begin(), errors.Begin());
                var code = Play(request);
                var report = JsonSerializer.Serialize(new PlayReport(request.Number, code, said.ToString(), complained.ToString()));
                lock (gate) answers.WriteLine(report);
            }, Stack);
            stage.IsBackground = true;
            stage.Start();
        }
        return 0;
    }

    static int Play(PlayRequest request)
    {
        try { return PlayProgram.Run(request.File, inWindow: false, hurries: false, request.Rebuilds, request.Answers); }
        catch (Exception problem)
        {
            // If the play had a program of its own, this exception would end it. Here, it must not end the other plays.
            Console.Error.WriteLine($"{request.File} ended the program: {problem}");
            return 1;
        }
    }
}
