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
          --data FOLDER                 keeps the player's data in this folder; the variable WENDMOOR_DATA does the same
          --content FOLDER              reads numbers, texts and maps from this folder; F5 reloads them while you play
          --develop                     starts with a shelf of test hospitals, and a workbench for watching, speeding up and changing what happens
        Wendmoor gallery FILE.png       draws all elements of the interface
          SCREEN WIDTH HEIGHT           or one screen, in a window of this size. "every" writes all screens to a folder, and lists the texts that are
                                        too long for their places. A language such as "fr" can follow the size
        Wendmoor texts [LANGUAGE]       lists the texts that a language lacks, and those translated from an older English version; "confirm" after the
                                        language declares that all are up to date
        Wendmoor island FILE.png        paints the island of the loading screen from its models
        Wendmoor icons FOLDER           draws the program's icon in the formats of each system
        Wendmoor sheet FOLDER [NAME]    takes pictures of all models of the world, or only of the sheets whose names begin with NAME
        Wendmoor play FILE              runs a play without a window, as fast as possible
          --window                      runs it in a window, at real speed
          --quick                       runs it in a window, as fast as possible, for taking pictures
          --rebuild                     keeps reloading the hospital, and reports what a save loses
          --answers SEED                lets background work be answered early, late and out of order, as the line "answers" does
        Wendmoor answers FOLDER COUNT   runs all plays in this folder with COUNT such seeds, and reports those that fail
          FIRST                         begins with this seed
          --rebuild                     also keeps reloading the hospital
        Wendmoor benchmark              measures the cost of a frame in a full hospital
        Wendmoor benchmark ward         measures the same for a full maternity ward
        Wendmoor benchmark interface    measures the cost of the fullest screens
        Wendmoor benchmark paths        measures how fast people find their way through a full hospital
        Wendmoor benchmark people       measures the cost of a hundred people walking
        Wendmoor benchmark moves        measures how fast a room follows the pointer over a full hospital
        Wendmoor benchmark saves        measures how long it takes to save and load a full hospital
        Wendmoor benchmark numbers      measures the cost of reading a balance number
        Wendmoor damage COUNT [FIRST]   loads damaged records, and reports each one that could be neither played and saved nor refused
        Wendmoor kills COUNT            kills a running game again and again, and reports anything that was lost
        Wendmoor grow CONTENT [ID]      regenerates the neighbours' hospitals in this content folder, or only the one with this id
        Wendmoor town                   creates whatever is missing in the shared tables at TablesAddress
        Wendmoor sounds FOLDER          writes all sounds and some music to files

        Keys in the game: Enter taps what you have selected, or whatever the guide's hand points at. Tab and the arrow keys select, and M switches
        between the buttons and the map. The arrow keys also look around, and move what you are carrying: L picks it up, R turns it, Enter puts it
        down. Escape closes things, or puts back what you are carrying. Plus and Minus zoom, and F11 switches to full screen.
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
            "play" => Play(words),
            "plays" => PlayServer.Run(),
            "answers" => Answers(words),
            _ => Complain($"There is no command \"{words.Command}\".\n{Help}"),
        };
    }

    static int Play(CommandLine words)
    {
        int? answers = null;
        if (words.Value("--answers") is { } seed && (answers = Number([seed], 0, 0)) is null) return Complain(NoNumber);
        return PlayProgram.Run(
            words.Words.FirstOrDefault(), words.Has("--window") || words.Has("--quick"), words.Has("--quick"), words.Has("--rebuild"), answers);
    }

    static int Answers(CommandLine words) =>
        words.Words.FirstOrDefault() is not { } folder || !Directory.Exists(folder) || Directory.GetFiles(folder, "*.play").Length == 0
            ? Complain("answers FOLDER COUNT: there is no such folder, or it has no plays")
            : Number(words.Words, 1, 1) is { } count && Number(words.Words, 2, 1) is { } first
                ? Tell(AnswersProgram.Run(folder, count, first, words.Has("--rebuild"))) : Complain(NoNumber);

    static int Damage(IReadOnlyList<string> words) => Number(words, 0, 1000) is { } count && Number(words, 1, 0) is { } first
        ? Tell(DamagedRecords.Run(count, first)) : Complain(NoNumber);

    const string NoNumber = "The number must be whole, and 0 or more.";

    static int? Number(IReadOnlyList<string> words, int place, int usual) =>
        words.Count <= place
            ? usual
            : int.TryParse(words[place], System.Globalization.CultureInfo.InvariantCulture, out var number) && number >= 0 ? number : null;

    static int FoundTown()
    {
        try { return Say(SharedTown.Prepare(Content.Read<BackendSettings>("services/backend.json")).GetAwaiter().GetResult()); }
        catch (Exception problem)
            when (problem is InvalidOperationException or UriFormatException or Amazon.Runtime.AmazonClientException or Amazon.Runtime.AmazonServiceException
                or HttpRequestException)
        {
            return Complain(problem.GetBaseException().Message);
        }
    }

    static int Tell((bool IsGood, string Report) outcome) => outcome.IsGood ? Say(outcome.Report) : Complain(outcome.Report);

    // The new process starts in the same way as this one, either directly or through the .NET runtime.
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
