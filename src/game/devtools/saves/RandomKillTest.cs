using System.Diagnostics;

namespace Wendmoor.DevTools.Saves;

/// <summary>
/// Kills a game at random moments, while it starts, loads, plays or saves. Afterwards, the game must start again for the same player, and nothing
/// that it had reported as saved may be missing.
/// </summary>
public sealed class RandomKillTest
{
    const int ParallelGames = 4;

    /// <summary>
    /// How often the game is killed before a new player begins, and how many of the first kills happen shortly after the program has started.
    /// </summary>
    const int KillsOfOnePlayer = 12, EarlyKills = 3;

    const int MaxLifeMilliseconds = 1500, MaxStartMilliseconds = 60_000;

    readonly Random random;
    string? playerId;
    int highestStoredCoins, killCount, killsBeforeLoading, playerCount;

    RandomKillTest(int seed) => random = new Random(seed);

    /// <param name="createStartInfo">Returns the command that starts <see cref="KilledGame"/> with the given data folder.</param>
    public static (bool IsGood, string Report) Run(int count, Func<string, ProcessStartInfo> createStartInfo)
    {
        RandomKillTest[] tests = [.. Enumerable.Range(0, Math.Min(ParallelGames, count)).Select(static seed => new RandomKillTest(seed))];
        var faults = new string?[tests.Length];
        Parallel.For(0, tests.Length, new ParallelOptions { MaxDegreeOfParallelism = tests.Length }, i =>
            faults[i] = tests[i].KillRepeatedly(count / tests.Length + (i < count % tests.Length ? 1 : 0), createStartInfo));
        var report =
            $"{tests.Sum(test => test.killCount)} kills, {tests.Sum(test => test.killsBeforeLoading)} of them before the hospital was loaded, of "
            + $"{tests.Sum(test => test.playerCount)} players; "
            + $"{faults.Count(fault => fault is not null)} faults";
        return (faults.All(fault => fault is null), string.Join('\n', [.. faults.OfType<string>(), report]));
    }

    /// <returns>A description of the fault, or null if there was none.</returns>
    string? KillRepeatedly(int count, Func<string, ProcessStartInfo> createStartInfo)
    {
        while (killCount < count)
            if (KillGamesOfOnePlayer(Math.Min(KillsOfOnePlayer, count - killCount), createStartInfo) is { } fault) return fault;
        return null;
    }

    /// <returns>A description of the fault, or null if there was none. After a fault, the player's folder is kept.</returns>
    string? KillGamesOfOnePlayer(int count, Func<string, ProcessStartInfo> createStartInfo)
    {
        var folder = Directory.CreateTempSubdirectory("wendmoor-kills-").FullName;
        playerId = null;
        highestStoredCoins = 0;
        playerCount++;
        for (var kill = 0; kill < count; kill++, killCount++)
            // The first few games and some later ones are killed shortly after the program has started, and the others after the hospital has loaded.
            if (RunAndKill(createStartInfo(folder), random.Next(MaxLifeMilliseconds), countsFromProgramStart: kill < EarlyKills
                || random.Next(5) == 0) is { } fault)
                return $"{folder}, kill {kill}: {fault}";
        // The game must still start after the last kill.
        if (RunAndKill(createStartInfo(folder), millisecondsUntilKill: 0, countsFromProgramStart: false) is { } finalFault) return $"{folder}, after the last kill: {finalFault}";
        Directory.Delete(folder, recursive: true);
        return null;
    }

    /// <param name="millisecondsUntilKill">Milliseconds until the kill, counted from the start of the program or from the moment when the hospital
    /// has been loaded.</param>
    string? RunAndKill(ProcessStartInfo start, int millisecondsUntilKill, bool countsFromProgramStart)
    {
        start.RedirectStandardOutput = true;
        using var game = Process.Start(start)!;
        using var killTimer = new Timer(_ =>
        {
            try { game.Kill(); } catch (InvalidOperationException) { }
        }, null, countsFromProgramStart ? millisecondsUntilKill : MaxStartMilliseconds, Timeout.Infinite);
        var isLoaded = false;
        var fault = (string?)null;
        while (game.StandardOutput.ReadLine() is { } line)
        {
            var (word, number) = line.Split(' ', 2) is [var first, var rest] ? (first, rest) : (line, "");
            if (word == KilledGame.FailureMessage) fault ??= number;
            if (word == KilledGame.IdentityMessage && (playerId ??= number) != number) fault ??= $"the player {playerId} became {number}";
            if (word is not (KilledGame.LoadedMessage or KilledGame.StoredMessage) || !int.TryParse(number, out var coins)) continue;
            if (word == KilledGame.LoadedMessage && coins < highestStoredCoins) fault ??= $"{highestStoredCoins} coins were stored, but only {coins} were loaded";
            if (word == KilledGame.StoredMessage) highestStoredCoins = Math.Max(highestStoredCoins, coins);
            else
            {
                isLoaded = true;
                if (!countsFromProgramStart) killTimer.Change(millisecondsUntilKill, Timeout.Infinite);
            }
        }
        game.WaitForExit();
        if (!isLoaded) killsBeforeLoading++;
        return fault ?? (!countsFromProgramStart && !isLoaded ? "the game doesn't start again" : null);
    }
}
