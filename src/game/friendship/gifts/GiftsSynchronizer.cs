using System.Runtime.InteropServices;

namespace Wendmoor.Friendship;

/// <summary>What the record knows of presents. Times are whole seconds since 1970.</summary>
public sealed class GiftsSynchronizer
{
    /// <summary>When each present of the last day was sent.</summary>
    public List<long> giftsCooldownTimers { get; private set; } = [];

    /// <summary>When somebody was sent the last one, by their save id.</summary>
    public OrderedDictionary<string, long> sendedGifts { get; private set; } = [];

    /// <summary>Since when the mailbox is empty, which the old doctor can't bear for long; -1 for ever.</summary>
    public long LastBuyOrLastRefreshWithSomeGiftsTime { get => StoredTime.Since(ref field, UTCNow()); set; } = -1;

    public static long UTCNow() => (long)ServerTime.getTime();

    public void Load(Save save)
    {
        (giftsCooldownTimers, sendedGifts) = ([.. save.GiftsCooldownTimers ?? []], ParseListToDictionary(save.SendedGifts));
        LastBuyOrLastRefreshWithSomeGiftsTime = save.LastBuyOrLastRefreshWithSomeGiftsTime;
        BringBack();
    }

    /// <summary>By a clock that ran ahead something may have been sent tomorrow: it was sent now.</summary>
    public void BringBack()
    {
        var now = UTCNow();
        foreach (ref var sent in CollectionsMarshal.AsSpan(giftsCooldownTimers)) StoredTime.Since(ref sent, now);
        for (var i = 0; i < sendedGifts.Count; i++)
        {
            var sent = sendedGifts.GetAt(i).Value;
            sendedGifts.SetAt(i, StoredTime.Since(ref sent, now));
        }
    }

    public void SaveTo(Save save)
    {
        (save.GiftsCooldownTimers, save.SendedGifts) =
            ([.. giftsCooldownTimers], [.. sendedGifts.Select(static sent => SaveText.Join(';', sent.Key, sent.Value))]);
        save.LastBuyOrLastRefreshWithSomeGiftsTime = LastBuyOrLastRefreshWithSomeGiftsTime;
    }

    // "larkspur-lodge;1760000000"
    static OrderedDictionary<string, long> ParseListToDictionary(List<string>? sendedGiftsList)
    {
        var sent = new OrderedDictionary<string, long>();
        foreach (var text in sendedGiftsList ?? [])
            if (text.Split(';') is not [var saveID, var at, ..] || !SaveText.Read(at, out long time) || !sent.TryAdd(saveID, time))
                Log.Warning($"Error in sended gift parse: \"{text}\" is left out.");
        return sent;
    }
}
