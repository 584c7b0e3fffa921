using System.Numerics;

namespace Wendmoor.Platform.Plays;

/// <summary>
/// The words that can be used in plays, which are scripts that control the game as a player would. The program itself provides the words for
/// time, input and output. Each subsystem adds the words that only it knows, from its own code:
/// <code>
/// var plays = PlayVocabulary.Current;
/// plays.AddTarget("bed", line => beds[line.ReadInt("a bed's number")].Position);
/// plays.AddPrintCommand("beds", line => beds.Select(bed => bed.ToString()));
/// plays.AddCommand("heal", line => ward.Heal(line.ReadInt("a bed's number")));
/// </code>
/// Players and developers may have kept plays that use these words, so the words and their meanings must not change.
/// </summary>
public sealed class PlayVocabulary
{
    static readonly PerRun<PlayVocabulary> current = new(() => new());

    readonly Dictionary<string, Func<PlayLine, IEnumerable<int>>> commands = [];
    readonly Dictionary<string, Func<PlayLine, Vector3>> targets = [];
    readonly Dictionary<string, Func<PlayLine, IEnumerable<string>>> printCommands = [];

    public static PlayVocabulary Current => current.Value;

    /// <summary>Adds a command that finishes immediately.</summary>
    public void AddCommand(string name, Action<PlayLine> command) => commands[name] = line =>
    {
        command(line);
        return [];
    };

    /// <summary>Adds a command that takes time. Each value it yields is a number of game steps to wait.</summary>
    public void AddCommand(string name, Func<PlayLine, IEnumerable<int>> command) => commands[name] = command;

    /// <summary>
    /// Adds a kind of target on the map that plays can tap or drag, such as a bed. The function takes its words from the line and returns the
    /// point to touch.
    /// </summary>
    public void AddTarget(string kind, Func<PlayLine, Vector3> find) => targets[kind] = find;

    /// <summary>Adds a word that can follow "print". The function returns the lines to print.</summary>
    public void AddPrintCommand(string what, Func<PlayLine, IEnumerable<string>> lines) => printCommands[what] = lines;

    /// <summary>
    /// Whether the player can do anything. This is the case if the map accepts taps or something is waiting for an answer, such as an alert.
    /// Plays wait for this when they start, and after some commands, such as "away" and "visit".
    /// </summary>
    public Func<bool> CanPlayerAct { get; set; } = static () => Engine.Current.Scenes.IsLoaded;

    /// <summary>What keeps the player from acting, such as an open popup; null if unknown.</summary>
    public Func<string?> FindObstacle { get; set; } = static () => null;

    /// <summary>The end of a failure message, which names what is in the way; empty if nothing is known to be in the way.</summary>
    public string ObstacleHint => FindObstacle() is { } obstacle ? $"; {obstacle} is in the way" : "";

    const int MaxWaitSeconds = 60;

    /// <summary>Waits until a condition holds, and fails after a minute, because a play that waited forever wouldn't tell anybody what is wrong.</summary>
    /// <param name="description">What the play waits for.</param>
    public IEnumerable<int> WaitUntil(Func<bool> isFulfilled, string description)
    {
        for (var steps = 0; !isFulfilled(); steps++)
        {
            if (steps * Engine.StepSeconds >= MaxWaitSeconds) throw new PlayFailure($"{description} hasn't appeared within a minute{ObstacleHint}");
            yield return 1;
        }
    }

    /// <summary>
    /// The number of steps during which a failing command is tried again. This is 0 unless the play makes response times random; see
    /// <see cref="DelaySimulator"/>.
    /// </summary>
    public static int RetrySteps => Engine.Current.DelaySimulator.HasRandomDelays ? 25 * 30 : 0;

    /// <summary>
    /// Repeats an attempt in each step until it succeeds, for up to <see cref="RetrySteps"/> steps. The attempt must not change anything before
    /// it fails.
    /// </summary>
    public static IEnumerable<int> Retry(Action attempt)
    {
        for (var steps = 0; ; steps++)
        {
            try
            {
                attempt();
                yield break;
            }
            catch (PlayFailure) when (steps < RetrySteps) { }
            yield return 1;
        }
    }

    public IEnumerable<int> WaitUntilReady() => WaitUntil(CanPlayerAct, "a map that takes taps");

    public Action<Vector3> CentreViewOn { get; set; } = static point =>
    {
        var camera = Engine.Current.World.Camera;
        camera.Target = point;
        camera.Update();
    };

    /// <summary>The folder of the play. File names in the play are relative to it.</summary>
    public string Folder { get; set; } = "";

    public string ResolvePath(string file) => Path.GetFullPath(file, Path.GetFullPath(Folder));

    /// <summary>Returns the full path of a file that the play is about to write, and creates its folder.</summary>
    public string PrepareFile(string file)
    {
        var path = ResolvePath(file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    /// <summary>The names of all commands and of everything that can be printed, in alphabetical order.</summary>
    public IEnumerable<string> Words => commands.Keys.Concat(printCommands.Keys.Select(static what => $"print {what}")).Order(StringComparer.Ordinal);

    public IEnumerable<int> Execute(PlayLine line)
    {
        var name = line.ReadWord("a command");
        if (!commands.TryGetValue(name, out var command)) throw new PlayFailure($"there is no command \"{name}\"");
        return Engine.Current.DelaySimulator.HasRandomDelays ? ExecuteWithRetry(command, line) : command(line);
    }

    /// <summary>Runs a command. If it fails before its first pause, it hasn't changed anything yet, so it is tried again.</summary>
    static IEnumerable<int> ExecuteWithRetry(Func<PlayLine, IEnumerable<int>> command, PlayLine line)
    {
        var startPosition = line.Position;
        var steps = (IEnumerator<int>?)null;
        var hasMore = false;
        foreach (var wait in Retry(() =>
        {
            line.Position = startPosition;
            steps = command(line).GetEnumerator();
            hasMore = steps.MoveNext();
        })) yield return wait;
        for (; hasMore; hasMore = steps!.MoveNext()) yield return steps!.Current;
    }

    public Vector3 FindTarget(PlayLine line)
    {
        var kind = line.ReadWord("a target");
        return targets.TryGetValue(kind, out var find) ? find(line) : throw new PlayFailure($"there is no kind of target \"{kind}\"");
    }

    public IEnumerable<string> GetPrintedLines(PlayLine line)
    {
        var what = line.ReadWord("what to print");
        return printCommands.TryGetValue(what, out var lines) ? lines(line) : throw new PlayFailure($"\"{what}\" can't be printed");
    }
}
