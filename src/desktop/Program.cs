using Wendmoor.Balance;
using Wendmoor.Desktop.Plays;
using Wendmoor.Desktop.Sound;
using Wendmoor.Desktop.Window;
using Wendmoor.DevTools.Pacing;
using Wendmoor.DevTools.Saves;
using Wendmoor.Map;

namespace Wendmoor.Desktop;

static class Program
{
    const string Help = """
        Wendmoor                        opens the hospital
          --data FOLDER                 keeps the player's data there (or set WENDMOOR_DATA)
        Wendmoor gallery FILE.png       shows all elements of the interface on one picture
          SCREEN WIDTH HEIGHT           or one screen, in a window of this size
        Wendmoor sheet FOLDER           photographs all models of the world
        Wendmoor play FILE              plays a play without a window, as fast as it can
          --window                      plays it in one, at real speed
          --rebuild                     loads the hospital anew all the time and finds what a save loses
        Wendmoor benchmark              measures what a frame of a full hospital costs
        Wendmoor benchmark paths        measures how fast people find their way in one
        Wendmoor benchmark saves        measures how long saving and loading one take
        Wendmoor benchmark numbers      measures what reading a tuned number costs
        Wendmoor pacing DAYS            plays the economy's data and tells how fast players come on
        Wendmoor sounds FOLDER          writes all sounds and some music as files
        """;

    static int Main(string[] arguments)
    {
        var words = new CommandLine(arguments);
        if (words.Has("--help")) return Say(Help);
        var folder = words.Value("--data");
        return words.Command switch
        {
            null => GameProgram.Run(folder),
            "gallery" => Gallery.Write(words.Words),
            "sheet" => ModelSheets.Write(words.Words),
            "benchmark" when words.Words is ["paths"] => Say(PathBenchmark.Run()),
            "benchmark" when words.Words is ["saves"] => Say(SaveBenchmark.Run()),
            "benchmark" when words.Words is ["numbers"] => Say(NumbersBenchmark.Run()),
            "benchmark" => Measuring.Benchmark.Run(),
            "pacing" => Say(PacingReport.Write(int.Parse(words.Words.FirstOrDefault() ?? "260"))),
            "sounds" => SoundFiles.Write(words.Words.FirstOrDefault() ?? "sounds"),
            "play" => PlayProgram.Run(words.Words.FirstOrDefault(), words.Has("--window"), words.Has("--rebuild")),
            _ => Complain($"There is no command \"{words.Command}\".\n{Help}"),
        };
    }

    static int Say(string text)
    {
        Console.WriteLine(text);
        return 0;
    }

    static int Complain(string text)
    {
        Console.Error.WriteLine(text);
        return 2;
    }
}
