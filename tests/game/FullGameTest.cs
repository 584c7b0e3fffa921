using System.Runtime.CompilerServices;

namespace Wendmoor.Tests;

/// <summary>
/// The base class of tests that run the whole game. Each test keeps the game's data in a folder of its own. It can start the program any number
/// of times, and each run ends as if the program had been killed.
/// </summary>
public abstract class FullGameTest : IDisposable
{
    const int MaxSteps = 3000;

    protected readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;

    public virtual void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>Called after the engine has been created and before the game starts, so that a test can replace services.</summary>
    protected virtual void ReplaceServices() { }

    /// <summary>
    /// Starts the program and waits until the hospital's map has been loaded. The stored hospital is loaded unless the test creates another one. The
    /// caller has to dispose of the engine.
    /// </summary>
    /// <param name="uptime">How long the program seems to have been running.</param>
    protected Engine Start(TimeProvider? clock = null, int seed = 1, Func<Save>? record = null, TimeSpan uptime = default)
    {
        var engine = new Engine(clock, seed, uptime);
        ReplaceServices();
        GameStart.Begin(engine, new StartOptions { DataFolder = folder, Record = record is null ? null : SaveLoadController.ToJson(record()) });
        WaitUntil(static () => AreaMapController.HomeMapLoaded);
        return engine;
    }

    /// <summary>Runs the program once. The action starts when the hospital has been loaded completely.</summary>
    protected T Run<T>(Func<T> action, TimeProvider? clock = null, Func<Save>? record = null)
    {
        using var engine = Start(clock, record: record);
        Step(30);
        return action();
    }

    protected void Run(Action action, TimeProvider? clock = null, Func<Save>? record = null) => Run(() =>
    {
        action();
        return true;
    }, clock, record);

    protected static void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++) Engine.Current.Step();
    }

    /// <summary>Runs the game until a condition is true. The test fails if that takes too long.</summary>
    protected static void WaitUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (var i = 0; i < MaxSteps && !condition(); i++) Step();
        Assert.True(condition(), $"This never became true: {what}");
    }
}
