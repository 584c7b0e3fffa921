namespace Wendmoor.Core;

public sealed partial class GameState
{
    protected override int Level { get => hospitalLevel; set => hospitalLevel = value; }

    protected override void OnLevelGained()
    {
        ProgressEvents.Report(new LevelReached());
        if (hospitalLevel >= 2 && CognitoEntry.SaveID is { } save) CacheManager.SetUserHasUpFirstLevel(save);
    }

    protected override List<MedicineRef> GetUnlockedMedicines() =>
        [.. GameData.Current.Medicines.cures.Where(static type => type.type != MedicineType.Fake).SelectMany(static type => type.medicines)
            .Where(medicine => medicine.minimumLevel == hospitalLevel).Select(static medicine => medicine.reference)];

    public override IReadOnlyList<Gift> GetLevelGifts(int level) => GetHospitalLevelGifts(level);
    protected override BaseGiftableResource? GetExtraLevelGift(int level) => LevelUpGiftsConfig.GetLevelUpGift(level);

    protected override void ReportExperience() => AnalyticsGeneralParameters.userXP = ExperienceAmount;

    protected override void ReportLevel()
    {
        AnalyticsGeneralParameters.userLevel = hospitalLevel;
        AnalyticsGeneralParameters.userXP = ExperienceAmount;
        AnalyticsController.instance.ReportLevelUp(onMainScene: true);
        TenjinController.ReportLevelUp(hospitalLevel);
        AnalyticsController.instance.ReportFunnel("Level", hospitalLevel, $"{hospitalLevel}");
    }
}
