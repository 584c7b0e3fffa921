using System.Runtime.CompilerServices;

namespace Wendmoor.Tests;

/// <summary>
/// The base class of tests that run the whole game. Each test keeps the game's data in a folder of its own. It can start the program any number
/// of times. Unless the test calls <see cref="Engine.Quit"/>, each run ends as if the program had been killed.
/// </summary>
public abstract class FullGameTest : IDisposable
{
    const int MaxSteps = 3000;

    protected readonly string dataFolder = Directory.CreateTempSubdirectory("wendmoor-").FullName;

    public virtual void Dispose() => Directory.Delete(dataFolder, recursive: true);

    /// <summary>Called after the engine has been created and before the game starts, so that a test can replace services.</summary>
    protected virtual void ReplaceServices() { }

    /// <summary>
    /// Starts the program and waits until the hospital's map has been loaded. If <paramref name="createSave"/> is given, its hospital is loaded
    /// instead of the stored one. The caller has to dispose of the engine.
    /// </summary>
    /// <param name="uptime">How long the program seems to have been running.</param>
    protected Engine StartGame(TimeProvider? clock = null, int seed = 1, Func<Save>? createSave = null, TimeSpan uptime = default)
    {
        var engine = new Engine(clock, seed, uptime);
        ReplaceServices();
        GameStart.StartGame(engine, new StartOptions { DataFolder = dataFolder, Record = createSave is null ? null : SaveLoadController.ToJson(createSave()) });
        WaitUntil(static () => AreaMapController.HomeMapLoaded);
        return engine;
    }

    /// <summary>Runs the program once. The action starts one second after the hospital's map has been loaded.</summary>
    protected T RunGame<T>(Func<T> action, TimeProvider? clock = null, Func<Save>? createSave = null)
    {
        using var engine = StartGame(clock, createSave: createSave);
        Step(30);
        return action();
    }

    protected void RunGame(Action action, TimeProvider? clock = null, Func<Save>? createSave = null) => RunGame(() =>
    {
        action();
        return true;
    }, clock, createSave);

    protected static void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++) Engine.Current.Step();
    }

    /// <summary>Runs the game until a condition is true. The test fails if that takes too long.</summary>
    protected static void WaitUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string description = "")
    {
        for (var i = 0; i < MaxSteps && !condition(); i++) Step();
        Assert.True(condition(), $"This never became true: {description}");
    }
}
