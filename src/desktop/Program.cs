using System.Diagnostics;
using Wendmoor.Backend;
using Wendmoor.Balance;
using Wendmoor.Desktop.Plays;
using Wendmoor.Desktop.Sound;
using Wendmoor.Desktop.Window;
using Wendmoor.DevTools.Crowds;
using Wendmoor.DevTools.Saves;
using Wendmoor.Map;

namespace Wendmoor.Desktop;

static class Program
{
    const string Help = """
        Wendmoor                        opens the hospital
          --data FOLDER                 keeps the player's data there (or set WENDMOOR_DATA)
          --content FOLDER              reads numbers, texts and maps from there, and anew at F5; also for plays in a window
          --develop                     begins at a shelf of test hospitals, with a workbench to see, speed up and change what happens
        Wendmoor gallery FILE.png       shows all elements of the interface on one picture
          SCREEN WIDTH HEIGHT           or one screen, in a window of this size; "every" for a folder with each, and a list of texts too
                                        long for their places; behind the size a language, as "fr"
        Wendmoor texts [LANGUAGE]       tells which texts a language lacks, and which are made from older English; "confirm" behind it: none are
        Wendmoor island FILE.png        paints the loading screen's island from its models
        Wendmoor icons FOLDER           draws the program's icon as the systems want it
        Wendmoor sheet FOLDER           photographs all models of the world
        Wendmoor play FILE              plays a play without a window, as fast as it can
          --window                      plays it in one, at real speed
          --quick                       plays it in one, as fast as it can: for its pictures
          --rebuild                     loads the hospital anew all the time and finds what a save loses
        Wendmoor benchmark              measures what a frame of a full hospital costs
        Wendmoor benchmark ward         measures the same of a full maternity ward
        Wendmoor benchmark interface    measures what the fullest screens cost
        Wendmoor benchmark paths        measures how fast people find their way in one
        Wendmoor benchmark people       measures what a hundred people on their way cost
        Wendmoor benchmark moves        measures how fast a room follows the pointer over one
        Wendmoor benchmark saves        measures how long saving and loading one take
        Wendmoor benchmark numbers      measures what reading a tuned number costs
        Wendmoor damage COUNT [FIRST]   loads damaged records and tells of each that can't be played, saved or refused
        Wendmoor kills COUNT            kills a playing game again and again and tells what didn't come back
        Wendmoor grow CONTENT [ID]      grows the neighbours' hospitals anew, into the content folder
        Wendmoor town                   makes what the shared tables at TablesAddress lack
        Wendmoor sounds FOLDER          writes all sounds and some music as files

        Keys in the game: Enter does what the guide's hand shows, and taps what you have chosen. Tab and the arrows choose, M jumps between
        the buttons and the map. Arrows also look around, and carry what is in the hand: L lifts it, R turns it, Enter sets it down.
        Escape closes or puts back, Plus and Minus zoom, F11 fills the screen.
        """;

    static int Main(string[] arguments)
    {
        Terminal.Open(isCalled: arguments.Length > 0);
        var words = new CommandLine(arguments);
        if (words.Has("--help")) return Say(Help);
        if (OpenContent.Open(words.Value("--content")) is { } problem) return Complain(problem);
        var folder = words.Value("--data");
        return words.Command switch
        {
            null => GameProgram.Run(folder, words.Has("--develop")),
            "gallery" => Gallery.Write(words.Words),
            "texts" => Say(TextReport.Of(words.Words)),
            "island" => Drawing.IslandPicture.Write(words.Words.FirstOrDefault() ?? "island.png"),
            "icons" => IconFiles.Write(words.Words.FirstOrDefault() ?? "."),
            "sheet" => ModelSheets.Write(words.Words),
            "benchmark" when words.Words is ["interface"] => Measuring.InterfaceBenchmark.Run(),
            "benchmark" when words.Words is ["paths"] => Say(PathBenchmark.Run()),
            "benchmark" when words.Words is ["moves"] => Say(MovingBenchmark.Run()),
            "benchmark" when words.Words is ["people"] => Say(Crowd.Measure()),
            "benchmark" when words.Words is ["saves"] => Say(SaveBenchmark.Run()),
            "benchmark" when words.Words is ["numbers"] => Say(NumbersBenchmark.Run()),
            "benchmark" when words.Words is ["ward"] => Measuring.Benchmark.Run(isWard: true),
            "benchmark" => Measuring.Benchmark.Run(),
            "damage" => Damage(words.Words),
            "kills" => Number(words.Words, 0, 100) is { } count ? Tell(Kills.Run(count, KilledGameIn)) : Complain(NoNumber),
            "be-killed" when words.Words is [var home] => PlayUntilKilled(home),
            "grow" => GrowingProgram.Run(words.Words),
            "town" => FoundTown(),
            "sounds" => SoundFiles.Write(words.Words.FirstOrDefault() ?? "sounds"),
            "play" =>
                PlayProgram.Run(words.Words.FirstOrDefault(), words.Has("--window") || words.Has("--quick"), words.Has("--quick"), words.Has("--rebuild")),
            "plays" => PlayHouse.Run(),
            _ => Complain($"There is no command \"{words.Command}\".\n{Help}"),
        };
    }

    static int Damage(IReadOnlyList<string> words) => Number(words, 0, 1000) is { } count && Number(words, 1, 0) is { } first
        ? Tell(DamagedRecords.Run(count, first)) : Complain(NoNumber);

    const string NoNumber = "A whole number is expected, 0 or more.";

    static int? Number(IReadOnlyList<string> words, int place, int usual) =>
        words.Count <= place
            ? usual
            : int.TryParse(words[place], System.Globalization.CultureInfo.InvariantCulture, out var number) && number >= 0 ? number : null;

    static int FoundTown()
    {
        try { return Say(SharedTown.Found(Content.Read<BackendSettings>("services/backend.json")).GetAwaiter().GetResult()); }
        catch (Exception problem)
            when (problem is InvalidOperationException or UriFormatException or Amazon.Runtime.AmazonClientException or Amazon.Runtime.AmazonServiceException
                or HttpRequestException)
        {
            return Complain(problem.GetBaseException().Message);
        }
    }

    static int Tell((bool IsGood, string Report) outcome) => outcome.IsGood ? Say(outcome.Report) : Complain(outcome.Report);

    // This program once more, whether it was started by itself or through the runtime's own.
    static ProcessStartInfo KilledGameIn(string folder)
    {
        var (program, self) = (Environment.ProcessPath!, Path.Combine(AppContext.BaseDirectory, "Wendmoor.dll"));
        return new ProcessStartInfo(program, Path.GetFileNameWithoutExtension(program) == "dotnet" ? [self, "be-killed", folder] : ["be-killed", folder]);
    }

    static int PlayUntilKilled(string folder)
    {
        KilledGame.Play(folder);
        return 0;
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
