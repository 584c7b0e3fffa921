namespace Wendmoor.Epidemic;

/// <summary>
/// Asks friends through the cloud tables to pack the player's boxes, and collects the packed ones. Operations on the tables run one at a time, so
/// that they can't interfere with each other.
/// </summary>
public sealed class PackageHelp
{
    /// <summary>
    /// A box that was still waiting for friends when its outbreak ended. If a friend has packed it, the player gets the reward. Saved as the
    /// number of the box, the coins and the experience, such as "4!57!60".
    /// </summary>
    sealed record PendingReward(string BoxID, int Coins, int Exp)
    {
        public override string ToString() => SaveText.Join('!', BoxID, Coins, Exp);

        public static PendingReward? Parse(string text) =>
            text.Split('!') is [var boxID, var coins, var exp] && SaveText.TryParse(coins, out int coinAmount) && SaveText.TryParse(exp, out int expAmount)
                ? new(boxID, coinAmount, expAmount) : null;
    }

    readonly List<PendingReward> pendingRewards = [];
    readonly PeriodicCheck periodicCheck;
    Task lastOperation = Task.CompletedTask;
    bool hasAnyHelpRequest;

    public PackageHelp() => periodicCheck = new(EpidemicSettings.Current.RefreshAwaitTime, CheckForPackedBoxes);

    static Epidemy? Epidemy => VisitingController.Visiting ? null : AreaMapController.Map?.GetBuilding<EpidemyObjectController>()?.Epidemy;

    /// <summary>Whether an operation on the tables is still running. If so, a friend's help may be about to arrive.</summary>
    public bool IsBusy => !lastOperation.IsCompleted;

    /// <summary>
    /// Whether any box is waiting for friends to pack it. Other players see this on the player's card, even while the player is visiting another
    /// hospital.
    /// </summary>
    public bool HasAnyHelpRequest
    {
        get => hasAnyHelpRequest;
        private set
        {
            if (hasAnyHelpRequest == value) return;
            hasAnyHelpRequest = value;
            PublicSaveManager.Instance?.UpdatePublicSave();
        }
    }

    public List<string> SaveToStringList() => [.. pendingRewards.Select(static box => box.ToString())];

    /// <summary>
    /// Called when the player's save is loaded, but usually not when the player returns from a visit, because the list is still in memory then.
    /// </summary>
    public void LoadFromStringList(IEnumerable<string> saved)
    {
        pendingRewards.Clear();
        pendingRewards.AddRange(saved.Select(PendingReward.Parse).OfType<PendingReward>());
        hasAnyHelpRequest = false;
    }

    /// <summary>Called when the player's own hospital has been loaded.</summary>
    public void StartChecks()
    {
        // If a saved box was waiting for friends, assume that it still is. The answer from the cloud tables corrects this if necessary.
        hasAnyHelpRequest |= Epidemy is { } epidemy && epidemy.Packages.Exists(static box => box.HasOpenRequest);
        if (CognitoEntry.SaveID is not null && (hasAnyHelpRequest || pendingRewards.Count > 0)) RefreshRequests();
    }

    public void StopChecks() => periodicCheck.Stop();

    /// <summary>Remembers which boxes were still waiting for friends when an outbreak ended.</summary>
    public void AddPendingRewards(IEnumerable<Package> boxes)
    {
        var requestedBoxes = boxes.Where(box => box.HasOpenRequest && !pendingRewards.Exists(pendingReward => pendingReward.BoxID == box.BoxID)).ToList();
        pendingRewards.AddRange(requestedBoxes.Select(static box => new PendingReward(box.BoxID, box.CoinsReward, box.ExpReward)));
        if (CognitoEntry.SaveID is not null) RefreshRequests();
    }

    // Asking --------------------------------------------------------------------------------------------------------------

