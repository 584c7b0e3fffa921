namespace Wendmoor.Donations;

/// <summary>Gives access to all requests for help with patients, and remembers which changes still have to be written to the cloud tables.</summary>
public sealed class TreatmentHelpAPI(Feature owner)
{
    readonly AddRequestInTreatmentRoomTransactionController pendingRequests = new();
    readonly RemoveRequestInTreatmentRoomTransactionController pendingWithdrawals = new();
    readonly AddDonationInTreatmentRoomTransactionController pendingDonations = new();

    public bool HasPendingChanges => pendingRequests.HasPendingChanges || pendingWithdrawals.HasPendingChanges || pendingDonations.HasPendingChanges;

    /// <summary>Returns a player's requests, with all medicines that others have given in response.</summary>
    public static async Task<List<TreatmentHelpPackage>> DownloadRequests(string saveID)
    {
        var packages = await CloudTables.Query<TreatmentHelpPackageModel>(saveID);
        return packages.Count == 0 ? [] : TreatmentRoomHelpMapper.Map(packages, await CloudTables.Query<TreatmentHelpCureModel>(saveID));
    }

    /// <summary>Returns the player's own requests, even those that haven't been written to the cloud tables yet, but without withdrawn ones.</summary>
    public async Task<List<TreatmentHelpPackage>> DownloadOwnRequests(string saveID)
    {
        await OtherPlayersSync.Completion;
        while (true)
        {
            var previousChangeCount = pendingRequests.ChangeCount + pendingWithdrawals.ChangeCount;
            var requests = await DownloadRequests(saveID);
            if (previousChangeCount != pendingRequests.ChangeCount + pendingWithdrawals.ChangeCount) continue;
            var withdrawnPatients = pendingWithdrawals.PendingRows.Select(static row => row.PatientID).ToHashSet();
            requests.RemoveAll(request => withdrawnPatients.Contains(request.PatientID));
            return [.. requests, .. UnsentRequests.Where(unsent => !requests.Exists(request => request.PatientID == unsent.PatientID))];
        }
    }

    /// <summary>The player's requests that haven't been written to the cloud tables yet.</summary>
    public IEnumerable<TreatmentHelpPackage> UnsentRequests => pendingRequests.PendingRows.Select(static row => TreatmentRoomHelpMapper.Map(row));

    public void AddRequest(TreatmentHelpPackage package)
    {
        pendingRequests.AddTransaction(TreatmentRoomHelpMapper.Map(package));
        SendPendingChanges();
    }

    /// <summary>Withdraws the request for a patient who has left.</summary>
    public void RemoveRequest(string saveID, long patientID)
    {
        var row = new TreatmentHelpPackageModel { SaveID = saveID, PatientID = patientID };
        pendingRequests.CompleteTransaction(row.GetKey());
        pendingWithdrawals.AddTransaction(row);
        SendPendingChanges();
    }

    public void DoHelp(IEnumerable<TreatmentHelpCure> cures)
    {
        foreach (var cure in cures) pendingDonations.AddTransaction(TreatmentRoomHelpMapper.Map(cure));
        SendPendingChanges();
    }

    /// <summary>
    /// Saves the game and then writes all pending changes to the cloud tables. This only begins when the current action is complete, because a
    /// save must not contain half of it.
    /// </summary>
    public void SendPendingChanges() => Routines.RunAfter(0, () =>
    {
        _ = pendingRequests.SendChanges();
        _ = pendingWithdrawals.SendChanges();
        _ = pendingDonations.SendChanges();
    }, tag: owner);

    public void Load(Save save)
    {
        pendingRequests.Load(save.AddRequestInTreatmentRoomTransactions);
        pendingWithdrawals.Load(save.RemoveRequestInTreatmentRoomTransaction);
        pendingDonations.Load(save.AddDonationInTreatmentRoomTransactions);
    }

    public void Save(Save save)
    {
        save.AddRequestInTreatmentRoomTransactions = pendingRequests.Save();
        save.RemoveRequestInTreatmentRoomTransaction = pendingWithdrawals.Save();
        save.AddDonationInTreatmentRoomTransactions = pendingDonations.Save();
    }
}
