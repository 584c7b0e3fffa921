using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>Numbers the patients in bed, so that friends can help them, and removes pieces of land that are owned twice.</summary>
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

    // The parts are separated by "@", and the patient's number is the fourth. Patients whose medicines were worth nothing have no third part.
    string AddNumber(string needs) =>
        string.Create(CultureInfo.InvariantCulture, $"{needs}{(needs.Count(static letter => letter == '@') < 2 ? "@" : "")}@{patientID++}@False");
}
