namespace Wendmoor.Epidemic;

/// <summary>
/// Asks friends through the cloud tables to pack the player's boxes, and collects the packed ones. Only one operation on the tables runs at a
/// time, so that they can't interfere with each other.
/// </summary>
public sealed class PackageHelp
{
    /// <summary>
    /// A box that was still waiting for friends when its outbreak ended. If a friend has packed it, the player gets the reward. Saved as
    /// "4!57!60": the number of the box, the coins and the experience.
    /// </summary>
    sealed record Owed(string Place, int Coins, int Exp)
    {
        public override string ToString() => SaveText.Join('!', Place, Coins, Exp);

        public static Owed? Read(string text) =>
            text.Split('!') is [var place, var coins, var exp] && SaveText.Read(coins, out int money) && SaveText.Read(exp, out int points)
                ? new(place, money, points) : null;
    }

    readonly List<Owed> owed = [];
    readonly Lookout lookout;
    Task line = Task.CompletedTask;
    bool isAsking;

    public PackageHelp() => lookout = new(EpidemicNumbers.Current.RefreshAwaitTime, Check);

    static Epidemy? Epidemy => VisitingController.Visiting ? null : AreaMapController.Map?.Building<EpidemyObjectController>()?.Epidemy;

    /// <summary>Whether operations on the tables are still running, so that a friend's help may be about to arrive.</summary>
    public bool IsBusy => !line.IsCompleted;

    /// <summary>Whether any box is waiting for friends to pack it. Other players see this on the player's card. Visits don't change it.</summary>
    public bool HasAnyHelpRequest
    {
        get => isAsking;
        private set
        {
            if (isAsking == value) return;
            isAsking = value;
            PublicSaveManager.Instance?.UpdatePublicSave();
        }
    }

    public List<string> SaveToStringList() => [.. owed.Select(static box => box.ToString())];

    /// <summary>Called when the player's save is loaded, but not when the player returns from a visit, because the list is still in memory then.</summary>
    public void LoadFromStringList(IEnumerable<string> saved)
    {
        owed.Clear();
        owed.AddRange(saved.Select(Owed.Read).OfType<Owed>());
        isAsking = false;
    }

    /// <summary>Called when the player's own hospital has been loaded.</summary>
    public void Begin()
    {
        // If a saved box was waiting for friends, assume that it still is. The answer from the cloud tables corrects this if necessary.
        isAsking |= Epidemy is { } epidemy && epidemy.Packages.Exists(static box => box.IsAskedFor);
        if (CognitoEntry.SaveID is not null && (isAsking || owed.Count > 0)) Refresh();
    }

    public void End() => lookout.Close();

    /// <summary>Remembers which boxes were still waiting for friends when an outbreak ended.</summary>
    public void Owe(IEnumerable<Package> boxes)
    {
        var asked = boxes.Where(box => box.IsAskedFor && !owed.Exists(old => old.Place == box.Place)).ToList();
        owed.AddRange(asked.Select(static box => new Owed(box.Place, box.CoinsReward, box.ExpReward)));
        if (CognitoEntry.SaveID is not null) Refresh();
    }

    // Asking --------------------------------------------------------------------------------------------------------------

    /// <summary>Asks friends to pack a box. If the request fails, the player can ask again.</summary>
    public bool AskForHelpWithCollectingMedicine(Package box)
    {
        if (Epidemy is not { Outbreak: true, HelpsCounter: > 0 } epidemy || box.IsHelpRequested || box.IsPackageFinished || !epidemy.Packages.Contains(box))
            return false;
        box.IsHelpRequested = box.WaitingForHelpAsk = true;
        epidemy.HelpsCounter--;
        SaveSynchronizer.Instance.InstantSave();
        epidemy.TellChange();
        InTurn(() => Post(epidemy, box));
        return true;
    }

