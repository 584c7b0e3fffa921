using Wendmoor.Neighbours;

namespace Wendmoor.Desktop.Plays;

/// <summary>Plays each neighbour's hospital from its first day, several side by side.</summary>
static class GrowingProgram
{
    const int AtOnce = 4;

    public static int Run(IReadOnlyList<string> words)
    {
        if (words.FirstOrDefault() is not { } folder) return Complain("grow FOLDER: the folder is missing");
        var whom = Street.Residents.Where(who => words.Count < 2 || who.id == words[1]).ToList();
        if (whom.Count == 0) return Complain($"there is no neighbour \"{words[1]}\"");
        Directory.CreateDirectory(folder);
        var failures = 0;
        Parallel.ForEach(whom, new ParallelOptions { MaxDegreeOfParallelism = AtOnce }, who =>
        {
            var play = Path.GetTempFileName();
            File.WriteAllText(play, $"grow {who.id} \"{Path.GetFullPath(folder)}\"\n");
            if (PlayProgram.Run(play, inWindow: false, hurries: false, rebuilds: false) == 0) Console.WriteLine(who.name);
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
