namespace Wendmoor.Tests;

/// <summary>An engine with a player's state, and what it logs. An error that the test has not taken out fails it.</summary>
public sealed class PlayedEngine : IDisposable
{
    readonly Engine engine;
    readonly List<LogLine> log = [];

    public PlayedEngine(int level = 1, int seed = 1)
    {
        Log.ListenHere(log.Add);
        // A clock that stands still, as a busy machine must change nothing.
        engine = new Engine(new Calendar(), seed);
        Player = new SceneObject("Player").Add<GameState>();
        Player.hospitalLevel = level;
    }

    public GameState Player { get; }

    /// <summary>The errors so far, which then count no more.</summary>
    public int TakeErrors() => log.RemoveAll(line => line.Level == LogLevel.Error);

    public void Step(int times = 1)
    {
        for (var i = 0; i < times; i++) engine.Step();
    }

    public void Dispose()
    {
        engine.Dispose();
        Log.ListenHere(null);
        Assert.DoesNotContain(log, line => line.Level == LogLevel.Error);
    }
}
