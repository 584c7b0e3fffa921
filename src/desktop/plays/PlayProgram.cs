using Wendmoor.Platform.Plays;

namespace Wendmoor.Desktop.Plays;

/// <summary>Runs one play and reports whether it has failed. Unless the play names a folder for the player's data, a temporary one is used.</summary>
static class PlayProgram
{
    public static int Run(string? file, bool inWindow, bool runsAtMaxSpeed, bool checksSaves, int? delaySeed = null)
    {
        if (file is null) return PrintFailure("play FILE: the file is missing");
        var temporaryFolder = Directory.CreateTempSubdirectory("wendmoor-play-").FullName;
        PlayWindow? window = null;
        try
        {
            var script = PlayScript.Read(file);
            if (delaySeed is { } seed) script.RandomiseDelays(seed);
            var folder = script.DataFolder is null ? temporaryFolder : Directory.CreateDirectory(script.DataFolder).FullName;
            window = inWindow ? new PlayWindow(folder, script.Width, script.Height, runsAtMaxSpeed) : null;
            var run = new PlayRun(script, folder, window, checksSaves);
            run.RunToEnd();
            return run.Failure is null ? 0 : PrintFailure($"{file}, {run.Failure}");
        }
        catch (Exception exception) when (exception is PlayFailure or IOException or UnauthorizedAccessException)
        {
            return PrintFailure($"{file}, {exception.Message}");
        }
        finally
        {
            window?.Dispose();
            Directory.Delete(temporaryFolder, recursive: true);
        }
    }

    static int PrintFailure(string reason)
    {
        Console.Error.WriteLine(reason);
        return 1;
    }
}
