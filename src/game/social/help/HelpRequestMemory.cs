using System.Text.Json;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Social;

/// <summary>
/// Remembers on this device how long each request for help has been open. There is a separate memory for each player and each kind of help. The keys of
/// <see cref="Since"/> have the form "owner/place", or "owner/patient" for patients in bed.
/// </summary>
sealed class HelpRequestMemory
{
    const int Day = 86400;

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
                Since = stored.Since;
                nextRequestAt = stored.Next;
                First = stored.First;
                earlyRequests = stored.Hurried;
            }
        }
        catch (JsonException) { Log.Warning("Can't read how long help has been requested."); }
    }

    public static HelpRequestMemory Load(HelpKind kind, string playerID) => new($"help:{kind}:{playerID}");

    public Dictionary<string, long> Since { get; } = [];

    /// <summary>The key of the first request that the player made on this device. Only used for patients in bed.</summary>
    public string? First { get; set; }

    /// <summary>The time at which the next neighbour will ask for help, in seconds since 1970. It is 0 if none is planned.</summary>
    long nextRequestAt;

    /// <summary>The times in the last 24 hours at which a neighbour asked early because nobody else was asking.</summary>
    List<long>? earlyRequests;
    bool isEarly;

    /// <param name="open">The keys of all requests that haven't been answered yet.</param>
    public void UpdateOpenRequests(IReadOnlyCollection<string> open, SimulatedPeriod period)
    {
        foreach (var answered in Since.Keys.Except(open).ToList()) Since.Remove(answered);
        // The exact time of a new request isn't known here, so the beginning of this period is used.
        foreach (var request in open) Since[request] = new StoredTime(Since.GetValueOrDefault(request, period.From)).GetStart(period.Now);
    }

    /// <summary>
    /// Whether another neighbour should ask for help now. Usually, a neighbour asks at the time <see cref="nextRequestAt"/>. If nobody is asking
    /// at the moment, one can also ask earlier, but only a few times a day, because the player is paid for helping.
    /// </summary>
    public bool TryTakeTurn(int asking, NeighbourHelpSettings.RequestRule rule, long now)
    {
        nextRequestAt = new StoredTime(nextRequestAt).GetEnd(now, rule.MaxWaitSeconds);
        earlyRequests = [.. (earlyRequests ?? []).Select(time => new StoredTime(time).GetStart(now)).Where(time => time > now - Day)];
        if (asking >= rule.atOnce) return false;
        if (nextRequestAt == 0 || nextRequestAt > now)
        {
            if (asking > 0 || earlyRequests.Count >= rule.hurries) return false;
            isEarly = true;
        }
        nextRequestAt = 0;
        return true;
    }

    public void ScheduleNext(int asking, NeighbourHelpSettings.RequestRule rule, long now, RandomGenerator dice)
    {
        if (asking >= rule.atOnce) nextRequestAt = 0;
        else if (nextRequestAt == 0) nextRequestAt = now + rule.PickSecondsUntilNext(dice);
        // Only count an early request if a neighbour has actually asked. Otherwise, the next round tries again.
        if (isEarly && asking > 0) earlyRequests!.Add(now);
    }

    public void Save() => Preferences.SetString(key, JsonSerializer.Serialize(new StoredState(Since, nextRequestAt, First, earlyRequests)));
}
