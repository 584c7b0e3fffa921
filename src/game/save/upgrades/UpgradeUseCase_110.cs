using System.Globalization;

namespace Wendmoor.Hospital;

/// <summary>Friends can help those in bed, who get numbers for it. And nobody owns a piece of land twice.</summary>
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

    // The number is the fourth part. Whose medicines were worth nothing has no third one.
    string AddNumber(string needs) =>
        string.Create(CultureInfo.InvariantCulture, $"{needs}{(needs.Count(static letter => letter == '@') < 2 ? "@" : "")}@{patientID++}@False");
}
