namespace Wendmoor.Hospital;

/// <summary>Moves the clinic's decorations into storage if they stand in the laboratory.</summary>
public sealed class UpgradeUseCase_69 : BaseUpgradeUseCase
{
    public override Save Upgrade(Save save, bool visitingPurpose)
    {
        var laboratory = new ExpandlableAreaAdapter(save);
        MoveToStorage(save, save.ClinicObjectsData,
            line => GameData.Current.ObjectInfos.GetDecorationByTag(GetTag(line))?.Area is HospitalArea.Clinic or HospitalArea.Hospital
            && laboratory.LabContainsPosition(Vector2i.Parse(line.Split('/')[0].Split('$')[1])));
        return save;
    }
}
