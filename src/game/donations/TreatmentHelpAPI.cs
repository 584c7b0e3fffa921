namespace Wendmoor.Donations;

/// <summary>
/// Reads requests for help with patients from the cloud tables, and writes the player's requests and gifts there. Changes are kept in the
/// player's save until they have been written.
/// </summary>
public sealed class TreatmentHelpAPI(Feature owner)
{
    readonly AddRequestInTreatmentRoomTransactionController pendingRequests = new();
    readonly RemoveRequestInTreatmentRoomTransactionController pendingWithdrawals = new();
    readonly AddDonationInTreatmentRoomTransactionController pendingDonations = new();

    public bool HasPendingChanges => pendingRequests.HasPendingChanges || pendingWithdrawals.HasPendingChanges || pendingDonations.HasPendingChanges;

    /// <summary>Returns a player's requests, with the medicines that others have given in response.</summary>
    public static async Task<List<TreatmentHelpPackage>> DownloadRequests(string saveID)
    {
        var packages = await CloudTables.Query<TreatmentHelpPackageModel>(saveID);
        if (packages.Count == 0) return [];
        // Medicines for earlier patients stay in the table for ever. Patients' ids increase, so the table can leave most of these rows out.
        var firstPatientID = packages.Min(static package => package.PatientID);
        var cures = await CloudTables.Query<TreatmentHelpCureModel>(saveID, nameof(TreatmentHelpCureModel.PatientID), firstPatientID);
        return TreatmentRoomHelpMapper.Map(packages, cures);
    }

    /// <summary>Returns the player's own requests, including those that aren't in the cloud tables yet, but not those that have been withdrawn.</summary>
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
            // A request that hasn't been sent yet replaces an earlier one for the same patient, but what friends have brought still counts.
            return [.. UnsentRequests.Select(unsent => unsent with { Helpers = requests.Find(sent => sent.PatientID == unsent.PatientID)?.Helpers ?? [] })
                .UnionBy(requests, static request => request.PatientID)];
        }
    }

    public IEnumerable<TreatmentHelpPackage> UnsentRequests => pendingRequests.PendingRows.Select(static row => TreatmentRoomHelpMapper.Map(row));

    public void AddRequest(TreatmentHelpPackage package)
    {
        pendingRequests.AddTransaction(TreatmentRoomHelpMapper.Map(package));
        SendPendingChanges();
    }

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
    /// If there are pending changes, saves the game and then writes them to the cloud tables. This only begins when the current action is
    /// complete, because a save must not contain half of it.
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
