namespace Wendmoor.Friendship;

/// <summary>
/// Sends presents to other players. The number of presents per day is limited, and the same player can only get another one after some time.
/// </summary>
public sealed class GiftsSendController(GiftsSynchronizer data)
{
    const int SECONDS_IN_MINUTE = 60, DAY_IN_SECONDS = 86400;

    BalanceableInt? amountOfGiftsToSendBalanceable;
    bool isStopped;

    /// <summary>
    /// Raised when buttons for sending presents may need an update. The argument is the save id of the friend whose buttons are affected, or null
    /// for all friends.
    /// </summary>
    public event Action<string?>? onUpdate;

    public int AvailableGifts { get; private set; }

    static long UTCNow() => GiftsSynchronizer.UTCNow();
    static long Cooldown => (long)BundleManager.GetCooldownToSendGiftToSpecificFriendInMinutes() * SECONDS_IN_MINUTE;

    public int GetMaxGiftsAmountPerDay() => (amountOfGiftsToSendBalanceable ??= BalanceableFactory.CreateMaxGiftsToSendBalanceable()).GetBalancedValue();

    public bool WasGiftAlreadySendedToFriend(string saveID) => data.sendedGifts.TryGetValue(saveID, out var sentAt) && UTCNow() - Cooldown < sentAt;
    public bool CanSendGiftWithCurrentLimit() => data.giftsCooldownTimers.Count < GetMaxGiftsAmountPerDay()
        || data.giftsCooldownTimers.Exists(static sentAt => sentAt < UTCNow() - DAY_IN_SECONDS);
    public bool CanSendGiftToFriend(string saveID) => !WasGiftAlreadySendedToFriend(saveID) && CanSendGiftWithCurrentLimit();

    public bool AreThereAnyFriendsToGiveGift() => CanSendGiftWithCurrentLimit()
        && FriendsDataZipper.GetFbAndIGFWithoutWise().Concat(FriendsDataZipper.RemoveInGameFriendsFbfromLikes())
            .Any(friend => friend.GetSaveID() is { } id && !WasGiftAlreadySendedToFriend(id));

    /// <summary>Returns the number of seconds until the oldest present stops counting towards the daily limit, or -1 if none counts.</summary>
    public long GetDurationInSecondsToNextGift() =>
        data.giftsCooldownTimers.Count == 0 ? -1 : Math.Max(-1, data.giftsCooldownTimers.Min() + DAY_IN_SECONDS - UTCNow());

    public void StopUpdates()
    {
        isStopped = true;
        Routines.StopTagged(this);
    }

    /// <summary>Called when the player's record has been read, and when the player has reached another level.</summary>
    public void Initialize()
    {
        NormalizeSendedGifts();
        NormalizeGiftsCooldownTimers(forceNotifyUdpate: true);
        StartRefreshing();
    }

    // The presents that are being sent now. The set outlives the scene, so that the next scene doesn't send the same present again.
    static readonly PerRun<HashSet<string>> sendingIDs = new(static () => []);

    /// <summary>
    /// Sends a present. If the request is refused or the game can't be saved, an exception is thrown, and the present doesn't count towards the
    /// limit. If there is no answer, it is sent again later.
    /// </summary>
    /// <returns>False if this friend can't get a present now.</returns>
    public async Task<bool> SendGift(string saveID)
    {
        if (!CanSendGiftToFriend(saveID)) return false;
        var giftID = GiftModel.CreateID(ServerTime.getTime());
        data.sendedGifts[saveID] = UTCNow();
        data.unconfirmedGifts[saveID] = giftID;
        data.giftsCooldownTimers.Add(data.sendedGifts[saveID]);
        OnLimitsChanged();
        await SendRequest(saveID, giftID, isNew: true);
        return true;
    }

    async Task SendRequest(string saveID, string giftID, bool isNew)
    {
        if (!sendingIDs.Value.Add(giftID)) return;
        try
        {
            // Save first, or the present could be sent twice if the program is killed.
            if (isNew && !await SaveSynchronizer.Instance.SaveBeforeRequest()) throw new UnsavedException();
            await GiftsAPI.SendGift(saveID, giftID);
            data.unconfirmedGifts.Remove(saveID);
            NotificationCenter.Instance.GiftSent.Invoke(new GiftSentEventArgs(saveID));
            AnalyticsController.instance.ReportGiftSent();
            SaveSynchronizer.Instance.InstantSave();
        }
        catch (Exception exception) when (exception is UnsavedException || CloudTables.IsDefiniteFailure(exception))
        {
            UndoSending(saveID, giftID);
            throw;
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Info($"It isn't known yet whether a present has arrived: {exception.GetBaseException().Message}");
        }
        finally { sendingIDs.Value.Remove(giftID); }
    }

    void UndoSending(string saveID, string giftID)
    {
        if (data.unconfirmedGifts.GetValueOrDefault(saveID) != giftID) return;
        data.unconfirmedGifts.Remove(saveID);
        if (data.sendedGifts.Remove(saveID, out var sentAt)) data.giftsCooldownTimers.Remove(sentAt);
        OnLimitsChanged();
        SaveSynchronizer.Instance.InstantSave();
    }

    async void RetrySendingGift(string saveID, string giftID)
    {
        try { await SendRequest(saveID, giftID, isNew: false); }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"A present could not be sent again: {exception.GetBaseException().Message}"); }
    }

    sealed class UnsavedException() : Exception("The hospital can't be saved now.");

    void OnLimitsChanged()
    {
        // The answer may arrive after the scene has ended.
        if (isStopped) return;
        NormalizeSendedGifts();
        NormalizeGiftsCooldownTimers(forceNotifyUdpate: true);
        StartRefreshing();
    }

    void NormalizeGiftsCooldownTimers(bool forceNotifyUdpate)
    {
        var removedCount = data.giftsCooldownTimers.RemoveAll(static sentAt => UTCNow() - DAY_IN_SECONDS >= sentAt);
        AvailableGifts = Math.Max(0, GetMaxGiftsAmountPerDay() - data.giftsCooldownTimers.Count);
        if (removedCount > 0 || forceNotifyUdpate) Listeners.Notify(onUpdate, null, "presents to send");
    }

    void NormalizeSendedGifts()
    {
        foreach (var friendID in data.sendedGifts.Where(static sentGift => sentGift.Value <= UTCNow() - Cooldown).Select(static sentGift => sentGift.Key)
            .ToArray())
        {
            data.sendedGifts.Remove(friendID);
            data.unconfirmedGifts.Remove(friendID);
            Listeners.Notify(onUpdate, friendID, "somebody who can get a present again");
        }
    }

    /// <summary>Regularly updates the limits, and repeats requests that haven't been answered. Stops when all limits have expired.</summary>
    void StartRefreshing()
    {
        Routines.StopTagged(this);
        if (data.giftsCooldownTimers.Count > 0 || data.sendedGifts.Count > 0) Routines.Run(RefreshRegularly(), tag: this, realTime: true);
    }

    IEnumerator<float> RefreshRegularly()
    {
        while (data.giftsCooldownTimers.Count > 0 || data.sendedGifts.Count > 0)
        {
            yield return Routines.Seconds(Math.Max(1, BundleManager.GetGiftsToSendRefreshIntervalInSeconds()));
            data.CorrectFutureTimes();
            NormalizeSendedGifts();
            NormalizeGiftsCooldownTimers(forceNotifyUdpate: false);
            foreach (var (friend, giftID) in data.unconfirmedGifts.ToArray()) RetrySendingGift(friend, giftID);
        }
    }
}
