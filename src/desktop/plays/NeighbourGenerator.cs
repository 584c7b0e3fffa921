using Wendmoor.Hospital;
using Wendmoor.Neighbours;

namespace Wendmoor.Desktop.Plays;

/// <summary>Uses simulated players to regenerate the hospitals of all neighbours and of the old doctor, or just one of these hospitals.</summary>
static class NeighbourGenerator
{
    const int MaxParallel = 4;

    public static int Run(IReadOnlyList<string> arguments)
    {
        if (arguments.FirstOrDefault() is not { } folder || !Directory.Exists(folder)) return PrintError("grow CONTENT [ID]: there is no such folder");
        var whom = NeighbourProfiles.All.Select(static who => who.id).Append(VisitingController.WiseSaveID)
            .Where(id => arguments.Count < 2 || id == arguments[1]).ToList();
        if (whom.Count == 0) return PrintError($"there is no neighbour \"{arguments[1]}\"");
        var failures = 0;
        Parallel.ForEach(whom, new ParallelOptions { MaxDegreeOfParallelism = MaxParallel }, who =>
        {
            var play = Path.GetTempFileName();
            File.WriteAllText(play, $"grow {who} \"{Path.GetFullPath(folder)}\"\n");
            if (PlayProgram.Run(play, inWindow: false, isQuick: false, checksSaves: false) == 0) Console.WriteLine(who);
            else Interlocked.Increment(ref failures);
            File.Delete(play);
        });
        return failures;
    }

    static int PrintError(string text)
    {
        Console.Error.WriteLine(text);
        return 2;
    }
}
