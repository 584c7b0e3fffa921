using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>
/// Numbers the patients in bed, apart from VIPs, so that friends can help them. Also removes duplicate entries from the lists of owned land.
/// </summary>
public sealed class UpgradeUseCase_110 : BaseUpgradeUseCase
{
    int patientID;

    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        RewritePatientNeeds(save, AddPatientID);
        save.UnlockedLaboratoryAreas = [.. save.UnlockedLaboratoryAreas.Distinct()];
        save.UnlockedClinicAreas = [.. save.UnlockedClinicAreas.Distinct()];
        return save;
    }

    // The parts of the string are separated by "@", and the patient's number has to be the fourth. If the third part is missing, an empty one is added.
    string AddPatientID(string needs) =>
        string.Create(CultureInfo.InvariantCulture, $"{needs}{(needs.Count(static letter => letter == '@') < 2 ? "@" : "")}@{patientID++}@False");
}
