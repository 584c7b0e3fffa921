using System.Collections.Concurrent;

namespace Wendmoor.Desktop.Plays;

/// <summary>
/// Runs all plays in a folder with random delays for background work, and reports those that fail. Several plays run at the same time. The delays
/// are described in <see cref="DelaySimulator"/>.
/// </summary>
static class DelayTestProgram
{
    public static (bool IsGood, string Report) Run(string folder, int seedCount, int firstSeed, bool checksSaves)
    {
        var console = Console.Out;
        var failureCount = 0;
        var runCount = 0;
        var output = new OutputPerPlay(console);
        var errors = new OutputPerPlay(Console.Error);
        Console.SetOut(output);
        Console.SetError(errors);
        var runs = new ConcurrentQueue<(int Seed, string Play)>(
            from seed in Enumerable.Range(firstSeed, seedCount) from play in Directory.GetFiles(folder, "*.play").Order() select (seed, play));
        var workers = Enumerable.Range(0, Math.Max(1, Environment.ProcessorCount / 2)).Select(_ => new Thread(RunPlays, PlayServer.StackBytes)).ToArray();
        foreach (var worker in workers) worker.Start();
        foreach (var worker in workers) worker.Join();
        return (failureCount == 0, $"{runCount} runs, {failureCount} failed");

        void RunPlays()
        {
            while (runs.TryDequeue(out var run))
            {
                output.StartCollecting();
                var errorText = errors.StartCollecting();
                var exitCode = PlayServer.RunPlay(new PlayRequest(Number: 0, run.Play, checksSaves, run.Seed));
                Interlocked.Increment(ref runCount);
                if (exitCode == 0 && errorText.ToString().Length == 0) continue;
                Interlocked.Increment(ref failureCount);
                console.WriteLine($"play {run.Play} --answers {run.Seed}{(checksSaves ? " --rebuild" : "")}\n{errorText.ToString().TrimEnd()}\n");
            }
        }
    }
}
