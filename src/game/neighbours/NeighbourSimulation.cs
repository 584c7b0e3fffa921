using System.Text.Json;
using Amazon.Runtime;
using Microsoft.Data.Sqlite;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Neighbours;

/// <summary>
/// Simulates neighbours if the cloud tables aren't shared with other players. Once a minute, each <see cref="NeighbourActivity"/> is told how much time has
/// passed, and writes what the neighbours have done into the tables.
/// </summary>
public sealed class NeighbourSimulation : Feature
{
    const float CheckInterval = 60, MaxReadDelay = 10;

    /// <summary>When a new game begins, this many seconds of the past are simulated, so that the neighbours have already been active for a while.</summary>
    const long InitialPeriodSeconds = 3 * 86400;

    static readonly JsonSerializerOptions OptionsWithFields = new() { IncludeFields = true };

    public override IEnumerable<NeighbourActivity> NeighbourActivities => [new NeighbourSessions()];

    public override void EnterScene(SceneObject scene)
    {
        OtherPlayersSync.Restart();
        if (BackendSettings.Current.AreTablesShared)
        {
            OtherPlayersSync.SetCompleted();
            return;
        }
        SaveConnector.SetFallbackLoader(LoadHospital);
        PlayerFinder.FindPlayerIDs = FindNeighboursNearLevel;
        PlayerPortraits.AssignDistinct(NeighbourProfiles.All.Select(static profile => profile.id));
        Engine.Current.Paused += OtherPlayersSync.Restart;
        Engine.Current.Resumed += RestartSimulation;
        RestartSimulation();
    }

    public override void LeaveScene()
    {
        Engine.Current.Paused -= OtherPlayersSync.Restart;
        Engine.Current.Resumed -= RestartSimulation;
        OtherPlayersSync.SetCompleted();
    }

    Routine? simulation;

    void RestartSimulation()
    {
        simulation?.Stop();
        simulation = RunUntilSceneEnds(KeepSimulating(), realTime: true);
    }

    static IEnumerator<float> KeepSimulating()
    {
        // Wait until the hospital has caught up with the current time. After a long pause, the scene may be loaded again instead, which ends this routine.
        while (CognitoEntry.SaveID is null || !SaveLoadManager.timeEmulated) yield return Routines.NextFrame;
        while (true)
        {
            var round = SimulateMissedPeriod();
            var readableAt = Engine.Current.Clock.RealTime + MaxReadDelay;
            while (!round.IsCompleted)
            {
                if (Engine.Current.Clock.RealTime >= readableAt) OtherPlayersSync.SetReadable();
                yield return Routines.NextFrame;
            }
            OtherPlayersSync.SetCompleted();
            yield return Routines.Seconds(CheckInterval);
            // If the tables couldn't be reached, whatever has been read since then must be read again after the next attempt.
            if (round is { IsCompletedSuccessfully: true, Result: false }) OtherPlayersSync.Restart();
        }
    }

    static readonly PerRun<Task> lastRound = new(static () => Task.CompletedTask);

    /// <summary>
    /// Simulates what the neighbours have done since they were last simulated. If the tables can't be reached, this returns false, and the next call
    /// makes up for it.
    /// </summary>
    public static Task<bool> SimulateMissedPeriod()
    {
        var round = SimulateMissedPeriodAfter(lastRound.Value);
        lastRound.Set(round);
        return round;
    }

    /// <summary>
    /// Waits for the previous simulation before it starts a new one. Otherwise, two could run at once and do the same things twice, for example
    /// if the player leaves for a visit during a simulation.
    /// </summary>
    static async Task<bool> SimulateMissedPeriodAfter(Task previousRound)
    {
        await previousRound.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
        if (CognitoEntry.SaveID is not { } playerID) return false;
        var now = (long)ServerTime.getTime();
        var key = "neighbours:" + playerID;
        // Example: "1760000000;1760003600". The first number is the time when the player first played, and the second is the time up to which the
        // neighbours have been simulated. If the device's clock is set back, the previous two times are kept at the end of the text. If the clock
        // is later corrected by several days, they are used again, so that no period is simulated twice.
        long[] times = [.. Preferences.GetString(key).Split(';').Select(static text => SaveText.TryParse(text, out long time) ? time : 0)];
        var (firstPlayedAt, simulatedUntil) = times is [> 0, > 0, ..] ? (times[0], times[1]) : (now, now - InitialPeriodSeconds);
        var (previousFirstPlayedAt, previousSimulatedUntil) = times is [_, _, var third, var fourth] ? (third, fourth) : (0, 0);
        if (previousSimulatedUntil <= now && previousSimulatedUntil > simulatedUntil + InitialPeriodSeconds)
        {
            firstPlayedAt = previousFirstPlayedAt;
            simulatedUntil = previousSimulatedUntil;
        }
        if (simulatedUntil > now)
        {
            previousFirstPlayedAt = firstPlayedAt;
            previousSimulatedUntil = simulatedUntil;
        }
        try
        {
            firstPlayedAt = new StoredTime(firstPlayedAt).GetValidPastTime(now);
            await OtherPlayersSync.ReadAtOnce(() => Simulate(playerID, firstPlayedAt, simulatedUntil, now));
            Preferences.SetString(key, previousSimulatedUntil > now ? SaveText.Join(';', firstPlayedAt, now, previousFirstPlayedAt, previousSimulatedUntil)
                : SaveText.Join(';', firstPlayedAt, now));
            return true;
        }
        catch (Exception exception) when (IsOutage(exception))
        {
            Log.Warning($"The neighbours can't be simulated now: {exception.Message}");
            return false;
        }
    }

