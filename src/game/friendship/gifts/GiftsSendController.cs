namespace Wendmoor.Friendship;

/// <summary>Decides to whom the player may send a present: so many a day, and one a day to each friend.</summary>
public sealed class GiftsSendController(GiftsSynchronizer data)
{
    const int SECONDS_IN_MINUTE = 60, DAY_IN_SECONDS = 86400;

    BalanceableInt? amountOfGiftsToSendBalanceable;
    bool hasLeft;

    /// <summary>Something has changed: for whoever has this save id, or with null for everybody.</summary>
    public event Action<string?>? onUpdate;

    /// <summary>So many can be sent now.</summary>
    public int AvailableGifts { get; private set; }

    static long UTCNow() => GiftsSynchronizer.UTCNow();
    static long Cooldown => (long)BundleManager.GetCooldownToSendGiftToSpecificFriendInMinutes() * SECONDS_IN_MINUTE;

    public int GetMaxGiftsAmountPerDay() => (amountOfGiftsToSendBalanceable ??= BalanceableFactory.CreateMaxGiftsToSendBalanceable()).GetBalancedValue();

    public bool WasGiftAlreadySendedToFriend(string saveID) => data.sendedGifts.TryGetValue(saveID, out var sent) && UTCNow() - Cooldown < sent;
    public bool CanSendGiftWithCurrentLimit() => data.giftsCooldownTimers.Count < GetMaxGiftsAmountPerDay()
        || data.giftsCooldownTimers.Exists(static sent => sent < UTCNow() - DAY_IN_SECONDS);
    public bool CanSendGiftToFriend(string saveID) => !WasGiftAlreadySendedToFriend(saveID) && CanSendGiftWithCurrentLimit();

    public bool AreThereAnyFriendsToGiveGift() => CanSendGiftWithCurrentLimit()
        && FriendsDataZipper.GetFbAndIGFWithoutWise().Concat(FriendsDataZipper.RemoveInGameFriendsFbfromLikes())
            .Any(friend => friend.GetSaveID() is { } id && !WasGiftAlreadySendedToFriend(id));

    /// <summary>-1 when all can be sent.</summary>
    public long GetDurationInSecondsToNextGift() =>
        data.giftsCooldownTimers.Count == 0 ? -1 : Math.Max(-1, data.giftsCooldownTimers.Min() + DAY_IN_SECONDS - UTCNow());

    public void Leave()
    {
        hasLeft = true;
        Routines.StopTagged(this);
    }

    /// <summary>The player's record was read.</summary>
    public void Initialize()
    {
        NormalizeSendedGifts();
        NormalizeGiftsCooldownTimers(forceNotifyUdpate: true);
        Watch();
    }

    /// <summary>Sends a present. One that doesn't get through leaves everything as it was.</summary>
    /// <returns>False when it may not be sent; a failed request throws.</returns>
    public async Task<bool> Send(string saveID)
    {
        if (!CanSendGiftToFriend(saveID)) return false;
        var now = UTCNow();
        data.sendedGifts[saveID] = now;
        data.giftsCooldownTimers.Add(now);
        Changed();
        try { await GiftsAPI.SendGift(saveID); }
        catch
        {
            if (data.sendedGifts.TryGetValue(saveID, out var sent) && sent == now) data.sendedGifts.Remove(saveID);
            data.giftsCooldownTimers.Remove(now);
            Changed();
            throw;
        }
        AnalyticsController.instance.ReportGiftSent();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PharmacyOrderManipulation);
        return true;
    }

    void Changed()
    {
        // An answer may come when nobody is there any more.
        if (hasLeft) return;
        NormalizeSendedGifts();
        NormalizeGiftsCooldownTimers(forceNotifyUdpate: true);
        Watch();
    }

    void NormalizeGiftsCooldownTimers(bool forceNotifyUdpate)
    {
        var removed = data.giftsCooldownTimers.RemoveAll(static sent => UTCNow() - DAY_IN_SECONDS >= sent);
        AvailableGifts = Math.Max(0, GetMaxGiftsAmountPerDay() - data.giftsCooldownTimers.Count);
        if (removed > 0 || forceNotifyUdpate) Listeners.Tell(onUpdate, null, "presents to send");
    }

    void NormalizeSendedGifts()
    {
        foreach (var free in data.sendedGifts.Where(static sent => sent.Value <= UTCNow() - Cooldown).Select(static sent => sent.Key).ToArray())
        {
            data.sendedGifts.Remove(free);
            Listeners.Tell(onUpdate, free, "somebody who can get a present again");
        }
    }

    /// <summary>As long as anybody has to wait.</summary>
    void Watch()
    {
        Routines.StopTagged(this);
        if (data.giftsCooldownTimers.Count > 0 || data.sendedGifts.Count > 0) Routines.Run(Refreshing(), tag: this, realTime: true);
    }

    IEnumerator<float> Refreshing()
    {
        while (data.giftsCooldownTimers.Count > 0 || data.sendedGifts.Count > 0)
        {
            yield return Routines.RealSeconds(Math.Max(1, BundleManager.GetGiftsToSendRefreshIntervalInSeconds()));
            data.BringBack();
            NormalizeSendedGifts();
            NormalizeGiftsCooldownTimers(forceNotifyUdpate: false);
        }
    }
}