    /// <summary>Asks friends to pack a box. If the request fails, the player can ask again.</summary>
    public bool AskForHelpWithCollectingMedicine(Package box)
    {
        if (Epidemy is not { Outbreak: true, HelpsCounter: > 0 } epidemy || box.IsHelpRequested || box.IsPackageFinished || !epidemy.Packages.Contains(box))
            return false;
        box.IsHelpRequested = box.IsRequestBeingSent = true;
        epidemy.HelpsCounter--;
        SaveSynchronizer.Instance.InstantSave();
        epidemy.NotifyChanged();
        // Earlier operations may delay the request until the hospital has been closed, or until somebody else plays on this device.
        var session = PlayerSession.ForCurrentScene;
        var playerID = CognitoEntry.SaveID;
        Enqueue(() => SendRequest(epidemy, box, session, playerID));
        return true;
    }

    async Task SendRequest(Epidemy epidemy, Package box, PlayerSession session, string? playerID)
    {
        try
        {
            // The cloud tables may still contain a request from an earlier outbreak for a box with the same number.
            if (pendingRewards.Exists(pendingReward => pendingReward.BoxID == box.BoxID)) await CollectPackedBoxes();
            if (CognitoEntry.SaveID != playerID || !box.HasOpenRequest || !epidemy.Packages.Contains(box)) return;
            if (pendingRewards.Exists(pendingReward => pendingReward.BoxID == box.BoxID)) throw new InvalidOperationException("an earlier request for this box hasn't been completed yet");
            await HelpRequestConnector<PackageHelpRequest>.PostRequest(box.BoxID);
            if (session.IsOver) return;
            HasAnyHelpRequest = true;
            // Only successful requests count towards the daily task, because a failed one can be repeated any number of times.
            AnalyticsController.instance.ReportSocialHelp(SocialHelpAction.RequestHelpEpidemy);
            DailyTask.ReportProgress(DailyTask.DailyTaskType.AskForHelp);
            SaveSynchronizer.Instance.InstantSave();
            StartOrStopChecks();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Could not save package help request: {exception.GetBaseException().Message}");
            if (session.IsOver || !epidemy.IsAlive()) return;
            // If there was no answer, the next check of the cloud tables shows whether the request has arrived.
            if (exception is InvalidOperationException || CloudTables.IsDefiniteFailure(exception)) ClearRequest(epidemy, box); else StartOrStopChecks();
            BaseGameState.Display.ShowMessage(Texts.Get("FRIENDS/NOT_SENT"));
        }
        finally { box.IsRequestBeingSent = false; }
    }

    static void ClearRequest(Epidemy epidemy, Package box)
    {
        if (!epidemy.Packages.Contains(box)) return;
        box.IsHelpRequested = false;
        epidemy.HelpsCounter++;
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
        epidemy.NotifyChanged();
    }

    public void WithdrawRequest(Package box)
    {
        var playerID = CognitoEntry.SaveID!;
        Enqueue(() => DeleteRequest(playerID, box.BoxID));
    }

    static async Task DeleteRequest(string playerID, string boxID)
    {
        try { await CloudTables.Delete<PackageHelpRequest>(playerID, boxID); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Could not delete package help request: {exception.GetBaseException().Message}");
        }
    }

    Task Enqueue(Func<Task> operation)
    {
        var previousOperation = lastOperation;
        return lastOperation = RunAfterPrevious();

        async Task RunAfterPrevious()
        {
            // The next operation must run even if the previous one has failed.
            await previousOperation.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
            await operation();
        }
    }

    // Collecting boxes that friends have packed ---------------------------------------------------------------------------

    /// <summary>Checks now whether friends have packed any boxes, and keeps checking as long as there are open requests.</summary>
    public void RefreshRequests() => _ = CheckForPackedBoxes();

    Task CheckForPackedBoxes() => Enqueue(async () =>
    {
        try { await CollectPackedBoxes(); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Could not get package help request query: {exception.GetBaseException().Message}");
        }
        StartOrStopChecks();
    });

