using System.Globalization;
using Wendmoor.Core;
using Wendmoor.DevTools.Saves;
using Wendmoor.Hospital;
using Wendmoor.Platform.Plays;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Desktop.Plays;

/// <summary>Runs the lines of a play one after another, between the game's steps, and restarts the program when a line or the game asks for it.</summary>
sealed class PlayRun(PlayScript script, string folder, IPlayWindow? window, bool checksSaves = false)
{
    const int MaxStartSteps = 300 * 30;

    /// <summary>A game in a window also waits this long for its last save.</summary>
    const int MaxExitSteps = 45 * 30;

    readonly PlayClock clock = new(script.StartTime);
    readonly List<string> logLines = [];
    IEnumerator<int>? runningCommand;
    PlayLine? line;
    int nextLine, waitSteps, startCount;
    bool isRestarting, hasSavedRecord = script.DataFolder is not null && File.Exists(Path.Combine(folder, PlayerData.FileName));

    public PlayClock Clock => clock;
    public IPlayWindow? Window => window;
    public IReadOnlyList<string> LogLines => logLines;

    /// <summary>The reason why the play failed, including the line number; null if it hasn't failed.</summary>
    public string? Failure { get; private set; }

    /// <summary>Whether the line "stay" has given the player control of the window.</summary>
    public bool IsPlayerInControl { get; private set; }

    public void RunToEnd()
    {
        Log.SetAsyncContextListener(HandleLogLine);
        do
        {
            isRestarting = false;
            using var engine = new Engine(clock, script.Seed + startCount, script.Uptime);
            // The play's clock advances at the beginning of each step, so that the step and the lines after it see the same time.
            engine.StepBegan += clock.Step;
            engine.World.Camera.Resize(script.Width, script.Height);
            engine.Ui.Resize(script.Width, script.Height);
            PlayVocabulary.Current.Folder = Path.GetDirectoryName(Path.GetFullPath(script.File))!;
            PlayCommands.AddAll(this, engine);
            foreach (var startLine in script.StartLines) RunBeforeStart(startLine.Copy());
            GameStart.StartGame(engine, CreateOptions());
            SaveSynchronizer.Instance.RecordStoredOnDevice += _ => hasSavedRecord = true;
            if (checksSaves) SaveRoundTripCheck.Start();
            startCount++;
            runningCommand = WaitUntilReady().GetEnumerator();
            waitSteps = 0;
            if (window is not null) window.RunGame(engine, RunLinesUntilStep);
            else
                while (!engine.CanExit && RunLinesUntilStep())
                {
                    engine.Step();
                    engine.BeginDraw(Engine.StepSeconds);
                }
            isRestarting |= engine.IsRestarting && window is null or { IsRestarting: true };
        }
        while (isRestarting);
        if (!IsPlayerInControl && (nextLine < script.Lines.Count || runningCommand is not null)) Failure ??= $"line {line?.Number ?? 0}: the program ended here";
        Log.SetAsyncContextListener(listener: null);
    }

    StartOptions CreateOptions() => new()
    {
        DataFolder = folder,
        Language = script.Language,
        ShowsWelcome = script.ShowsWelcome,
        ShowsTitle = script.ShowsTitle,
        HasTutorial = script.HasTutorial,
        IsForDevelopment = script.IsForDevelopment,
        // If a hospital has already been saved in the folder, the game continues with it.
        Record = hasSavedRecord ? null : script.Record,
    };

    /// <summary>Runs lines of the play until the game has to take its next step.</summary>
    /// <returns>False if the game should stop now: at the end of the play, for a restart, or because a line has failed.</returns>
    bool RunLinesUntilStep()
    {
        if (IsPlayerInControl) return true;
        if (waitSteps > 0) { waitSteps--; return true; }
        try
        {
            while (!isRestarting)
            {
                if (runningCommand is not null && runningCommand.MoveNext())
                {
                    if (runningCommand.Current <= 0) continue;
                    waitSteps = runningCommand.Current - 1;
                    return true;
                }
                line?.ExpectEnd();
                if (line is not null) OutputCommands.RejectTextKeys(Engine.Current);
                runningCommand = null;
                line = null;
                if (IsPlayerInControl) return true;
                if (isRestarting) return false;
                if (nextLine == script.Lines.Count) return false;
                BeginLine(script.Lines[nextLine++]);
            }
        }
        catch (Exception exception)
        {
            Failure = $"line {line?.Number ?? 0}: {(exception is PlayFailure ? exception.Message : exception.ToString())}";
        }
        return false;
    }

    static void RunBeforeStart(PlayLine startLine)
    {
        try
        {
            foreach (var _ in PlayVocabulary.Current.Execute(startLine)) { }
            startLine.ExpectEnd();
        }
        catch (PlayFailure exception) { throw new PlayFailure($"line {startLine.Number}: {exception.Message}"); }
    }

    void BeginLine(PlayLine newLine)
    {
        line = newLine;
        runningCommand = PlayVocabulary.Current.Execute(newLine).GetEnumerator();
    }

    public static IEnumerable<int> WaitUntilReady()
    {
        for (var steps = 0; steps == 0 || !PlayVocabulary.Current.CanPlayerAct(); steps++)
        {
            if (steps == MaxStartSteps) throw new PlayFailure($"the game still doesn't respond to taps after {MaxStartSteps / 30} seconds{PlayVocabulary.Current.ObstacleHint}");
            yield return 1;
        }
    }

    /// <summary>Closes the program as a player would, including the save on exit, and starts it again.</summary>
    public void CloseAndRestart(Engine engine)
    {
        engine.Quit();
        for (var steps = 0; !engine.CanExit; steps++)
        {
            if (steps == MaxExitSteps)
                throw new PlayFailure($"the program doesn't end, because its last save hasn't been completed after {MaxExitSteps / 30} seconds");
            engine.Step();
        }
        isRestarting = true;
    }

    public void KillAndRestart() => isRestarting = true;

    public void GiveControlToPlayer()
    {
        if (nextLine < script.Lines.Count) throw new PlayFailure("\"stay\" must be the last line");
        if (window is null) Console.WriteLine("stay: there is no window.");
        else IsPlayerInControl = true;
        window?.GiveControlToPlayer();
    }

    void HandleLogLine(LogLine logLine)
    {
        lock (logLines) logLines.Add(string.Create(CultureInfo.InvariantCulture, $"{clock.GetUtcNow():yyyy-MM-dd HH:mm:ss.fff} {logLine.Level,-7} {logLine.Text}"));
        if (logLine.Level != LogLevel.Error) return;
        Console.Error.WriteLine(logLine.Text);
        Failure ??= $"line {line?.Number ?? 0}: the game logged an error: {logLine.Text}";
    }
}
