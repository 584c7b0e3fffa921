using System.Text.Json;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Social;

/// <summary>
/// Remembers on this device how long each request for help has been open, and when the next neighbour will ask. There is a separate memory for
/// each player and each kind of help. The keys of <see cref="OpenSince"/> have the form "owner/place", or "owner/patient" for patients in bed.
/// </summary>
sealed class HelpRequestMemory
{
    const int SecondsPerDay = 86400;

    // The names of these properties are stored on the player's device, so they must not change.
    sealed record StoredState(Dictionary<string, long> Since, long Next, string? First = null, List<long>? Hurried = null);

    readonly string key;

    HelpRequestMemory(string key)
    {
        this.key = key;
        var text = Preferences.GetString(key);
        try
        {
            if (text.Length > 0 && JsonSerializer.Deserialize<StoredState>(text) is { Since: not null } stored)
            {
                OpenSince = stored.Since;
                nextRequestAt = stored.Next;
                FirstRequestKey = stored.First;
                earlyRequestTimes = stored.Hurried;
            }
        }
        catch (JsonException) { Log.Warning("Can't read how long help has been requested."); }
    }

    public static HelpRequestMemory Load(HelpKind kind, string playerID) => new($"help:{kind}:{playerID}");

    public Dictionary<string, long> OpenSince { get; } = [];

    /// <summary>The key of the player's first open request that this device has seen. Only used for patients in bed.</summary>
    public string? FirstRequestKey { get; set; }

    /// <summary>The time for which the next neighbour's request for help is planned, in seconds since 1970. It is 0 if none is planned.</summary>
    long nextRequestAt;

    /// <summary>The times in the last 24 hours at which a neighbour asked for help early, because nobody else was asking.</summary>
    List<long>? earlyRequestTimes;
    bool isNextRequestEarly;

    /// <param name="openRequests">The keys of all requests that haven't been answered yet.</param>
    public void UpdateOpenRequests(IReadOnlyCollection<string> openRequests, SimulatedPeriod period)
    {
        foreach (var answered in OpenSince.Keys.Except(openRequests).ToList()) OpenSince.Remove(answered);
        // The exact time of a new request isn't known here, so the beginning of this period is used.
        foreach (var request in openRequests) OpenSince[request] = new StoredTime(OpenSince.GetValueOrDefault(request, period.From))
            .GetValidPastTime(period.Now);
    }

    /// <summary>
    /// Returns whether another neighbour should ask for help now. If so, clears <see cref="nextRequestAt"/>, the time for which the next request
    /// was planned. If nobody is asking at the moment, a neighbour can also ask before that time, but only a few times a day, because the player
    /// is paid for helping.
    /// </summary>
    public bool TryStartNextRequest(int askingCount, NeighbourHelpSettings.RequestRule rule, long now)
    {
        nextRequestAt = new StoredTime(nextRequestAt).GetValidEnd(now, rule.MaxWaitSeconds);
        earlyRequestTimes = [.. (earlyRequestTimes ?? []).Select(time => new StoredTime(time).GetValidPastTime(now)).Where(time => time > now - SecondsPerDay)];
        if (askingCount >= rule.atOnce) return false;
        if (nextRequestAt == 0 || nextRequestAt > now)
        {
            if (askingCount > 0 || earlyRequestTimes.Count >= rule.hurries) return false;
            isNextRequestEarly = true;
        }
        nextRequestAt = 0;
        return true;
    }

    public void ScheduleNextRequest(int askingCount, NeighbourHelpSettings.RequestRule rule, long now, RandomGenerator random)
    {
        if (askingCount >= rule.atOnce) nextRequestAt = 0;
        else if (nextRequestAt == 0) nextRequestAt = now + rule.PickSecondsUntilNextRequest(random);
        // Only count an early request if a neighbour has actually asked. Otherwise, the next simulation tries again.
        if (isNextRequestEarly && askingCount > 0) earlyRequestTimes!.Add(now);
    }

    public void Save() => Preferences.SetString(key, JsonSerializer.Serialize(new StoredState(OpenSince, nextRequestAt, FirstRequestKey, earlyRequestTimes)));
}
