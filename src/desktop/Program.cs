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
        Wendmoor island FOLDER          paints the island of the loading screen from its models, by day and by night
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
        Terminal.AttachToParent(hasArguments: arguments.Length > 0);
        var commandLine = new CommandLine(arguments);
        if (commandLine.Has("--help")) return Print(Help);
        if (commandLine.Error is { } mistake) return PrintError(mistake);
        if (ContentReload.Enable(commandLine.GetValue("--content")) is { } error) return PrintError(error);
        var folder = commandLine.GetValue("--data");
        return commandLine.Command switch
        {
            null => GameProgram.Run(folder, commandLine.Has("--develop")),
            "gallery" => Gallery.Write(commandLine.Arguments),
            "texts" => Print(TextReport.Create(commandLine.Arguments)),
            "island" => Drawing.LoadingIslandPicture.PaintToFiles(commandLine.Arguments.FirstOrDefault() ?? "."),
            "icons" => IconFiles.Write(commandLine.Arguments.FirstOrDefault() ?? "."),
            "sheet" => ModelSheets.Write(commandLine.Arguments),
            "benchmark" when commandLine.Arguments is ["interface"] => Measuring.InterfaceBenchmark.Run(),
            "benchmark" when commandLine.Arguments is ["paths"] => Print(PathBenchmark.Run()),
            "benchmark" when commandLine.Arguments is ["moves"] => Print(MovingBenchmark.Run()),
            "benchmark" when commandLine.Arguments is ["people"] => Print(Crowd.Measure()),
            "benchmark" when commandLine.Arguments is ["saves"] => Print(SaveBenchmark.Run()),
            "benchmark" when commandLine.Arguments is ["numbers"] => Print(BalanceBenchmark.Run()),
            "benchmark" when commandLine.Arguments is ["ward"] => Measuring.Benchmark.Run(isWard: true),
            "benchmark" => Measuring.Benchmark.Run(),
            "damage" => TestDamagedRecords(commandLine.Arguments),
            "kills" => ParseNumber(commandLine.Arguments, index: 0, defaultValue: 100) is { } count ? PrintResult(RandomKillTest.Run(count, GetKilledGameStartInfo)) : PrintError(NumberError),
            "be-killed" when commandLine.Arguments is [var home] => PlayUntilKilled(home),
            "grow" => NeighbourGenerator.Run(commandLine.Arguments),
            "town" => CreateSharedTables(),
            "sounds" => SoundFiles.Write(commandLine.Arguments.FirstOrDefault() ?? "sounds"),
            "play" => RunPlay(commandLine),
            "plays" => PlayServer.Run(),
            "answers" => TestRandomDelays(commandLine),
            _ => PrintError($"There is no command \"{commandLine.Command}\".\n{Help}"),
        };
    }

    static int RunPlay(CommandLine commandLine)
    {
        int? delaySeed = null;
        if (commandLine.GetValue("--answers") is { } seed && (delaySeed = ParseNumber([seed], index: 0, defaultValue: 0)) is null) return PrintError(NumberError);
        return PlayProgram.Run(
            commandLine.Arguments.FirstOrDefault(), commandLine.Has("--window") || commandLine.Has("--quick"), commandLine.Has("--quick"), commandLine.Has("--rebuild"), delaySeed);
    }

    static int TestRandomDelays(CommandLine commandLine) =>
        commandLine.Arguments.FirstOrDefault() is not { } folder || !Directory.Exists(folder) || Directory.GetFiles(folder, "*.play").Length == 0
            ? PrintError("answers FOLDER COUNT: there is no such folder, or it has no plays")
            : ParseNumber(commandLine.Arguments, index: 1, defaultValue: 1) is { } seedCount
            && ParseNumber(commandLine.Arguments, index: 2, defaultValue: 1) is { } firstSeed
                ? PrintResult(DelayTestProgram.Run(folder, seedCount, firstSeed, commandLine.Has("--rebuild"))) : PrintError(NumberError);

    static int TestDamagedRecords(IReadOnlyList<string> arguments) =>
        ParseNumber(arguments, index: 0, defaultValue: 1000) is { } count && ParseNumber(arguments, index: 1, defaultValue: 0) is { } first
        ? PrintResult(DamagedRecords.Run(count, first)) : PrintError(NumberError);

    const string NumberError = "The number must be whole, and 0 or more.";

    static int? ParseNumber(IReadOnlyList<string> arguments, int index, int defaultValue) =>
        arguments.Count <= index
            ? defaultValue
            : int.TryParse(arguments[index], System.Globalization.CultureInfo.InvariantCulture, out var number) && number >= 0 ? number : null;

    static int CreateSharedTables()
    {
        try { return Print(TableSetup.Prepare(Content.Read<BackendSettings>("services/backend.json")).GetAwaiter().GetResult()); }
        catch (Exception exception)
            when (exception is InvalidOperationException or Amazon.Runtime.AmazonClientException or Amazon.Runtime.AmazonServiceException
                or HttpRequestException)
        {
            return PrintError(exception.GetBaseException().Message);
        }
    }

    static int PrintResult((bool IsGood, string Report) outcome) => outcome.IsGood ? Print(outcome.Report) : PrintError(outcome.Report);

    // The new process starts in the same way as this one, either directly or through the .NET runtime.
    static ProcessStartInfo GetKilledGameStartInfo(string folder)
    {
        var program = Environment.ProcessPath!;
        var programFile = Path.Combine(AppContext.BaseDirectory, "Wendmoor.dll");
        return new ProcessStartInfo(program, Path.GetFileNameWithoutExtension(program) == "dotnet" ? [programFile, "be-killed", folder] : ["be-killed", folder]);
    }

    static int PlayUntilKilled(string dataFolder)
    {
        KilledGame.PlayUntilKilled(dataFolder);
        return 0;
    }

    static int Print(string text)
    {
        Console.WriteLine(text);
        return 0;
    }

    static int PrintError(string text)
    {
        Console.Error.WriteLine(text);
        return 2;
    }
}