    void StartOrStopChecks()
    {
        if (Epidemy is { } epidemy && (pendingRewards.Count > 0 || epidemy.Packages.Exists(static box => box.HasOpenRequest)))
        {
            if (!periodicCheck.IsRunning) periodicCheck.Start(AllFeatures.Get<EpidemicCentre>());
        }
        else periodicCheck.Stop();
    }

    async Task CollectPackedBoxes()
    {
        var session = PlayerSession.ForCurrentHospital;
        if (Epidemy is not { } epidemy) return;
        var playerID = CognitoEntry.SaveID!;
        var rows = await HelpRequestConnector<PackageHelpRequest>.GetOwnRequests();
        if (session.IsOver) return;
        List<string> finishedBoxIDs = [], openBoxIDs = [];
        // First handle the boxes of earlier outbreaks. If a friend has packed one of them, the player still gets its reward.
        foreach (var pendingReward in pendingRewards.ToArray())
        {
            var row = rows.Find(row => row.BoxID == pendingReward.BoxID);
            if (row is { helped: false }) { openBoxIDs.Add(pendingReward.BoxID); continue; }
            pendingRewards.Remove(pendingReward);
            if (row is null) continue;
            rows.Remove(row);
            PackagePayments.PayReward(pendingReward.Coins, pendingReward.Exp);
            epidemy.MentionLateBoxInNews();
            AnnounceHelper(row);
            finishedBoxIDs.Add(pendingReward.BoxID);
        }
        rows.RemoveAll(row => openBoxIDs.Contains(row.BoxID));
        foreach (var row in rows)
        {
            var box = epidemy.Packages.Find(box => box.BoxID == row.BoxID);
            // The row is out of date if its box no longer needs help. If a request for the box is still being sent, the row belongs to an older request.
            if (box is not { HasOpenRequest: true, IsRequestBeingSent: false }) finishedBoxIDs.Add(row.BoxID);
            else if (row.helped)
            {
                FinishPackageWithHelp(epidemy, box, row);
                finishedBoxIDs.Add(row.BoxID);
            }
        }
        foreach (var box in epidemy.Packages
            .Where(box => box is { HasOpenRequest: true, IsRequestBeingSent: false } && !rows.Exists(row => row.BoxID == box.BoxID)).ToArray())
            ClearRequest(epidemy, box);
        HasAnyHelpRequest = epidemy.Packages.Exists(static box => box.HasOpenRequest);
        // Save before deleting the rows. Otherwise, the rewards would be lost if an older save were loaded.
        if (finishedBoxIDs.Count + openBoxIDs.Count == 0 || !await SaveSynchronizer.Instance.SaveBeforeRequest()) return;
        foreach (var boxID in finishedBoxIDs) await DeleteRequest(playerID, boxID);
        foreach (var boxID in openBoxIDs)
            // If a friend packs the box at this moment, the row isn't deleted, and the next check finds it.
            if (await CloudTables.DeleteUnlessEqual<PackageHelpRequest>(playerID, boxID, nameof(BaseHelpRequest.helped),
                Amazon.DynamoDBv2.DocumentModel.DynamoDBBool.True))
                pendingRewards.RemoveAll(pendingReward => pendingReward.BoxID == boxID);
    }

    static void AnnounceHelper(PackageHelpRequest row)
    {
        LastHelpersProvider.Instance.AddLastHelper(row.ByWhom);
        BaseGameState.Display.QueueNews(Texts.Get("EPIDEMIC/HELPED", HospitalNames.GetDisplayName(row.user?.Name)));
    }

    static void FinishPackageWithHelp(Epidemy epidemy, Package box, PackageHelpRequest row)
    {
        AnnounceHelper(row);
        box.MarkAsPacked(row.ByWhom ?? "");
        AnalyticsController.instance.ReportEpidemyPackageComplete(
            isHelp: true, box.CoinsReward, box.ExpReward, box.IsHelpRequested, box.Amount, medicine: null);
        DailyTask.ReportProgress(DailyTask.DailyTaskType.CompleteAntiEpidemicBoxes);
        SaveSynchronizer.Instance.InstantSave();
        epidemy.NotifyChanged();
    }
}
