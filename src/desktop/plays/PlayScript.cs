using System.Globalization;
using Wendmoor.Platform.Plays;

namespace Wendmoor.Desktop.Plays;

/// <summary>
/// A play, which is a script that controls the game as a player would. It contains the settings with which the game starts, and the lines to run.
/// </summary>
sealed class PlayScript
{
    static readonly string[] SettingCommands = ["new", "record", "clock", "seed", "size", "language", "service", "answers", "tutorial", "develop", "data", "running"];

    public required string File { get; init; }
    public string? Record { get; private set; }
    public DateTimeOffset StartTime { get; private set; } = new(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);
    public int Seed { get; private set; } = 1;

    /// <summary>The program starts as if it had already been running for this long.</summary>
    public TimeSpan Uptime { get; private set; }

    public int Width { get; private set; } = 1280;
    public int Height { get; private set; } = 720;
    public string? Language { get; private set; } = "English";

    /// <summary>Whether the game shows the intro and the greeting to a new player.</summary>
    public bool ShowsWelcome { get; private set; }

    /// <summary>Whether a new player also sees the title screen, between the intro and the greeting.</summary>
    public bool ShowsTitle { get; private set; }

    public bool HasTutorial { get; private set; }

    /// <summary>Whether the program starts for development, with a choice of test hospitals and with the developers' workbench.</summary>
    public bool IsForDevelopment { get; private set; }

    /// <summary>The folder in which the player's data is kept. If null, a temporary folder is used, and deleted after the play.</summary>
    public string? DataFolder { get; private set; }

    /// <summary>
    /// The "service" and "answers" lines from the play's settings and from <see cref="RandomiseDelays"/>. They are run at every start of the
    /// program.
    /// </summary>
    public List<PlayLine> StartLines { get; } = [];

    public List<PlayLine> Lines { get; } = [];

    /// <summary>Returns the full path of a file or folder that the play names. Relative paths start from the play's own folder.</summary>
    public string ResolvePath(string file) => Path.GetFullPath(file, Path.GetDirectoryName(Path.GetFullPath(File))!);

    /// <exception cref="PlayFailure">A setting is invalid, or a closing quote is missing. The message includes the number of the line.</exception>
    public static PlayScript Read(string file)
    {
        var script = new PlayScript { File = file };
        var number = 0;
        foreach (var text in System.IO.File.ReadLines(file))
        {
            number++;
            try
            {
                var line = new PlayLine(text, number);
                if (line.IsEmpty) continue;
                if (script.Lines.Count == 0 && SettingCommands.Contains(line.NextWord)) script.ReadSetting(line);
                else script.Lines.Add(line);
            }
            catch (Exception exception) when (exception is PlayFailure or IOException or UnauthorizedAccessException)
            {
                throw new PlayFailure($"line {number}: {exception.Message}");
            }
        }
        return script;
    }

    /// <summary>Adds an "answers" line, which makes background work finish at random times. The same seed always gives the same times.</summary>
    public void RandomiseDelays(int seed) => StartLines.Add(new PlayLine($"answers {seed}"));

    void ReadSetting(PlayLine line)
    {
        switch (line.NextWord)
        {
            case "service" or "answers": StartLines.Add(line); return;
            case "new":
                line.ReadWord("new");
                if (line.NextWord is not ("title" or "welcome")) break;
                ShowsTitle = line.ReadWord("a beginning") == "title";
                ShowsWelcome = true;
                break;
            case "tutorial": line.ReadWord("tutorial"); HasTutorial = true; break;
            case "develop": line.ReadWord("develop"); IsForDevelopment = true; break;
            case "record": line.ReadWord("record"); Record = System.IO.File.ReadAllText(ResolvePath(line.ReadWord("a file"))); break;
            case "data": line.ReadWord("data"); DataFolder = ResolvePath(line.ReadWord("a folder")); break;
            case "clock": line.ReadWord("clock"); StartTime = ParseTime(line.ReadWord("a time")); break;
            case "seed": line.ReadWord("seed"); Seed = line.ReadInt("a seed"); break;
            case "running": line.ReadWord("running"); Uptime = TimeSpan.FromDays(line.ReadInt("a number of days")); break;
            case "size": line.ReadWord("size"); (Width, Height) = ReadSize(line); break;
            case "language": line.ReadWord("language"); Language = line.ReadWord("a language"); break;
        }
        line.ExpectEnd();
    }

    static DateTimeOffset ParseTime(string word) =>
        DateTimeOffset.TryParse(word, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time)
            ? time : throw new PlayFailure($"\"{word}\" isn't a time such as 2026-03-02T09:00:00+01:00");

    public static (int Width, int Height) ReadSize(PlayLine line)
    {
        var (width, height) = (line.ReadInt("a width"), line.ReadInt("a height"));
        return width is >= 320 and <= 7680 && height is >= 200 and <= 4320 ? (width, height)
            : throw new PlayFailure("a window has 320 x 200 to 7680 x 4320 pixels");
    }
}
