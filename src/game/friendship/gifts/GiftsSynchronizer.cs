namespace Wendmoor.Friendship;

/// <summary>The information about presents in the player's record. Times are in whole seconds since 1970.</summary>
public sealed class GiftsSynchronizer
{
    /// <summary>The times at which the player has sent presents. Those that are more than a day old are removed regularly.</summary>
    public List<long> giftsCooldownTimers { get; private set; } = [];

    /// <summary>The time of the last present to each friend who can't get another one yet, by the friend's save id.</summary>
    public OrderedDictionary<string, long> sendedGifts { get; private set; } = [];

    /// <summary>The ids of presents whose arrival hasn't been confirmed yet, by the friend's save id.</summary>
    public Dictionary<string, string> unconfirmedGifts { get; } = [];

    /// <summary>
    /// The last time when there was a present in the mailbox, or -1 if there never was one. If the mailbox stays empty for a long time, Dr Wise
    /// adds a present.
    /// </summary>
    public long LastBuyOrLastRefreshWithSomeGiftsTime { get => lastGiftsTime.GetValidPastTime(UTCNow()); set => lastGiftsTime = value; }
    StoredTime lastGiftsTime = -1;

    public static long UTCNow() => (long)ServerTime.getTime();

    public void Load(Save save)
    {
        giftsCooldownTimers = [.. save.GiftsCooldownTimers ?? []];
        sendedGifts = [];
        unconfirmedGifts.Clear();
        foreach (var text in save.SendedGifts ?? []) ReadSentGift(text);
        LastBuyOrLastRefreshWithSomeGiftsTime = save.LastBuyOrLastRefreshWithSomeGiftsTime;
        CorrectFutureTimes();
    }

    /// <summary>Corrects times that were stored while the clock was ahead, by replacing them with the current time.</summary>
    public void CorrectFutureTimes()
    {
        var now = UTCNow();
        for (var i = 0; i < giftsCooldownTimers.Count; i++) giftsCooldownTimers[i] = new StoredTime(giftsCooldownTimers[i]).GetValidPastTime(now);
        for (var i = 0; i < sendedGifts.Count; i++) sendedGifts.SetAt(i, new StoredTime(sendedGifts.GetAt(i).Value).GetValidPastTime(now));
    }

    public void SaveTo(Save save)
    {
        save.GiftsCooldownTimers = [.. giftsCooldownTimers];
        save.SendedGifts = [.. sendedGifts.Select(sent => WriteSentGift(sent.Key, sent.Value))];
        save.LastBuyOrLastRefreshWithSomeGiftsTime = LastBuyOrLastRefreshWithSomeGiftsTime;
    }

    // Example: "larkspur-lodge;1760000000" contains a friend's id and the time of the last present to them. If it isn't known yet whether the
    // present has arrived, its id follows, as in "larkspur-lodge;1760000000;1760000000.250000".
    string WriteSentGift(string saveID, long at) =>
        unconfirmedGifts.TryGetValue(saveID, out var giftID) ? SaveText.Join(';', saveID, at, giftID) : SaveText.Join(';', saveID, at);

    void ReadSentGift(string text)
    {
        if (text.Split(';') is not [var saveID, var at, .. var rest] || !SaveText.TryParse(at, out long time) || !sendedGifts.TryAdd(saveID, time))
            Log.Warning("Error in sended gift parse: a damaged entry is left out.");
        else if (rest is [{ Length: > 0 and <= Receipts.MaxIDLength } giftID]) unconfirmedGifts[saveID] = giftID;
    }
}
