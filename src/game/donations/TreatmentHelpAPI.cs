namespace Wendmoor.Donations;

/// <summary>The way to everybody's pleas for those in bed, and the notes of what the tables must still be told.</summary>
public sealed class TreatmentHelpAPI(Feature owner)
{
    readonly AddRequestInTreatmentRoomTransactionController asked = new();
    readonly RemoveRequestInTreatmentRoomTransactionController withdrawn = new();
    readonly AddDonationInTreatmentRoomTransactionController given = new();

    public bool IsAnyPending => asked.IsAnyPending || withdrawn.IsAnyPending || given.IsAnyPending;

    /// <summary>What somebody asks for, with all that was given for it.</summary>
    public static async Task<List<TreatmentHelpPackage>> Download(string saveID)
    {
        var packages = await CloudTables.Query<TreatmentHelpPackageModel>(saveID);
        return packages.Count == 0 ? [] : TreatmentRoomHelpMapper.Map(packages, await CloudTables.Query<TreatmentHelpCureModel>(saveID));
    }

    /// <summary>The player's own pleas, as they are when everything that is noted has arrived.</summary>
    public async Task<List<TreatmentHelpPackage>> DownloadOwn(string saveID)
    {
        await NewsOfOthers.HaveCome;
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

    /// <summary>The player's pleas of which the tables know nothing yet.</summary>
    public IEnumerable<TreatmentHelpPackage> Unsent => asked.Pending.Select(static row => TreatmentRoomHelpMapper.Map(row));

    public void AddRequest(TreatmentHelpPackage package)
    {
        asked.AddTransaction(TreatmentRoomHelpMapper.Map(package));
        Resend();
    }

    /// <summary>The patient is gone. A plea that was never written needn't be.</summary>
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

    /// <summary>Sends what is noted, when the present deed is done: it is stored first, and half of it must not be.</summary>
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
