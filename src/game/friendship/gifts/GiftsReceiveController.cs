namespace Wendmoor.Friendship;

/// <summary>
/// Checks the player's mailbox and opens presents. The rewards are saved together with a note that the presents have been opened. The presents
/// are deleted from the table only after that, so that no reward is lost or given twice.
/// </summary>
public sealed class GiftsReceiveController(GiftsAPI api, GiftsSynchronizer giftData)
{
    GiftRewardGenerator? giftRewardGenerator;
    PeriodicCheck? regularCheck;
    bool isStopped;

    /// <summary>
    /// Raised when the presents in the mailbox may have changed. The list contains the sender of each present, and is empty when a visit begins.
    /// </summary>
    public event Action<List<Giver>>? onGiversUpdate;

    public WiseGiftController WiseGifts { get; } = new(api, giftData);

    /// <summary>Whether presents are being opened. Until this is finished, further attempts to open them do nothing.</summary>
    public bool IsCollecting { get; private set; }

    public void StopChecks()
    {
        isStopped = true;
        regularCheck?.Stop();
    }

    /// <summary>Called when a hospital has been loaded. The mailbox isn't checked during visits.</summary>
    public void Initialize(bool isVisiting)
    {
        regularCheck?.Stop();
        if (isVisiting)
        {
            Listeners.Notify(onGiversUpdate, [], "the start of a visit");
            return;
        }
        _ = FetchGifts();
        regularCheck = new(Math.Max(10, BundleManager.GetGiftsRefreshIntervalInSeconds()), FetchGifts);
        regularCheck.Start(AllFeatures.Get<FriendsAndGifts>());
    }

    /// <summary>Fetches new presents if the player's level is high enough and the mailbox isn't full.</summary>
    public async Task FetchGifts()
    {
        if (!GiftsAPI.IsFeatureUnlocked() || CognitoEntry.SaveID is null) return;
        try
        {
            if (api.GetGifts().Count < GiftsAPI.MaxGifts) await api.FetchGifts();
            if (api.GetGifts().Count > 0) WiseGifts.UpdateLastBuyOrLastRefreshWithSomeGiftsTime();
            await UpdateGivers();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"Error in getting gifts from server: {exception.GetBaseException().Message}"); }
    }

    public async Task UpdateGivers()
    {
        var givers = await GiftsAPI.GetGivers(api.GetGifts());
        if (!isStopped && !VisitingController.Visiting) Listeners.Notify(onGiversUpdate, givers, "presents in the mailbox");
    }

    /// <summary>Opens the presents. If there are more than the mailbox should hold, the rest are thrown away.</summary>
    /// <returns>The sender and the reward of each opened present.</returns>
    public async Task<List<(IFollower From, GiftReward Reward)>> CollectAll()
    {
        if (IsCollecting || VisitingController.Visiting) return [];
        IsCollecting = true;
        var openedGifts = api.GetGifts().ToArray();
        var session = PlayerSession.ForCurrentScene;
        try
        {
            var givers = await GiftsAPI.GetGivers(openedGifts);
            var hasWiseGift = WiseGifts.ShouldAddGiftFromWise();
            if (session.IsOver || VisitingController.Visiting || givers.Count == 0 && !hasWiseGift) return [];
            var rewards = OpenGifts(givers, hasWiseGift, openedGifts);
            _ = DeleteOpenedGifts(openedGifts);
            return rewards;
        }
        finally { IsCollecting = false; }
    }

    // This method must not be asynchronous, so that the rewards and the list of opened presents are saved together.
    List<(IFollower, GiftReward)> OpenGifts(List<Giver> givers, bool hasWiseGift, GiftModel[] openedGifts)
    {
        giftRewardGenerator ??= new(GiftRewardGeneratorData.Read());
        List<(IFollower From, GiftReward Reward)> rewards = [];
        if (hasWiseGift) rewards.Add((FriendsDataZipper.GetDrWise(), giftRewardGenerator.GenerateReward()));
        foreach (var giver in givers.Take(GiftsAPI.MaxGifts - rewards.Count))
        {
            var reward = giftRewardGenerator.GenerateReward();
            rewards.Add((giver, reward));
            AnalyticsController.instance.ReportGiftRecieved(reward.rewardType, reward.Item.GetGiftAmount(),
                (reward.Item as MedicineResourceGiftableResource)?.GetMedicine());
        }
        foreach (var (_, reward) in rewards) reward.Collect();
        Receipts.Add(ReceiptKind.Present, openedGifts.Select(static gift => gift.ID));
        api.RemoveOpenedGifts();
        WiseGifts.UpdateLastBuyOrLastRefreshWithSomeGiftsTime();
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.SaveThreshold);
        return rewards;
    }

    async Task DeleteOpenedGifts(GiftModel[] openedGifts)
    {
        try
        {
            await UpdateGivers();
            await GiftsAPI.DeleteGifts(openedGifts);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Opened presents are still in the mailbox and will be removed next time: {exception.GetBaseException().Message}");
        }
    }
}

/// <summary>Decides whether there is a present from Dr Wise.</summary>
public sealed class WiseGiftController(GiftsAPI api, GiftsSynchronizer giftData)
{
    const long SECONDS_IN_HOUR = 3600;

    public bool ShouldAddGiftFromWise() => TutorialStatus.Progress.IsTutorialStepCompleted(StepTag.wise_thank_you) && api.GetGifts().Count == 0
        && giftData.LastBuyOrLastRefreshWithSomeGiftsTime is var lastGiftAt
        && (lastGiftAt == -1 || lastGiftAt + BundleManager.GetAddWiseGiftIntervalInHours() * SECONDS_IN_HOUR < GiftsSynchronizer.UTCNow());

    public void UpdateLastBuyOrLastRefreshWithSomeGiftsTime() => giftData.LastBuyOrLastRefreshWithSomeGiftsTime = GiftsSynchronizer.UTCNow();
}
