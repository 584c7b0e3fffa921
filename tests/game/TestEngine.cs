namespace Wendmoor.Tests;

/// <summary>An engine with a player's state and a log. A test fails if the log still contains errors at the end.</summary>
public sealed class TestEngine : IDisposable
{
    readonly Engine engine;
    readonly List<LogLine> log = [];

    public TestEngine(int level = 1, int seed = 1)
    {
        Log.SetAsyncContextListener(log.Add);
        // The date and time of this engine never change, so a busy machine can't affect the result.
        engine = new Engine(new TestClock(), seed);
        Player = new SceneObject("Player").Add<GameState>();
        Player.hospitalLevel = level;
    }

    public GameState Player { get; }

    /// <summary>Returns the number of errors so far and removes them from the log, so that expected ones don't make the test fail.</summary>
    public int CountAndClearErrors() => log.RemoveAll(line => line.Level == LogLevel.Error);

    public void Step(int times = 1)
    {
        for (var i = 0; i < times; i++) engine.Step();
    }

    public void Dispose()
    {
        engine.Dispose();
        Log.SetAsyncContextListener(null);
        Assert.DoesNotContain(log, line => line.Level == LogLevel.Error);
    }
}
