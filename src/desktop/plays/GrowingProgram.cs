using Wendmoor.Hospital;
using Wendmoor.Neighbours;

namespace Wendmoor.Desktop.Plays;

/// <summary>Uses simulated players to regenerate the hospitals of all neighbours and of the old doctor, or just one of these hospitals.</summary>
static class GrowingProgram
{
    const int AtOnce = 4;

    public static int Run(IReadOnlyList<string> words)
    {
        if (words.FirstOrDefault() is not { } folder || !Directory.Exists(folder)) return Complain("grow CONTENT [ID]: there is no such folder");
        var whom = Street.Residents.Select(static who => who.id).Append(VisitingController.Wise).Where(id => words.Count < 2 || id == words[1]).ToList();
        if (whom.Count == 0) return Complain($"there is no neighbour \"{words[1]}\"");
        var failures = 0;
        Parallel.ForEach(whom, new ParallelOptions { MaxDegreeOfParallelism = AtOnce }, who =>
        {
            var play = Path.GetTempFileName();
            File.WriteAllText(play, $"grow {who} \"{Path.GetFullPath(folder)}\"\n");
            if (PlayProgram.Run(play, inWindow: false, hurries: false, rebuilds: false) == 0) Console.WriteLine(who);
            else Interlocked.Increment(ref failures);
            File.Delete(play);
        });
        return failures;
    }

    static int Complain(string text)
    {
        Console.Error.WriteLine(text);
        return 2;
    }
}
