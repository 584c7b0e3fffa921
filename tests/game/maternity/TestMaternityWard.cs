using Wendmoor.Maternity;

namespace Wendmoor.Tests;

/// <summary>The maternity ward, loaded from a save, without a user interface. A test fails if errors remain in the log.</summary>
sealed class TestMaternityWard : IDisposable
{
    public readonly Engine Engine = new();
    public readonly MaternityAreasMapController Map;
    readonly List<LogLine> log = [];

    public TestMaternityWard(Save record)
    {
        Log.SetAsyncContextListener(log.Add);
        Map = MaternityScene.AddWorld(new SceneObject("Ward"), out var root);
        root.InitialiseCameraAndMap();
        Map.ReloadGame(record, visitingMode: false, reloadGameState: true);
    }

    public static MaternityGameState Player => MaternityGameState.Get();

    public void PlaySeconds(float seconds)
    {
        for (var i = 0; i < seconds * 30; i++) Engine.Step();
    }

    public int CountAndClearErrors() => log.RemoveAll(line => line.Level == LogLevel.Error);

    public void Dispose()
    {
        Engine.Dispose();
        Log.SetAsyncContextListener(null);
        Assert.DoesNotContain(log, line => line.Level == LogLevel.Error);
    }
}
