namespace Wendmoor.Core;

public sealed partial class GameState
{
    Routine? celebration;

    /// <summary>A level has been gained, and the celebration is still to come.</summary>
    public bool IsCelebrationDue => celebration is { IsRunning: true };

    /// <summary>Gains one level. All that it brings is booked before the save, so that no gift can be lost or paid twice.</summary>
    public override void LevelUp()
    {
        celebration?.Stop();
        Log.Info("LVL UP!");
        ObjectiveNotificationCenter.Instance.LevelUpObjectiveUpdate.Invoke(new ObjectiveEventArgs(1));
        hospitalLevel++;
        if (hospitalLevel >= 2 && CognitoEntry.SaveID is { } save) CacheManager.SetUserHasUpFirstLevel(save);
        Display.ShowLevel(hospitalLevel);
        var news = new LevelNews(hospitalLevel, UnlockedMedicines(), UnlockedMachines(), GiftsOfLevel(hospitalLevel));
        BadgedMachines = [.. news.Machines];
        BookLevelGifts();
        celebration = Run(Celebrate(news));
        NotificationCenter.Instance.DrawerUpdate.Invoke(new DrawerUpdateEventArgs());
        ReportLevel();
        SendOnLevelUpEvent();
        SaveSynchronizer.Instance.InstantSave();
    }

    List<MedicineRef> UnlockedMedicines() =>
        [.. GameData.Current.Medicines.cures.Where(static type => type.type != MedicineType.Fake).SelectMany(static type => type.medicines)
            .Where(medicine => medicine.minimumLevel == hospitalLevel).Select(static medicine => medicine.reference)];

    List<Rotations> UnlockedMachines() => AreaMapController.Map is not { } map ? [] :
        [.. map.rotationsIDs.Where(type => type.infos is ShopRoomInfo info && info.unlockLVL == hospitalLevel)];

    void ReportLevel()
    {
        (AnalyticsGeneralParameters.userLevel, AnalyticsGeneralParameters.userXP) = (hospitalLevel, ExperienceAmount);
        AnalyticsController.instance.ReportLevelUp(onMainScene: true);
        TenjinController.ReportLevelUp(hospitalLevel);
        AnalyticsController.instance.ReportFunnel("Level", hospitalLevel, $"{hospitalLevel}");
    }

    // Of several levels gained at once only the last is celebrated; its predecessors' gifts are shown with it.
    IEnumerator<float> Celebrate(LevelNews news)
    {
        do yield return Routines.NextFrame;
        while (IsCelebrationHeld);
        celebration = null;
        Display.CelebrateLevel(news);
        NotificationCenter.Instance.LevelUp.Invoke(new LevelUpEventArgs(news.Level));
    }
}
