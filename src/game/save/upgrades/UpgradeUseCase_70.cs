using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>
/// Introduces germs and removes a medicine from patients who need more than four. Also adjusts the positions of medicines in the data of the
/// epidemic centre, because two new medicines were inserted into the list. For the courier's boxes, the record now contains the time at which the
/// wait began instead of the remaining time.
/// </summary>
public sealed class UpgradeUseCase_70 : BaseUpgradeUseCase
{
    const string NoGerms = "@False*-1";
    const int MostCures = 4, DeliveryInterval = 21600;

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        var stock = Stock(save);
        RewriteNeeds(save, needs => UpgradeRequiredCures(needs, stock) + NoGerms);
        UpgradeVip(save);
        UpgradeCaseCounter(save);
        if (save.TutorialStepTag == nameof(StepTag.treasure_first_spawn)) save.TutorialStepTag = nameof(StepTag.beds_room_text_lvl6);
        UpgradeEpidemyMedicineDataIndexAlteration(save);
        return save;
    }

    /// <summary>
    /// Removes one medicine from patients who need too many. This is the first medicine that the player has none of, or else the cheapest.
    /// </summary>
    static string UpgradeRequiredCures(string needs, Dictionary<int, int> stock)
    {
        var fields = needs.Split('*').ToList();
        var first = FirstCure(fields);
        if (fields.Count - first <= MostCures) return needs;
        var (dropped, least) = (-1, long.MaxValue);
        for (var i = first; i < fields.Count; i++)
        {
            if (HospitalCharacterInfo.ReadNeed(fields[i]) is not var (medicine, amount) || medicine.IsDiagnosisMedicine()) continue;
            if (stock.GetValueOrDefault(medicine.reference.Key) == 0)
            {
                dropped = i;
                break;
            }
            if ((long)medicine.maxPrice * amount is var worth && worth < least) (dropped, least) = (i, worth);
        }
        if (dropped < 0) return needs;
        Log.Info($"HospitalRoom patients delete REQUIRED CURE: {fields[dropped]}");
        fields.RemoveAt(dropped);
        return string.Join('*', fields);
    }

    // The text about the VIP has the form "0?True?1/2/0?(38,53)!None!False!-1!needs!IB?...".
    static void UpgradeVip(Save save)
    {
        if (save.VIPSystem?.Split('?') is not { Length: > 3 } fields || fields[3].Split('!') is not { Length: > 5 } guest) return;
        guest[4] += NoGerms;
        fields[3] = string.Join('!', guest);
        save.VIPSystem = string.Join('?', fields);
    }

    static void UpgradeCaseCounter(Save save)
    {
        if (string.IsNullOrEmpty(save.Cases)) return;
        var fields = save.Cases.Split('?');
        fields[0] = (save.saveDateTime + Number(fields[0]) - DeliveryInterval).ToString(CultureInfo.InvariantCulture);
        save.Cases = string.Join('?', fields);
    }

    // In the data of the epidemic centre, the third line says whether it is open, and the sixth contains three medicines and a level. From the
    // eighth line on, each line describes a box and begins with its medicine.
    static void UpgradeEpidemyMedicineDataIndexAlteration(Save save)
    {
        const int IsOpen = 2, Medicines = 5, FirstBox = 7;
        if (save.EpidemyData is not { Count: > Medicines } lines || !bool.Parse(lines[IsOpen])) return;
        var asked = lines[Medicines].Split('!');
        for (var i = 0; i < asked.Length - 1; i++) asked[i] = UpdateMedicineIndex(asked[i]);
        lines[Medicines] = string.Join('!', asked);
        for (var i = FirstBox; i < lines.Count; i++)
            if (lines[i].Split('!', 2) is [var medicine, var rest]) lines[i] = $"{UpdateMedicineIndex(medicine)}!{rest}!";
    }

    /// <summary>Returns a medicine's new position. The two new medicines are at positions 12 and 48.</summary>
    static string UpdateMedicineIndex(string text)
    {
        var index = Number(text);
        return (index < 12 ? index : index < 47 ? index + 1 : index + 2).ToString(CultureInfo.InvariantCulture);
    }
}
