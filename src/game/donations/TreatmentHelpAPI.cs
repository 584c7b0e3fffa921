namespace Wendmoor.Donations;

/// <summary>Gives access to all requests for help with patients, and remembers which changes still have to be written to the cloud tables.</summary>
public sealed class TreatmentHelpAPI(Feature owner)
{
    readonly AddRequestInTreatmentRoomTransactionController asked = new();
    readonly RemoveRequestInTreatmentRoomTransactionController withdrawn = new();
    readonly AddDonationInTreatmentRoomTransactionController given = new();

    public bool IsAnyPending => asked.IsAnyPending || withdrawn.IsAnyPending || given.IsAnyPending;

    /// <summary>Returns a player's requests, with all medicines that others have given in response.</summary>
    public static async Task<List<TreatmentHelpPackage>> Download(string saveID)
    {
        var packages = await CloudTables.Query<TreatmentHelpPackageModel>(saveID);
        return packages.Count == 0 ? [] : TreatmentRoomHelpMapper.Map(packages, await CloudTables.Query<TreatmentHelpCureModel>(saveID));
    }

    /// <summary>Returns the player's own requests, including changes that haven't been written to the cloud tables yet.</summary>
    public async Task<List<TreatmentHelpPackage>> DownloadOwn(string saveID)
    {
        await NewsOfOthers.HaveArrived;
        while (true)
        {
            var before = asked.Changes + withdrawn.Changes;
            var requests = await Download(saveID);
            if (before != asked.Changes + withdrawn.Changes) continue;
            var gone = withdrawn.Pending.Select(static row => row.PatientID).ToHashSet();
            requests.RemoveAll(request => gone.Contains(request.PatientID));
            return [.. requests, .. Unsent.Where(mine => !requests.Exists(request => request.PatientID == mine.PatientID))];
        }
    }

    /// <summary>The player's requests that haven't been written to the cloud tables yet.</summary>
    public IEnumerable<TreatmentHelpPackage> Unsent => asked.Pending.Select(static row => TreatmentRoomHelpMapper.Map(row));

    public void AddRequest(TreatmentHelpPackage package)
    {
        asked.AddTransaction(TreatmentRoomHelpMapper.Map(package));
        Resend();
    }

    /// <summary>Withdraws the request for a patient who has left.</summary>
    public void RemoveRequest(string saveID, long patientID)
    {
        var row = new TreatmentHelpPackageModel { SaveID = saveID, PatientID = patientID };
        asked.CompleteTransaction(row.GetKey());
        withdrawn.AddTransaction(row);
        Resend();
    }

    public void DoHelp(IEnumerable<TreatmentHelpCure> cures)
    {
        foreach (var cure in cures) given.AddTransaction(TreatmentRoomHelpMapper.Map(cure));
        Resend();
    }

    /// <summary>
    /// Saves the game and then writes all pending changes to the cloud tables. This only begins when the current action is complete, because a
    /// save must not contain half of it.
    /// </summary>
    public void Resend() => Routines.After(0, () =>
    {
        _ = asked.Send();
        _ = withdrawn.Send();
        _ = given.Send();
    }, tag: owner);

    public void Load(Save save)
    {
        asked.Load(save.AddRequestInTreatmentRoomTransactions);
        withdrawn.Load(save.RemoveRequestInTreatmentRoomTransaction);
        given.Load(save.AddDonationInTreatmentRoomTransactions);
    }

    public void Save(Save save) =>
        (save.AddRequestInTreatmentRoomTransactions, save.RemoveRequestInTreatmentRoomTransaction, save.AddDonationInTreatmentRoomTransactions) =
            (asked.Save(), withdrawn.Save(), given.Save());
}
