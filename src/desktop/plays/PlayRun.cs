using System.Globalization;
using Wendmoor.Core;
using Wendmoor.DevTools.Saves;
using Wendmoor.Hospital;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Desktop.Plays;

/// <summary>Runs the lines of a play one after another, between the game's steps, and restarts the program whenever a line asks for it.</summary>
sealed class PlayRun(PlayScript script, string folder, IPlayWindow? window, bool rebuilds = false)
{
    const int LongestStart = 300 * 30;

    readonly PlayClock clock = new(script.Clock);
    readonly List<string> log = [];
    IEnumerator<int>? running;
    PlayLine? line;
    int next, free, starts;
    bool restarts, hasStored = script.Data is not null && File.Exists(Path.Combine(folder, PlayerData.FileName));

    public PlayClock Clock => clock;
    public IPlayWindow? Window => window;
    public IReadOnlyList<string> LogLines => log;

    /// <summary>Why the play has failed, with the number of the line.</summary>
    public string? Failure { get; private set; }

    /// <summary>Whether the play has ended with the line "stay", which lets the player take over the window.</summary>
    public bool Stays { get; private set; }

    /// <summary>Runs the play until it ends or one of its lines fails.</summary>
    public void Play()
    {
        Log.ListenHere(HandleLogLine);
        do
        {
            restarts = false;
            using var engine = new Engine(clock, script.Seed + starts, script.Age);
            // The play's clock advances at the beginning of each step, so that the step and the lines after it see the same time.
            engine.StepBegins += clock.Step;
            engine.World.Camera.Resize(script.Width, script.Height);
            engine.Ui.Resize(script.Width, script.Height);
            PlayVocabulary.Current.Folder = Path.GetDirectoryName(Path.GetFullPath(script.File))!;
            PlayCommands.Add(this, engine);
            foreach (var service in script.Services) Prepare(service.Copy());
            GameStart.Begin(engine, Options());
            SaveSynchronizer.Instance.Stored += _ => hasStored = true;
            if (rebuilds) RebuildTrial.Begin();
            starts++;
            (running, free) = (Ready().GetEnumerator(), 0);
            if (window is not null) window.Play(engine, Advance);
            else
                while (!engine.MayEnd && Advance())
                {
                    engine.Step();
                    engine.BeginPicture(Engine.StepSeconds);
                }
            restarts |= engine.BeginsAgain && window is null or { BeginsAgain: true };
        }
        while (restarts);
        if (!Stays && (next < script.Lines.Count || running is not null)) Failure ??= $"line {line?.Number ?? 0}: the program ended here";
        Log.ListenHere(null);
    }

    StartOptions Options() => new()
    {
        DataFolder = folder,
        Language = script.Language,
        Welcomes = script.Welcomes,
        ShowsTitle = script.ShowsTitle,
        Teaches = script.Teaches,
        Develops = script.Develops,
        // The hospital with which the play starts, unless the game has already saved one.
        Record = hasStored ? null : script.Record,
    };

    /// <summary>Runs lines of the play until the game has to take its next step.</summary>
    /// <returns>False if the game should stop now: at the end of the play, for a restart, or because a line has failed.</returns>
    bool Advance()
    {
        if (Stays) return true;
        if (free > 0) { free--; return true; }
        try
        {
            while (!restarts)
            {
                if (running is not null && running.MoveNext())
                {
                    if (running.Current <= 0) continue;
                    free = running.Current - 1;
                    return true;
                }
                line?.End();
                if (line is not null) LookCommands.RefuseKeys(Engine.Current);
                (running, line) = (null, null);
                if (Stays) return true;
                if (restarts) return false;
                if (next == script.Lines.Count) return false;
                Start(script.Lines[next++]);
            }
        }
        catch (Exception exception)
        {
            Failure = $"line {line?.Number ?? 0}: {(exception is PlayFailure ? exception.Message : exception.ToString())}";
        }
        return false;
    }

    /// <summary>Runs a line before the game starts.</summary>
    static void Prepare(PlayLine service)
    {
        try
        {
            foreach (var _ in PlayVocabulary.Current.Do(service)) { }
            service.End();
        }
        catch (PlayFailure problem) { throw new PlayFailure($"line {service.Number}: {problem.Message}"); }
    }

    void Start(PlayLine started)
    {
        line = started;
        running = PlayVocabulary.Current.Do(started).GetEnumerator();
    }

    /// <summary>Waits until the player can act.</summary>
    public static IEnumerable<int> Ready()
    {
        for (var steps = 0; steps == 0 || !PlayVocabulary.Current.CanAct(); steps++)
        {
            if (steps == LongestStart) throw new PlayFailure($"the game still doesn't respond to taps after {LongestStart / 30} seconds{PlayVocabulary.Current.Obstacle}");
            yield return 1;
        }
    }

    /// <summary>Closes the program as a player would, including the save on exit, and starts it again.</summary>
    public void Close(Engine engine)
    {
        engine.Quit();
        for (var steps = 0; !engine.MayEnd; steps++)
        {
            if (steps == 300) throw new PlayFailure("the program doesn't end, because its last save hasn't been completed after 10 seconds");
            engine.Step();
        }
        restarts = true;
    }

    /// <summary>Ends the program as if it had been killed, and starts it again.</summary>
    public void Restart() => restarts = true;

    public void Stay()
    {
        if (next < script.Lines.Count) throw new PlayFailure("\"stay\" must be the last line");
        if (window is null) Console.WriteLine("stay: there is no window.");
        else Stays = true;
        window?.GiveToPlayer();
    }

    void HandleLogLine(LogLine heard)
    {
        lock (log) log.Add(string.Create(CultureInfo.InvariantCulture, $"{clock.GetUtcNow():yyyy-MM-dd HH:mm:ss.fff} {heard.Level,-7} {heard.Text}"));
        if (heard.Level != LogLevel.Error) return;
        Console.Error.WriteLine(heard.Text);
        Failure ??= $"line {line?.Number ?? 0}: the game logged an error: {heard.Text}";
    }
}
