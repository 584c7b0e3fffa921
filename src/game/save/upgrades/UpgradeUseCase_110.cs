using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>Numbers the patients in bed, so that friends can help them, and removes duplicate entries from the list of owned land.</summary>
public sealed class UpgradeUseCase_110 : BaseUpgradeUseCase
{
    int patientID;

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        RewriteNeeds(save, AddNumber);
        save.UnlockedLaboratoryAreas = [.. save.UnlockedLaboratoryAreas.Distinct()];
        save.UnlockedClinicAreas = [.. save.UnlockedClinicAreas.Distinct()];
        return save;
    }

    // The text consists of parts separated by "@", and the patient's number becomes the fourth. If the medicines are worth nothing, the third
    // part is missing, and an empty one is added.
    string AddNumber(string needs) =>
        string.Create(CultureInfo.InvariantCulture, $"{needs}{(needs.Count(static letter => letter == '@') < 2 ? "@" : "")}@{patientID++}@False");
}