    static bool IsOutage(Exception exception) =>
        exception is HttpRequestException or ServiceException or AmazonClientException or AmazonServiceException or SqliteException;

    static async Task Simulate(string playerID, long firstPlayedAt, long from, long now)
    {
        var publicSaves = (await PublicSaveConnector.BatchGetAsync([.. NeighbourProfiles.All.Select(static neighbour => neighbour.id)]))
            .ToDictionary(static publicSave => publicSave.SaveID);
        var previousPublicSaves = publicSaves.Values.Select(Serialise).ToHashSet();
        var neighbours = NeighbourProfiles.All.Select(neighbour =>
        {
            var publicSave = publicSaves.GetValueOrDefault(neighbour.id) ?? new PublicSaveModel { SaveID = neighbour.id, Platform = "android", Language = "en" };
            var level = neighbour.GetLevelAfter((now - firstPlayedAt) / 86400.0, playerID);
            publicSave.Name = neighbour.name;
            publicSave.Level = (int)level;
            publicSave.lastActivity = new StoredTime(publicSave.lastActivity).GetValidPastTime(now);
            return new Neighbour(neighbour.id, neighbour.name, neighbour.temperament) { PublicSave = publicSave, LevelProgress = level - (int)level };
        }).ToList();
        // Save new public saves first. Otherwise, an invitation from a new neighbour would show no name.
        if (publicSaves.Count < neighbours.Count)
            await PublicSaveConnector.SaveAllAsync([.. neighbours.Where(neighbour => !publicSaves.ContainsKey(neighbour.ID))
                .Select(static neighbour => neighbour.PublicSave)]);
        var period = new SimulatedPeriod(neighbours, playerID, from, now) { FirstPlayedAt = firstPlayedAt };
        foreach (var activity in AllFeatures.NeighbourActivities)
        {
            try { await activity.Simulate(period); }
            catch (Exception exception) when (!IsOutage(exception)) { Log.Error($"The neighbours' {activity.GetType().Name} failed", exception); }
        }
        await PublicSaveConnector.SaveAllAsync([.. neighbours.Select(static neighbour => neighbour.PublicSave)
            .Where(publicSave => !previousPublicSaves.Contains(Serialise(publicSave)))]);
    }

    static string Serialise(PublicSaveModel publicSave) => JsonSerializer.Serialize(publicSave, OptionsWithFields);

    /// <summary>Returns the neighbours whose levels are closest to the given level, sorted by level.</summary>
    static async Task<IReadOnlyList<string>> FindNeighboursNearLevel(int level, int count)
    {
        var publicSaves = await PublicSaveConnector.BatchGetAsync([.. NeighbourProfiles.All.Select(static profile => profile.id)]);
        return [.. publicSaves.OrderBy(publicSave => Math.Abs(publicSave.Level - level)).ThenBy(static publicSave => publicSave.SaveID, StringComparer.Ordinal)
            .Take(count).OrderBy(static publicSave => publicSave.Level).Select(static publicSave => publicSave.SaveID)];
    }

    /// <summary>Returns the current hospital of the neighbour with this ID; null if there is no such neighbour.</summary>
    static async Task<Save?> LoadHospital(string id)
    {
        if (NeighbourProfiles.All.FirstOrDefault(profile => profile.id == id) is not { } profile) return null;
        var publicSave = await PublicSaveConnector.LoadAsync(id);
        var hospital = NeighbourHospitals.Load(profile, publicSave?.Level ?? profile.level);
        foreach (var activity in AllFeatures.NeighbourActivities)
        {
            try { await activity.AddMissingDetails(id, hospital); }
            catch (Exception exception) when (!Content.MustEndProgram(exception))
            {
                Log.Warning($"{profile.name} is shown without the additions of {activity.GetType().Name}: {exception.Message}");
            }
        }
        return hospital;
    }

    /// <summary>Decides when the neighbours play in their own hospitals, and updates the time of the last activity in their public saves.</summary>
    sealed class NeighbourSessions : NeighbourActivity
    {
        const float SessionsPerDay = 4;

        public override Task Simulate(SimulatedPeriod period)
        {
            foreach (var neighbour in period.Neighbours)
                foreach (var session in period.GetActivityMoments(neighbour, "plays", SessionsPerDay)) neighbour.PublicSave.lastActivity = session.At;
            return Task.CompletedTask;
        }
    }
}
