using Wendmoor.Hospital;
using Wendmoor.Neighbours;

namespace Wendmoor.Desktop.Plays;

/// <summary>Uses simulated players to regenerate the hospitals of all neighbours and of the old doctor, or of only one of them.</summary>
static class NeighbourGenerator
{
    const int MaxParallel = 4;

    public static int Run(IReadOnlyList<string> arguments)
    {
        if (arguments.FirstOrDefault() is not { } folder || !Directory.Exists(folder)) return PrintError("grow CONTENT [ID]: there is no such folder");
        var neighbourIds = NeighbourProfiles.All.Select(static neighbour => neighbour.id).Append(VisitingController.WiseSaveID)
            .Where(id => arguments.Count < 2 || id == arguments[1]).ToList();
        if (neighbourIds.Count == 0) return PrintError($"there is no neighbour \"{arguments[1]}\"");
        var failureCount = 0;
        Parallel.ForEach(neighbourIds, new ParallelOptions { MaxDegreeOfParallelism = MaxParallel }, neighbour =>
        {
            var play = Path.GetTempFileName();
            File.WriteAllText(play, $"grow {neighbour} \"{Path.GetFullPath(folder)}\"\n");
            if (PlayProgram.Run(play, inWindow: false, runsAtMaxSpeed: false, checksSaves: false) == 0) Console.WriteLine(neighbour);
            else Interlocked.Increment(ref failureCount);
            File.Delete(play);
        });
        return failureCount;
    }

    static int PrintError(string text)
    {
        Console.Error.WriteLine(text);
        return 2;
    }
}
