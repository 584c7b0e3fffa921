using System.Globalization;

namespace Wendmoor.Characters;

// A saved patient looks like this: "False*0.00*31*17*True*False*False*False*Syrop(1)#1@False*0@1.03*0.4@1772442000000@False".
// The parts between the @ signs are:
// 1. VIP, VIP time, experience, coins, card seen, needs a diagnosis, card swiped, page read, and the medicines
// 2. carries germs, and the time when the patient was exposed to a roommate's germs
// 3. the random factors of the reward
// 4. the patient's ID
// 5. help requested
public sealed partial class HospitalCharacterInfo
{
    const char Parts = '@', Fields = '*', Amount = '#';

    // The highest amount of one medicine that is accepted from a save. No patient ever needs this many units, and the reward for more might be
    // too large to save.
    const int MostUnits = 1000;

    /// <summary>
    /// The highest random factor of a reward that is accepted from a save. New patients never get such a high one, but patients from earlier
    /// versions may have it and keep the reward that they were promised.
    /// </summary>
    const float MostLuck = 10;

    public string SaveToString()
    {
        var name = Object.Name;
        var first = string.Create(CultureInfo.InvariantCulture,
            $"{IsVIP}*{WorkClock.ToText(Checkers.CheckedAmount((float)VIPTime, -1, float.MaxValue, name + " VIPTime"))}*"
            + $"{Checkers.CheckedAmount(EXPForCure, 0, int.MaxValue, name + " EXPForCure")}*"
            + $"{Checkers.CheckedAmount(CoinsForCure, 0, int.MaxValue, name + " CoinsForCure")}*{WasPatientCardSeen}*{RequiresDiagnosis}*{WasPatientCardSwipe}*"
            + $"{WasPatientInfoSeen}");
        var medicines = requiredMedicines.Select(need => SaveText.Join(Amount,
            Checkers.CheckedMedicine(need.Key.reference, name), Checkers.CheckedAmount(need.Value, 1, int.MaxValue, "RequiredCuresAmount")));
        return SaveText.Join(Parts, string.Join(Fields, medicines.Prepend(first)),
            SaveText.Join(Fields, HasBacteria, Checkers.CheckedAmount(BacteriaGlobalTime, -1, int.MaxValue, name + " PlaqueTime")),
            SaveText.Join(Fields, savedRandomRewardMultiplier, savedRandomCoinRewardFactor), ID, HelpRequested);
    }

    /// <summary>
    /// Restores the patient from a saved text. If it isn't the text of a patient, returns false and changes nothing. Medicines that don't exist
    /// are left out.
    /// </summary>
    public bool FromString(string text)
    {
        if (text.Split(Parts) is not [var first, var germs, .. var more] || first.Split(Fields) is not { Length: >= 6 } fields
            || germs.Split(Fields) is not [var has, var since, ..]
            || !bool.TryParse(fields[0], out var vip) || !WorkClock.Read(fields[1], out var vipTime) || !SaveText.Read(fields[2], out int experience)
            || !SaveText.Read(fields[3], out int coins) || !bool.TryParse(fields[4], out var isSeen) || !bool.TryParse(fields[5], out var isHidden)
            || !bool.TryParse(has, out var hasGerms) || !SaveText.Read(since, out int exposed)) return false;
        (IsVIP, VIPTime, EXPForCure, CoinsForCure) = (vip, Math.Max(vipTime, -1), Math.Max(experience, 0), Math.Max(coins, 0));
        (WasPatientCardSeen, HasBacteria, BacteriaGlobalTime) = (isSeen, hasGerms, Math.Max(exposed, -1));
        // Patients from old saves don't have these flags.
        var (isSwiped, isRead) = (false, false);
        if (fields.Length >= 8 && bool.TryParse(fields[6], out isSwiped)) _ = bool.TryParse(fields[7], out isRead);
        (WasPatientCardSwipe, WasPatientInfoSeen, patientCardStatus) = (isSwiped, isRead, PatientCardInfoStatus.Default);
        requiredMedicines = ReadNeeds(text);
        var hidden = Array.Find(requiredMedicines, static need => need.Key.IsDiagnosisMedicine()).Key?.Disease;
        if (hidden is not null) DisaseDiagnoseType = hidden.DiseaseType;
        // If the illness no longer exists in the game, no machine can find it, so don't require an examination.
        RequiresDiagnosis = isHidden && hidden is not null;
        if (GetBacteria() is { } germ) SetBacteriaValues(germ.id);
        if (more is [var luck, ..])
        {
            if (luck.Split(Fields) is [var multiplier, var share] && SaveText.Read(multiplier, out float times) && SaveText.Read(share, out float inCoins))
                (savedRandomRewardMultiplier, savedRandomCoinRewardFactor) = (Math.Clamp(times, LeastLuck, MostLuck), Math.Clamp(inCoins, 0, 1));
            else PickFactors();
        }
        if (more is [_, var number, ..] && SaveText.Read(number, out long id) && id != 0) ID = id; else SetIDForHelp();
        HelpRequested = more is [_, _, var asked, ..] && bool.TryParse(asked, out var hasAsked) && hasAsked;
        return true;
    }

    /// <summary>Reads the required medicines from a patient's saved text, without creating the patient.</summary>
    internal static KeyValuePair<MedicineDatabaseEntry, int>[] ReadNeeds(string text) =>
        [.. text.Split(Parts, 2)[0].Split(Fields).Select(static need => ReadNeed(need)).OfType<KeyValuePair<MedicineDatabaseEntry, int>>()];

    /// <summary>Returns the ID in a patient's text; 0 for an old text without one.</summary>
    internal static long ReadID(string text) => text.Split(Parts) is [_, _, _, var number, ..] && SaveText.Read(number, out long id) ? id : 0;

    /// <summary>Reads one medicine and its amount from a text such as "Syrop(1)#2".</summary>
    internal static KeyValuePair<MedicineDatabaseEntry, int>? ReadNeed(string text, char separator = Amount) =>
        text.Split(separator) is [var medicine, var number] && SaveText.Read(number, out int amount)
            && amount is > 0 and <= MostUnits && MedicineRef.Parse(medicine) is { } known
            ? KeyValuePair.Create(known.Entry, amount) : null;
}
