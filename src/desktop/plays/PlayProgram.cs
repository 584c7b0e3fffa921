using Wendmoor.Platform.Plays;

namespace Wendmoor.Desktop.Plays;

/// <summary>Runs one play and reports whether it has failed. Unless the play names a folder for the player's data, a temporary one is used.</summary>
static class PlayProgram
{
    public static int Run(string? file, bool inWindow, bool hurries, bool rebuilds, int? answers = null)
    {
        if (file is null) return Fail("play FILE: the file is missing");
        var own = Directory.CreateTempSubdirectory("wendmoor-play-").FullName;
        PlayWindow? window = null;
        try
        {
            var script = PlayScript.Read(file);
            if (answers is { } seed) script.VaryAnswers(seed);
            var folder = script.Data is null ? own : Directory.CreateDirectory(script.Data).FullName;
            window = inWindow ? new PlayWindow(folder, script.Width, script.Height, hurries) : null;
            var run = new PlayRun(script, folder, window, rebuilds);
            run.Play();
            return run.Failure is null ? 0 : Fail($"{file}, {run.Failure}");
        }
        catch (Exception problem) when (problem is PlayFailure or IOException or UnauthorizedAccessException)
        {
            return Fail($"{file}, {problem.Message}");
        }
        finally
        {
            window?.Dispose();
            Directory.Delete(own, recursive: true);
        }
    }

    static int Fail(string reason)
    {
        Console.Error.WriteLine(reason);
        return 1;
    }
}
