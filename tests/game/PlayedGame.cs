using System.Runtime.CompilerServices;

namespace Wendmoor.Tests;

/// <summary>
/// For tests with the whole game and its tables, which lie in a folder of their own. They start the program as often as they like, and each run
/// ends as by a kill.
/// </summary>
public abstract class PlayedGame : IDisposable
{
    const int Patience = 3000;

    protected readonly string folder = Directory.CreateTempSubdirectory("wendmoor-").FullName;

    public virtual void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>There is an engine and no game yet: the moment for services that behave otherwise.</summary>
    protected virtual void Prepare() { }

    /// <summary>Starts the program; whoever asks ends it.</summary>
    /// <param name="record">The hospital in place of the stored one.</param>
    protected Engine Start(TimeProvider? clock = null, int seed = 1, Func<Save>? record = null)
    {
        var engine = new Engine(clock, seed);
        Prepare();
        GameStart.Begin(engine, new StartOptions { DataFolder = folder, Record = record is null ? null : SaveLoadController.ToJson(record()) });
        Until(static () => AreaMapController.HomeMapLoaded);
        return engine;
    }

    /// <summary>One run of the program, from the moment at which the hospital has come to rest.</summary>
    protected T Run<T>(Func<T> play, TimeProvider? clock = null, Func<Save>? record = null)
    {
        using var engine = Start(clock, record: record);
        Step(30);
        return play();
    }

    protected void Run(Action play, TimeProvider? clock = null, Func<Save>? record = null) => Run(() =>
    {
        play();
        return true;
    }, clock, record);

    protected static void Step(int steps = 1)
    {
        for (var i = 0; i < steps; i++) Engine.Current.Step();
    }

    /// <summary>Plays on until something is so.</summary>
    protected static void Until(Func<bool> isSo, [CallerArgumentExpression(nameof(isSo))] string what = "")
    {
        for (var i = 0; i < Patience && !isSo(); i++) Step();
        Assert.True(isSo(), $"It never comes to that: {what}");
    }
}
