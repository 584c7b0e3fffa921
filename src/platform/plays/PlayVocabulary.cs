using System.Numerics;

namespace Wendmoor.Platform.Plays;

/// <summary>
/// What the lines of a play can say. The program brings time, hands and looking; a subsystem adds what only it knows, from
/// where it lives:
/// <code>
/// var plays = PlayVocabulary.Current;
/// plays.AddTarget("bed", line => beds[line.Whole("a bed's number")].Position);
/// plays.AddPrint("beds", line => beds.Select(bed => bed.ToString()));
/// plays.Add("heal", line => ward.Heal(line.Whole("a bed's number")));
/// </code>
/// Names and meanings belong to the plays that players and developers have kept, so they stay.
/// </summary>
public sealed class PlayVocabulary
{
    static readonly PerRun<PlayVocabulary> Run = new(() => new());

    readonly Dictionary<string, Func<PlayLine, IEnumerable<int>>> commands = [];
    readonly Dictionary<string, Func<PlayLine, Vector3>> targets = [];
    readonly Dictionary<string, Func<PlayLine, IEnumerable<string>>> prints = [];

    public static PlayVocabulary Current => Run.Value;

    /// <summary>A command that is done at once.</summary>
    public void Add(string name, Action<PlayLine> command) => commands[name] = line =>
    {
        command(line);
        return [];
    };

    /// <summary>A command that takes time: each value it yields lets so many game steps pass.</summary>
    public void Add(string name, Func<PlayLine, IEnumerable<int>> command) => commands[name] = command;

    /// <summary>Something in the world that hands can reach: takes its words and answers the point to touch.</summary>
    public void AddTarget(string kind, Func<PlayLine, Vector3> find) => targets[kind] = find;

    /// <summary>A word behind "print", with the lines it prints.</summary>
    public void AddPrint(string what, Func<PlayLine, IEnumerable<string>> lines) => prints[what] = lines;

    /// <summary>
    /// Whether the player can act: the map takes taps, or an alert or the celebration of a level waits for an answer. A play starts, and continues after
    /// a pause, when this holds.
    /// </summary>
    public Func<bool> CanAct { get; set; } = static () => Engine.Current.Scenes.IsLoaded;

    /// <summary>What keeps the player from acting, as an open popup; null when nothing is known of it.</summary>
    public Func<string?> InTheWay { get; set; } = static () => null;

    /// <summary>The end of a failure's sentence.</summary>
    public string Obstacle => InTheWay() is { } thing ? $"; {thing} is in the way" : "";

    /// <summary>Seconds. What hasn't come by then won't come any more.</summary>
    const int LongestWait = 60;

    /// <summary>Lets steps pass until something holds, and fails after a minute: a play that waits for ever tells nobody why.</summary>
    /// <param name="what">What the play waits for.</param>
    public IEnumerable<int> Until(Func<bool> holds, string what)
    {
        for (var steps = 0; !holds(); steps++)
        {
            if (steps * Engine.StepSeconds >= LongestWait) throw new PlayFailure($"{what} hasn't come within a minute{Obstacle}");
            yield return 1;
        }
    }

    /// <summary>The same until the player can act.</summary>
    public IEnumerable<int> UntilReady() => Until(CanAct, "a map that takes taps");

    /// <summary>Brings a point of the world to where nothing of the main screen covers it.</summary>
    public Action<Vector3> BringIntoView { get; set; } = static point =>
    {
        var camera = Engine.Current.World.Camera;
        camera.Target = point;
        camera.Update();
    };

    /// <summary>Where the play lies; file names in it are relative to that.</summary>
    public string Folder { get; set; } = "";

    public string Near(string file) => Path.GetFullPath(file, Path.GetFullPath(Folder));

    /// <summary>The same for a file that the play is about to write: its folder is there.</summary>
    public string ToWrite(string file)
    {
        var path = Near(file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        return path;
    }

    /// <summary>All commands, and what can be printed, by name.</summary>
    public IEnumerable<string> Words => commands.Keys.Concat(prints.Keys.Select(static what => $"print {what}")).Order(StringComparer.Ordinal);

    public IEnumerable<int> Do(PlayLine line)
    {
        var name = line.Word("a command");
        return commands.TryGetValue(name, out var command) ? command(line) : throw new PlayFailure($"there is no command \"{name}\"");
    }

    public Vector3 Find(PlayLine line)
    {
        var kind = line.Word("a target");
        return targets.TryGetValue(kind, out var find) ? find(line) : throw new PlayFailure($"there is no kind of target \"{kind}\"");
    }

    public IEnumerable<string> Print(PlayLine line)
    {
        var what = line.Word("what to print");
        return prints.TryGetValue(what, out var lines) ? lines(line) : throw new PlayFailure($"\"{what}\" can't be printed");
    }
}
