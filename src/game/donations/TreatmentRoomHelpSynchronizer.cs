namespace Wendmoor.Donations;

/// <summary>A friend who was notified of a request, and when this happened, in seconds since 1970.</summary>
public sealed record TreatmentRoomPushData(string saveID, long pushTime);

/// <summary>The player's recent requests for help, and the friends who were notified of them. Times are in seconds since 1970, UTC.</summary>
public sealed class TreatmentRoomHelpSynchronizer
{
    const char FieldSeparator = '#', ItemSeparator = '?', TimeSeparator = '^';

    bool helpForAddUsed;
    string[] transactions = [];
    readonly List<long> requestTimes = [];
    readonly List<TreatmentRoomPushData> pushData = [];

    public IReadOnlyList<long> GetRequestCooldownTimers() => requestTimes;
    public IReadOnlyList<TreatmentRoomPushData> GetTreatmentRoomPushData() => pushData;

    public void AddRequestTime(long time) => requestTimes.Add(time);
    public void AddNotifiedFriends(long time, IEnumerable<string> saveIDs) =>
        pushData.AddRange(saveIDs.Select(saveID => new TreatmentRoomPushData(saveID, time)));

    public void RemoveExpired(long now, int requestCooldown, int pushCooldown)
    {
        for (var i = 0; i < requestTimes.Count; i++) requestTimes[i] = new StoredTime(requestTimes[i]).GetValidPastTime(now);
        for (var i = 0; i < pushData.Count; i++) pushData[i] = pushData[i] with { pushTime = new StoredTime(pushData[i].pushTime).GetValidPastTime(now) };
        requestTimes.RemoveAll(time => now >= time + requestCooldown);
        pushData.RemoveAll(push => now >= push.pushTime + pushCooldown);
    }

    // Example: "False#1772442000?1772443000##anna^1772442000" contains an unused flag, the times of the requests, an unused list, and the friends
    // who were notified.
    public string SaveToString() => SaveText.Join(FieldSeparator, Checkers.CheckedBool(helpForAddUsed),
        string.Join(ItemSeparator, requestTimes.Select(static (time, i) => Checkers.CheckedAmount(time, 0, long.MaxValue, $"TreatmentHelpSaveData requestTimes {i} :"))),
        string.Join(ItemSeparator, transactions),
        string.Join(ItemSeparator, pushData.Select(static push =>
            SaveText.Join(TimeSeparator, push.saveID, Checkers.CheckedAmount(push.pushTime, 0, long.MaxValue, "TreatmentRoomPushData pushTime")))));

    public void LoadFromString(string? saveString)
    {
        requestTimes.Clear();
        pushData.Clear();
        transactions = [];
        var fields = (saveString ?? "").Split(FieldSeparator);
        if (bool.TryParse(fields[0], out var wasUsed)) helpForAddUsed = wasUsed;
        foreach (var text in GetItems(field: 1))
            if (SaveText.TryParse(text, out long time) && time >= 0) requestTimes.Add(time);
        transactions = GetItems(field: 2);
        foreach (var text in GetItems(field: 3))
            if (text.Split(TimeSeparator) is [{ Length: > 0 } saveID, var timeText] && SaveText.TryParse(timeText, out long time)
                && time >= 0) pushData.Add(new(saveID, time));

        string[] GetItems(int field) => fields.ElementAtOrDefault(field)?.Split(ItemSeparator, StringSplitOptions.RemoveEmptyEntries) ?? [];
    }
}
