using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>
/// Adds mastery to rooms and machines, and counts the work that they have already done. Also stores how the reward for each patient in bed was
/// calculated.
/// </summary>
public sealed class UpgradeUseCase_105 : BaseUpgradeUseCase
{
    const int CoinsPerEnergy = 50;

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        UpgradeHospitalObjectsToMasterable(save.ClinicObjectsData);
        UpgradeHospitalObjectsToMasterable(save.LaboratoryObjectsData);
        RewritePatientNeeds(save, UpgradeTreatmentRoomPatient);
        return save;
    }

    static void UpgradeHospitalObjectsToMasterable(List<string>? lines)
    {
        if (lines is null) return;
        // All mixers share one mastery level.
        var totalMixerWork = lines.Where(static line => GetMasteryKind(line) == MasteryKind.Mixer).Sum(GetWorkDone);
        for (var i = 0; i < lines.Count; i++)
        {
            if (GetMasteryKind(lines[i]) is not { } kind) continue;
            var work = kind == MasteryKind.Mixer ? totalMixerWork : GetWorkDone(lines[i]);
            lines[i] = string.Create(CultureInfo.InvariantCulture, $"{string.Join(';', lines[i].Split(';')[..2])};0/{work}");
        }
    }

    /// <summary>
    /// Returns the kind of room or machine that a saved line describes; null if it has no mastery, or if the line doesn't say how much work was
    /// done.
    /// </summary>
    static MasteryKind? GetMasteryKind(string line) => line.Contains(';') ? GameData.Current.Mastery.FindKindAndText(GetTag(line))?.Kind : null;

    /// <summary>
    /// Returns how much work an object has done. This is the last number after the first semicolon of its line: 37 in "...;4/2/12.50/None/37", or
    /// 57 in "...;...!57" for a vitamin maker.
    /// </summary>
    static int GetWorkDone(string line) => ParseInt(line.Split(';')[1].Split('/', '!')[^1]);

    /// <summary>
    /// Appends two values to the saved needs of a patient: the reward divided by the value of the treatment, and the fraction of the reward that is
    /// paid in coins.
    /// </summary>
    static string UpgradeTreatmentRoomPatient(string needs)
    {
        var fields = needs.Split('@')[0].Split('*');
        var treatmentValue = 0L;
        foreach (var field in fields.Skip(GetFirstMedicineIndex(fields)))
        {
            var (medicine, amount) = HospitalCharacterInfo.ReadMedicine(field) ?? throw new FormatException($"the medicine \"{field}\" can't be read");
            treatmentValue += (long)medicine.maxPrice * amount;
            if (GameData.Current.ObjectInfos.Find(medicine.DiagnosedInTag) is IExaminationRoomInfo room)
                treatmentValue += CoinsPerEnergy * room.GetPositiveEnergyCost();
        }
        if (treatmentValue == 0) return needs;
        float experience = ParseInt(fields[2]), coins = ParseInt(fields[3]), total = coins + experience;
        return string.Create(CultureInfo.InvariantCulture, $"{needs}@{total / treatmentValue:G7}*{(total == 0 ? 0 : coins / total):G7}");
    }
}
