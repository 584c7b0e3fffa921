using System.Globalization;

namespace Wendmoor.Characters;

// The details of a patient are saved as a text such as "False*0.00*31*17*True*False*False*False*Syrop(1)#1@False*0@1.03*0.4@1772442000000@False".
// The parts between the @ signs are:
// 1. VIP, seconds until a VIP gives up, experience, coins, card seen, needs an examination, card swiped, personal details seen, and the medicines
// 2. carries germs, and the time when the patient was exposed to a roommate's germs
// 3. the random factors of the reward
// 4. the patient's ID
// 5. help requested
public sealed partial class HospitalCharacterInfo
{
    const char PartSeparator = '@', FieldSeparator = '*', AmountSeparator = '#';

    // The highest amount of one medicine that is accepted from a save. No patient ever needs this many units, and the reward for more might be
    // too large to save.
    const int MaxMedicineAmount = 1000;

    /// <summary>
    /// The upper limit for the random factor of a saved reward. It is far above the factors of new patients, so that patients from early versions
    /// can keep their rewards.
    /// </summary>
    const float MaxSavedRewardMultiplier = 10;

    public string SaveToString()
    {
        var name = Object.Name;
        var first = string.Create(CultureInfo.InvariantCulture,
            $"{IsVIP}*{WorkTimer.ToText(Checkers.CheckedAmount((float)VIPTime, -1, float.MaxValue, name + " VIPTime"))}*"
            + $"{Checkers.CheckedAmount(EXPForCure, 0, int.MaxValue, name + " EXPForCure")}*"
            + $"{Checkers.CheckedAmount(CoinsForCure, 0, int.MaxValue, name + " CoinsForCure")}*{WasPatientCardSeen}*{RequiresDiagnosis}*{WasPatientCardSwipe}*"
            + $"{WasPatientInfoSeen}");
        var medicines = requiredMedicines.Select(need => SaveText.Join(AmountSeparator,
            Checkers.CheckedMedicine(need.Key.reference, name), Checkers.CheckedAmount(need.Value, 1, int.MaxValue, "RequiredCuresAmount")));
        return SaveText.Join(PartSeparator, string.Join(FieldSeparator, medicines.Prepend(first)),
            SaveText.Join(FieldSeparator, HasBacteria, Checkers.CheckedAmount(BacteriaGlobalTime, -1, int.MaxValue, name + " PlaqueTime")),
            SaveText.Join(FieldSeparator, savedRandomRewardMultiplier, savedRandomCoinRewardFactor), ID, HelpRequested);
    }

    /// <summary>
    /// Restores the patient's details from a saved text. If the text can't be read, returns false and changes nothing. Medicines that don't exist
    /// are left out.
    /// </summary>
    public bool FromString(string text)
    {
        if (text.Split(PartSeparator) is not [var first, var germs, .. var more] || first.Split(FieldSeparator) is not { Length: >= 6 } fields
            || germs.Split(FieldSeparator) is not [var germsText, var exposureText, ..]
            || !bool.TryParse(fields[0], out var vip) || !WorkTimer.TryParse(fields[1], out var vipTime) || !SaveText.TryParse(fields[2], out int experience)
            || !SaveText.TryParse(fields[3], out int coins) || !bool.TryParse(fields[4], out var isSeen) || !bool.TryParse(fields[5], out var needsDiagnosis)
            || !bool.TryParse(germsText, out var hasGerms) || !SaveText.TryParse(exposureText, out int exposedAt)) return false;
        IsVIP = vip;
        VIPTime = Math.Max(vipTime, -1);
        EXPForCure = Math.Max(experience, 0);
        CoinsForCure = Math.Max(coins, 0);
        WasPatientCardSeen = isSeen;
        HasBacteria = hasGerms;
        BacteriaGlobalTime = Math.Max(exposedAt, -1);
        // Patients from old saves don't have these flags.
        var isSwiped = false;
        var isInfoSeen = false;
        if (fields.Length >= 8 && bool.TryParse(fields[6], out isSwiped)) _ = bool.TryParse(fields[7], out isInfoSeen);
        WasPatientCardSwipe = isSwiped;
        WasPatientInfoSeen = isInfoSeen;
        patientCardStatus = PatientCardInfoStatus.Default;
        requiredMedicines = ReadMedicines(text);
        var undiagnosedDisease = Array.Find(requiredMedicines, static need => need.Key.IsDiagnosisMedicine()).Key?.Disease;
        if (undiagnosedDisease is not null) DisaseDiagnoseType = undiagnosedDisease.DiseaseType;
        // If the illness no longer exists in the game, no machine can find it, so don't require an examination.
        RequiresDiagnosis = needsDiagnosis && undiagnosedDisease is not null;
        if (GetBacteria() is { } germ) SetBacteriaValues(germ.id);
        if (more is [var factors, ..])
        {
            if (factors.Split(FieldSeparator) is [var multiplierText, var coinShareText] && SaveText.TryParse(multiplierText, out float multiplier)
                && SaveText.TryParse(coinShareText, out float coinShare))
            {
                savedRandomRewardMultiplier = Math.Clamp(multiplier, MinRewardMultiplier, MaxSavedRewardMultiplier);
                savedRandomCoinRewardFactor = Math.Clamp(coinShare, 0, 1);
            }
            else PickRandomRewardFactors();
        }
        if (more is [_, var idText, ..] && SaveText.TryParse(idText, out long id) && id != 0) ID = id; else SetIDForHelp();
        HelpRequested = more is [_, _, var helpText, ..] && bool.TryParse(helpText, out var hasAsked) && hasAsked;
        return true;
    }

    /// <summary>Reads the required medicines from a patient's saved text, without creating the patient.</summary>
    internal static KeyValuePair<MedicineDatabaseEntry, int>[] ReadMedicines(string text) =>
        [.. text.Split(PartSeparator, 2)[0].Split(FieldSeparator).Select(static need => ReadMedicine(need)).OfType<KeyValuePair<MedicineDatabaseEntry, int>>()];

    /// <summary>Returns the ID in a patient's saved text, or 0 if it contains none.</summary>
    internal static long ReadID(string text) => text.Split(PartSeparator) is [_, _, _, var number, ..] && SaveText.TryParse(number, out long id) ? id : 0;

    /// <summary>Reads one medicine and its amount from a string such as "Syrop(1)#2".</summary>
    internal static KeyValuePair<MedicineDatabaseEntry, int>? ReadMedicine(string text, char separator = AmountSeparator) =>
        text.Split(separator) is [var medicine, var number] && SaveText.TryParse(number, out int amount)
            && amount is > 0 and <= MaxMedicineAmount && MedicineRef.Parse(medicine) is { } reference
            ? KeyValuePair.Create(reference.Entry, amount) : null;
}
