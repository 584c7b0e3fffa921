namespace Wendmoor.Donations;

/// <summary>
/// Converts rows of the cloud tables to the objects that the game uses, and back. Other players can write rows as well, so invalid parts are left
/// out.
/// </summary>
public static class TreatmentRoomHelpMapper
{
    /// <param name="cures">The medicines that others have given. Those for patients without a request are ignored.</param>
    public static List<TreatmentHelpPackage> Map(IEnumerable<TreatmentHelpPackageModel> packages, IReadOnlyCollection<TreatmentHelpCureModel> cures) =>
        [.. packages.Select(package => Map(package, cures.Where(cure => cure.SaveID == package.SaveID && cure.PatientID == package.PatientID)))];

    public static TreatmentHelpPackage Map(TreatmentHelpPackageModel model, IEnumerable<TreatmentHelpCureModel>? cures = null) =>
        new(model.PatientID, model.SaveID, ParseMedicinesAmount(model.UnparsedMedicinesGoals),
            [.. (cures ?? []).Select(Map).OfType<TreatmentHelpCure>()], model.FriendsIds);

    /// <summary>Returns null if the row doesn't contain a valid gift.</summary>
    public static TreatmentHelpCure? Map(TreatmentHelpCureModel model) => model is { Medicine: { } medicine, Amount: > 0, HelperSaveID: { Length: > 0 } helper }
        ? new(model.ID, model.PatientID, model.SaveID, new(medicine, model.Amount), helper, model.IsFbFriend, model.SendPush) : null;

    public static TreatmentHelpPackageModel Map(TreatmentHelpPackage package) => new()
    {
        SaveID = package.SaveID, PatientID = package.PatientID, UnparsedMedicinesGoals = StringifyMedicinesAmount(package.MedicinesGoals),
        FriendsIds = [.. package.FriendsSavesIDs],
    };

    public static TreatmentHelpCureModel Map(TreatmentHelpCure cure) => new()
    {
        SaveID = cure.SaveID, ID = cure.ID, PatientID = cure.PatientID, Medicine = cure.MedicineInfo.medicine, Amount = cure.MedicineInfo.amount,
        HelperSaveID = cure.HelperSaveID, IsFbFriend = cure.IsFbFriend, SendPush = cure.SendPush,
    };

    public static string StringifyMedicinesAmount(IEnumerable<MedicineAmount> goals) =>
        string.Concat(goals.Select(static goal => SaveText.Join(',', goal.medicine, goal.amount) + ';'));

    public static List<MedicineAmount> ParseMedicinesAmount(string? text)
    {
        var goals = new List<MedicineAmount>();
        foreach (var goal in (text ?? "").Split(';', StringSplitOptions.RemoveEmptyEntries))
            if (goal.Split(',') is [var medicine, var number] && SaveText.TryParse(number, out int amount) && amount > 0)
            {
                if (MedicineRef.Parse(medicine) is { } reference) goals.Add(new(reference, amount));
            }
            else Log.Warning($"\"{goal}\" isn't a medicine with an amount; it is left out.");
        return goals;
    }
}
