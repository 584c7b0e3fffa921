namespace Wendmoor.DevTools.Saves;

/// <summary>
/// A game that earns a coin in each step and saves at random moments, until another process kills it. It prints the player's id and the number of
/// coins that were loaded or saved, so that the other process can check whether any were lost.
/// </summary>
public static class KilledGame
{
    public const string IdentityMessage = "player", LoadedMessage = "loaded", StoredMessage = "stored", FailureMessage = "failed";

    public static void PlayUntilKilled(string folder)
    {
        Log.SetAsyncContextListener(static line => { if (line.Level == LogLevel.Error) Console.WriteLine($"{FailureMessage} {line.Text.ReplaceLineEndings(" ")}"); });
        using var engine = new Engine(TimeProvider.System, Environment.TickCount) { IsDeterministic = false };
        BackendSettings.Current = BackendSettings.Current.WithoutTown();
        GameStart.StartGame(engine, new StartOptions { DataFolder = folder });
        CognitoEntry.OnUserIDRetrieval += static id => Console.WriteLine($"{IdentityMessage} {id}");
        SaveSynchronizer.Instance.RecordStoredOnDevice += static record => Console.WriteLine($"{StoredMessage} {record.CoinAmount}");
        var isLoaded = false;
        while (true)
        {
            engine.Step();
            Thread.Sleep(1);
            if (!AreaMapController.HomeMapLoaded) continue;
            var player = GameState.Get();
            if (!isLoaded) Console.WriteLine($"{LoadedMessage} {player.Coins}");
            isLoaded = true;
            player.Coins++;
            if (engine.Random.Below(4) == 0) SaveSynchronizer.Instance.InstantSave();
        }
    }
}
