using System.Text.Json;
using Amazon.Runtime;
using Microsoft.Data.Sqlite;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Neighbours;

/// <summary>
/// Simulates neighbours if the cloud tables aren't shared with other players. Once a minute, each <see cref="Habit"/> is told how much time has
/// passed, and writes what the neighbours have done into the tables.
/// </summary>
public sealed class Neighbourhood : Feature
{
    const float CheckInterval = 60;

    /// <summary>How much of the past is simulated when a new game begins, in seconds. The neighbours have then already been active for a while.</summary>
    const long Before = 3 * 86400;

    static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    public override IEnumerable<Habit> Habits => [new Playing()];

    public override void Enter(SceneObject scene)
    {
        if (BackendSettings.Current.SharesTables) return;
        SaveConnector.SetFallback(Hospital);
        Strangers.Source = Near;
        Faces.Introduce(Street.Residents.Select(static who => who.id));
        NewsOfOthers.Expect();
        Engine.Current.Paused += NewsOfOthers.Expect;
        Engine.Current.Resumed += RestartSimulation;
        RestartSimulation();
    }

    public override void Leave()
    {
        Engine.Current.Paused -= NewsOfOthers.Expect;
        Engine.Current.Resumed -= RestartSimulation;
        NewsOfOthers.SetArrived();
    }

    Routine? living;

    void RestartSimulation()
    {
        living?.Stop();
        living = Run(Simulate(), realTime: true);
    }

    static IEnumerator<float> Simulate()
    {
        // After a long pause, the scene is loaded again. The neighbours aren't simulated until this is done.
        while (CognitoEntry.SaveID is null || !SaveLoadManager.timeEmulated) yield return Routines.NextFrame;
        while (true)
        {
            var round = CatchUp();
            while (!round.IsCompleted) yield return Routines.NextFrame;
            NewsOfOthers.SetArrived();
            yield return Routines.RealSeconds(CheckInterval);
        }
    }

    static readonly PerRun<Task> lastRound = new(static () => Task.CompletedTask);

    /// <summary>Simulates what the neighbours have done since the last round. If the tables can't be reached, the next round makes up for it.</summary>
    public static Task CatchUp()
    {
        var round = CatchUpAfter(lastRound.Value);
        lastRound.Set(round);
        return round;
    }

    /// <summary>
    /// Waits for the previous round before it starts a new one. Otherwise two rounds could run at once and do the same things twice, for example
    /// if the player leaves for a visit during a round.
    /// </summary>
    static async Task CatchUpAfter(Task round)
    {
        await round.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
        if (CognitoEntry.SaveID is not { } player) return;
        var (now, key) = ((long)ServerTime.getTime(), "neighbours:" + player);
        // Example: "1760000000;1760003600". The first number is the time when the player first played, and the second is the time up to which the
        // neighbours have been simulated. If the device's clock is set back, the previous two times are kept at the end of the text. If the clock
        // is later corrected by several days, they are used again, so that no period is simulated twice.
        long[] times = [.. Preferences.GetString(key).Split(';').Select(static text => SaveText.Read(text, out long time) ? time : 0)];
        var (came, lived) = times is [> 0, > 0, ..] ? (times[0], times[1]) : (now, now - Before);
        var (cameThen, livedThen) = times is [_, _, var third, var fourth] ? (third, fourth) : (0, 0);
        if (livedThen <= now && livedThen > lived + Before) (came, lived) = (cameThen, livedThen);
        if (lived > now) (cameThen, livedThen) = (came, lived);
        try
        {
            came = new StoredTime(came).Since(now);
            await Live(player, came, lived, now);
            Preferences.SetString(key, livedThen > now ? SaveText.Join(';', came, now, cameThen, livedThen) : SaveText.Join(';', came, now));
        }
        catch (Exception problem) when (IsOutage(problem))
        {
            Log.Warning($"The neighbours can't be simulated now: {problem.Message}");
        }
    }

    static bool IsOutage(Exception problem) =>
        problem is HttpRequestException or ServiceException or AmazonClientException or AmazonServiceException or SqliteException;

    static async Task Live(string player, long came, long from, long now)
    {
        var cards = (await PublicSaveConnector.BatchGetAsync([.. Street.Residents.Select(static who => who.id)])).ToDictionary(static card => card.SaveID);
        var before = cards.Values.Select(Text).ToHashSet();
        var neighbours = Street.Residents.Select(who =>
        {
            var card = cards.GetValueOrDefault(who.id) ?? new PublicSaveModel { SaveID = who.id, Platform = "android", Language = "en" };
            var level = who.CareerAfter((now - came) / 86400.0, player);
            (card.Name, card.Level) = (who.name, (int)level);
            card.lastActivity = new StoredTime(card.lastActivity).Since(now);
            return new Neighbour(who.id, who.name, who.temperament) { Card = card, Progress = level - (int)level };
        }).ToList();
        // Save new cards first. Otherwise, an invitation from a new neighbour would show no name until the program is started again.
        if (cards.Count < neighbours.Count)
            await PublicSaveConnector.SaveAllAsync([.. neighbours.Where(who => !cards.ContainsKey(who.ID)).Select(static who => who.Card)]);
        var meanwhile = new Meanwhile(neighbours, player, from, now) { Came = came };
        foreach (var habit in AllFeatures.Habits)
        {
            try { await habit.Live(meanwhile); }
            catch (Exception problem) when (!IsOutage(problem)) { Log.Error($"The neighbours' {habit.GetType().Name} failed", problem); }
        }
        await PublicSaveConnector.SaveAllAsync([.. neighbours.Select(static who => who.Card).Where(card => !before.Contains(Text(card)))]);
    }

    static string Text(PublicSaveModel card) => JsonSerializer.Serialize(card, Fields);

    /// <summary>Returns the neighbours whose levels are closest to the given level, sorted by level.</summary>
    static async Task<IReadOnlyList<string>> Near(int level, int count)
    {
        var cards = await PublicSaveConnector.BatchGetAsync([.. Street.Residents.Select(static who => who.id)]);
        return [.. cards.OrderBy(card => Math.Abs(card.Level - level)).ThenBy(static card => card.SaveID, StringComparer.Ordinal)
            .Take(count).OrderBy(static card => card.Level).Select(static card => card.SaveID)];
    }

    /// <summary>Returns a neighbour's hospital in its current state, at the level on the neighbour's card.</summary>
    static async Task<Save?> Hospital(string id)
    {
        if (Street.Residents.FirstOrDefault(who => who.id == id) is not { } who) return null;
        var card = await PublicSaveConnector.LoadAsync(id);
        var hospital = HospitalRecords.Of(who, card?.Level ?? who.level);
        foreach (var habit in AllFeatures.Habits)
        {
            try { await habit.Furnish(id, hospital); }
            catch (Exception problem) when (!Content.Stops(problem))
            {
                Log.Warning($"{who.name} is shown without the additions of {habit.GetType().Name}: {problem.Message}");
            }
        }
        return hospital;
    }

    /// <summary>Decides when the neighbours play in their own hospitals, and updates the time of the last activity on their cards.</summary>
    sealed class Playing : Habit
    {
        const float SessionsPerDay = 4;

        public override Task Live(Meanwhile meanwhile)
        {
            foreach (var who in meanwhile.Neighbours)
                foreach (var session in meanwhile.Moments(who, "plays", SessionsPerDay)) who.Card.lastActivity = session.At;
            return Task.CompletedTask;
        }
    }
}