    async Task Post(Epidemy epidemy, Package box)
    {
        var stay = Stay.Here;
        try
        {
            // The cloud tables may still contain a request from an earlier outbreak for a box with the same number.
            if (owed.Exists(old => old.Place == box.Place)) await CollectPackedBoxes();
            if (stay.IsOver || !box.IsAskedFor || !epidemy.Packages.Contains(box)) return;
            if (owed.Exists(old => old.Place == box.Place)) throw new InvalidOperationException("an earlier request for this box hasn't been completed yet");
            await Pleas<PackageHelpRequest>.Ask(box.Place);
            if (stay.IsOver) return;
            HasAnyHelpRequest = true;
            // Only successful requests count towards the daily task, because a failed one can be repeated any number of times.
            AnalyticsController.instance.ReportSocialHelp(SocialHelpAction.RequestHelpEpidemy);
            DailyTask.Count(DailyTask.DailyTaskType.AskForHelp);
            SaveSynchronizer.Instance.InstantSave();
            Watch();
        }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Could not save package help request: {failure.GetBaseException().Message}");
            if (stay.IsOver) return;
            // If there was no answer, the next check of the cloud tables shows whether the request has arrived.
            if (failure is InvalidOperationException || CloudTables.IsRefusal(failure)) Forget(epidemy, box); else Watch();
            BaseGameState.Display.Say(Texts.Get("FRIENDS/NOT_SENT"));
        }
        finally { box.WaitingForHelpAsk = false; }
    }

    static void Forget(Epidemy epidemy, Package box)
    {
        if (!epidemy.Packages.Contains(box)) return;
        box.IsHelpRequested = false;
        epidemy.HelpsCounter++;
        SaveSynchronizer.Instance.MarkToSave(SavePriorities.PlantationHelpManipulation);
        epidemy.TellChange();
    }

    /// <summary>Withdraws the request for help with a box that the player has packed.</summary>
    public void TakeBack(Package box)
    {
        var me = CognitoEntry.SaveID!;
        InTurn(() => Delete(me, box.Place));
    }

    /// <param name="me">The id of the player who sent the request.</param>
    static async Task Delete(string me, string place)
    {
        try { await CloudTables.Delete<PackageHelpRequest>(me, place); }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Could not delete package help request: {failure.GetBaseException().Message}");
        }
    }

    Task InTurn(Func<Task> request)
    {
        var before = line;
        return line = Next();

        async Task Next()
        {
            // The next operation must run even if the previous one has failed.
            await before.ConfigureAwait(ConfigureAwaitOptions.ContinueOnCapturedContext | ConfigureAwaitOptions.SuppressThrowing);
            await request();
        }
    }

    // Collecting boxes that friends have packed ---------------------------------------------------------------------------

    /// <summary>Checks the cloud tables now, and keeps checking them as long as there are open requests.</summary>
    public void Refresh() => _ = Check();

    Task Check() => InTurn(async () =>
    {
        try { await CollectPackedBoxes(); }
        catch (Exception failure) when (!Content.Stops(failure))
        {
            Log.Warning($"Could not get package help request query: {failure.GetBaseException().Message}");
        }
        Watch();
    });

    void Watch()
    {
        if (Epidemy is { } epidemy && (owed.Count > 0 || epidemy.Packages.Exists(static box => box.IsAskedFor)))
        {
            if (!lookout.IsOpen) lookout.Open(AllFeatures.Of<EpidemicCentre>());
        }
        else lookout.Close();
    }

    async Task CollectPackedBoxes()
    {
        var stay = Stay.Here;
        if (Epidemy is not { } epidemy) return;
        var me = CognitoEntry.SaveID!;
        var rows = await Pleas<PackageHelpRequest>.Own();
        if (stay.IsOver) return;
        List<string> done = [], unanswered = [];
        // First handles the boxes of earlier outbreaks, for which the player still gets a reward.
        foreach (var old in owed.ToArray())
        {
            var row = rows.Find(row => row.BoxID == old.Place);
            if (row is { helped: false }) { unanswered.Add(old.Place); continue; }
            owed.Remove(old);
            if (row is null) continue;
            rows.Remove(row);
            PackageGoods.Pay(old.Coins, old.Exp);
            epidemy.NoteLateBox();
            Thank(row);
            done.Add(old.Place);
        }
        rows.RemoveAll(row => unanswered.Contains(row.BoxID));
        foreach (var row in rows)
        {
            var box = epidemy.Packages.Find(box => box.Place == row.BoxID);
            // The row is out of date if its box no longer needs help. If a request for the box is still being sent, the row belongs to an older request.
            if (box is not { IsAskedFor: true, WaitingForHelpAsk: false }) done.Add(row.BoxID);
            else if (row.helped)
            {
                FinishPackageWithHelp(epidemy, box, row);
                done.Add(row.BoxID);
            }
        }
        foreach (var box in epidemy.Packages
            .Where(box => box is { IsAskedFor: true, WaitingForHelpAsk: false } && !rows.Exists(row => row.BoxID == box.Place)).ToArray())
            Forget(epidemy, box);
        HasAnyHelpRequest = epidemy.Packages.Exists(static box => box.IsAskedFor);
        // Save before deleting the rows. Otherwise, the rewards would be lost if an older save were loaded.
        if (done.Count + unanswered.Count == 0 || !await SaveSynchronizer.Instance.SaveFirst()) return;
        foreach (var place in done) await Delete(me, place);
        foreach (var place in unanswered)
            // If a friend packs the box at this moment, the row isn't deleted, and the next check finds it.
            if (await CloudTables.DeleteUnless<PackageHelpRequest>(me, place, nameof(Plea.helped), Amazon.DynamoDBv2.DocumentModel.DynamoDBBool.True))
                owed.RemoveAll(old => old.Place == place);
    }

    static void Thank(PackageHelpRequest row)
    {
        LastHelpersProvider.Instance.AddLastHelper(row.ByWhom);
        BaseGameState.Display.Tell(Texts.Get("EPIDEMIC/HELPED", HospitalNames.Shown(row.user?.Name)));
    }

    static void FinishPackageWithHelp(Epidemy epidemy, Package box, PackageHelpRequest row)
    {
        Thank(row);
        box.Finish(row.ByWhom ?? "");
        AnalyticsController.instance.ReportEpidemyPackageComplete(true, box.CoinsReward, box.ExpReward, box.IsHelpRequested, box.Amount, null);
        DailyTask.Count(DailyTask.DailyTaskType.CompleteAntiEpidemicBoxes);
        SaveSynchronizer.Instance.InstantSave();
        epidemy.TellChange();
    }
}
