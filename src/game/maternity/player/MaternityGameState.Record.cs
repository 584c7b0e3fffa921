namespace Wendmoor.Maternity;

public sealed partial class MaternityGameState
{
    public void LoadData(Save save)
    {
        BuildedObjects = [];
        Version = save.version;
        HospitalName = save.HospitalName;
        hospitalLevel = Math.Clamp(save.Level, 1, HighestLevel);
        HospitalExperience = Math.Max(0, save.Experience);
        maternityLevel = Math.Clamp(save.MaternityLevel, 1, HighestLevel);
        ExperienceAmount = ClampExperience(save.MaternityExperience);
        IsMaternityFirstLoopCompleted = save.MaternityIsFirstLoopCompleted;
        SampleVariable = save.SampleVariable;
        hasPlayground = save.PlaygroundLevel > 0;
        LoadShared(save);
        OtherMapBadgesToShow = save.BadgesToShow;
        BadgedMachines = ReadBadges(save.BadgesToShowMaternity);
        maternityPatientsCount.Load(save.AdvancedPatientCounter);
        Display.ShowLevel(maternityLevel);
        ShowFullAmount(ResourceType.Exp);
        AnalyticsGeneralParameters.maternityUserLevel = maternityLevel;
        AnalyticsGeneralParameters.maternityUserXP = ExperienceAmount;
        OnLoaded();
    }

    public void SaveData(Save save, bool isVisiting)
    {
        SaveShared(save);
        save.Level = CheckAmount(hospitalLevel, "Actual level", min: 1);
        save.Experience = CheckAmount(HospitalExperience, "Experience");
        save.MaternityLevel = CheckAmount(maternityLevel, "Maternity level", min: 1);
        save.MaternityExperience = CheckAmount(ExperienceAmount, "Maternity experience");
        save.MaternityIsFirstLoopCompleted = IsMaternityFirstLoopCompleted;
        save.SampleVariable = SampleVariable;
        save.BadgesToShow = OtherMapBadgesToShow;
        save.BadgesToShowMaternity = WriteBadges(BadgedMachines);
    }
}
