using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>
/// Adds a field for germs to each patient in bed, and usually removes a medicine if a patient who isn't a VIP needs more than four. Also updates
/// a tutorial step and the medicine numbers in the epidemic centre's data, and stores when the wait for the courier's boxes began instead of how
/// long it still lasts.
/// </summary>
public sealed class UpgradeUseCase_70 : BaseUpgradeUseCase
{
    const string NoGermsField = "@False*-1";
    const int MaxMedicines = 4, DeliveryInterval = 21600;

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        var stock = GetMedicineStock(save);
        RewritePatientNeeds(save, needs => UpgradeRequiredCures(needs, stock) + NoGermsField);
        UpgradeVip(save);
        UpgradeCaseCounter(save);
        if (save.TutorialStepTag == nameof(StepTag.treasure_first_spawn)) save.TutorialStepTag = nameof(StepTag.beds_room_text_lvl6);
        UpgradeEpidemyMedicineDataIndexAlteration(save);
        return save;
    }

    /// <summary>
    /// Removes one medicine if the patient needs too many. This is the first medicine that the player has none of, or else the one whose required
    /// amount is worth least. Medicines that require a diagnosis are never removed.
    /// </summary>
    static string UpgradeRequiredCures(string needs, Dictionary<int, int> stock)
    {
        var fields = needs.Split('*').ToList();
        var first = GetFirstMedicineIndex(fields);
        if (fields.Count - first <= MaxMedicines) return needs;
        var removedIndex = -1;
        var lowestPrice = long.MaxValue;
        for (var i = first; i < fields.Count; i++)
        {
            if (HospitalCharacterInfo.ReadMedicine(fields[i]) is not var (medicine, amount) || medicine.IsDiagnosisMedicine()) continue;
            if (stock.GetValueOrDefault(medicine.reference.Key) == 0)
            {
                removedIndex = i;
                break;
            }
            if ((long)medicine.maxPrice * amount is var price && price < lowestPrice)
            {
                removedIndex = i;
                lowestPrice = price;
            }
        }
        if (removedIndex < 0) return needs;
        Log.Info($"HospitalRoom patients delete REQUIRED CURE: {fields[removedIndex]}");
        fields.RemoveAt(removedIndex);
        return string.Join('*', fields);
    }

    // The VIP is saved in the form "0?True?1/2/0?(38,53)!None!False!-1!needs!IB?...".
    static void UpgradeVip(Save save)
    {
        if (save.VIPSystem?.Split('?') is not { Length: > 3 } fields || fields[3].Split('!') is not { Length: > 5 } vipFields) return;
        vipFields[4] += NoGermsField;
        fields[3] = string.Join('!', vipFields);
        save.VIPSystem = string.Join('?', fields);
    }

    static void UpgradeCaseCounter(Save save)
    {
        if (string.IsNullOrEmpty(save.Cases)) return;
        var fields = save.Cases.Split('?');
        fields[0] = (save.saveDateTime + ParseInt(fields[0]) - DeliveryInterval).ToString(CultureInfo.InvariantCulture);
        save.Cases = string.Join('?', fields);
    }

    // Updates the medicine numbers in the epidemic centre's data. They are in the sixth line, and at the start of the eighth and all later lines,
    // which describe one box each.
    static void UpgradeEpidemyMedicineDataIndexAlteration(Save save)
    {
        const int IsOpenIndex = 2, MedicinesIndex = 5, FirstBoxIndex = 7;
        if (save.EpidemyData is not { Count: > MedicinesIndex } lines || !bool.Parse(lines[IsOpenIndex])) return;
        var requestedMedicines = lines[MedicinesIndex].Split('!');
        for (var i = 0; i < requestedMedicines.Length - 1; i++) requestedMedicines[i] = UpdateMedicineIndex(requestedMedicines[i]);
        lines[MedicinesIndex] = string.Join('!', requestedMedicines);
        for (var i = FirstBoxIndex; i < lines.Count; i++)
            if (lines[i].Split('!', 2) is [var medicine, var rest]) lines[i] = $"{UpdateMedicineIndex(medicine)}!{rest}!";
    }

    /// <summary>Returns a medicine's new number. Two new medicines have been inserted into the list, with the numbers 12 and 48.</summary>
    static string UpdateMedicineIndex(string text)
    {
        var index = ParseInt(text);
        return (index < 12 ? index : index < 47 ? index + 1 : index + 2).ToString(CultureInfo.InvariantCulture);
    }
}
