using System.Text.Json;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Social;

/// <summary>
/// Remembers on this device how long each plea has been open. There is a separate memory for each player and each kind of plea. The keys of
/// <see cref="Since"/> have the form "owner/place", or "owner/patient" for patients in bed.
/// </summary>
sealed class PleaMemory
{
    const int Day = 86400;

    sealed record Text(Dictionary<string, long> Since, long Next, string? First = null, List<long>? Hurried = null);

    readonly string key;

    PleaMemory(string key)
    {
        this.key = key;
        var text = Preferences.GetString(key);
        try
        {
            if (text.Length > 0 && JsonSerializer.Deserialize<Text>(text) is { Since: not null } known) (Since, next, First, hurried) = known;
        }
        catch (JsonException) { Log.Warning($"Can't read how long help has been requested: {text}"); }
    }

    public static PleaMemory Of(PleaKind kind, string playerID) => new($"help:{kind}:{playerID}");

    public Dictionary<string, long> Since { get; } = [];

    /// <summary>The key of the first plea that the player made on this device. Only used for patients in bed.</summary>
    public string? First { get; set; }

    /// <summary>The time at which the next neighbour will ask for help, in seconds since 1970. It is 0 if none is planned.</summary>
    long next;

    /// <summary>The times in the last 24 hours at which a neighbour asked early because nobody else was asking.</summary>
    List<long>? hurried;
    bool isHurried;

    /// <param name="open">The keys of all pleas that haven't been answered yet.</param>
    public void Notice(IReadOnlyCollection<string> open, Meanwhile meanwhile)
    {
        foreach (var met in Since.Keys.Except(open).ToList()) Since.Remove(met);
        // The exact time of a new plea isn't known here, so the beginning of this period is used.
        foreach (var plea in open) Since[plea] = new StoredTime(Since.GetValueOrDefault(plea, meanwhile.From)).Since(meanwhile.Now);
    }

    /// <summary>
    /// Returns whether another neighbour should ask for help now. Usually, a neighbour asks at the time <see cref="next"/>. If nobody is asking
    /// at the moment, one can also ask earlier, but only a few times a day, because the player is paid for helping.
    /// </summary>
    public bool TakeTurn(int asking, HelpManners.Wish wish, long now)
    {
        next = new StoredTime(next).Until(now, wish.LongestWait);
        hurried = [.. (hurried ?? []).Select(time => new StoredTime(time).Since(now)).Where(time => time > now - Day)];
        if (asking >= wish.atOnce) return false;
        if (next == 0 || next > now)
        {
            if (asking > 0 || hurried.Count >= wish.hurries) return false;
            isHurried = true;
        }
        next = 0;
        return true;
    }

    public void PlanNext(int asking, HelpManners.Wish wish, long now, Chance dice)
    {
        if (asking >= wish.atOnce) next = 0;
        else if (next == 0) next = now + wish.UntilNext(dice);
        // Only count an early request if a neighbour has actually asked. Otherwise, the next round tries again.
        if (isHurried && asking > 0) hurried!.Add(now);
    }

    public void Keep() => Preferences.SetString(key, JsonSerializer.Serialize(new Text(Since, next, First, hurried)));
}
