using Wendmoor.Platform.Plays;

namespace Wendmoor.Mastership;

sealed class Mastery : Feature
{
    readonly Dictionary<string, MedicineProductionMasterableProperties> sharedMasteries = [];

    /// <summary>Returns the mastery shared by all machines of a type in this hospital. The mastery of the first machine becomes the shared one.</summary>
    internal MedicineProductionMasterableProperties GetSharedMastery(MedicineProductionMasterableProperties own) =>
        sharedMasteries.TryGetValue(own.Tag, out var existing) ? existing : sharedMasteries[own.Tag] = own;

    static IEnumerable<RotatableObject> MasterableObjects => AreaMapController.Map is not { } map ? [] :
        map.AllObjects.Where(static placedObject => placedObject.masterableProperties is not null);

    public override void EnterScene(SceneObject scene)
    {
        MasterySystemParser.Reset();
        BaseGameState.OnLevelUp += CompleteEarnedLevels;
        MasterableProperties.Changed += OnMasteryChanged;
    }

    public override void LeaveScene()
    {
        BaseGameState.OnLevelUp -= CompleteEarnedLevels;
        MasterableProperties.Changed -= OnMasteryChanged;
    }

    // Many rooms may gain a level at the same time, so the sound is only played once.
    double nextSoundAt;

    void OnMasteryChanged(MasterableProperties changed, int gainedLevels)
    {
        if (UIController.getHospital is not { } hub) return;
        if (hub.FindPopup<InfoPopUp>() is { Current: { } shownObject } page && shownObject.masterableProperties == changed) page.RefreshPopup();
        if (gainedLevels == 0) return;
        foreach (var masterable in MasterableObjects)
            if (masterable.masterableProperties == changed) masterable.ShowMastery(isNew: true);
        if (Engine.Current.Clock.RealTime < nextSoundAt) return;
        nextSoundAt = Engine.Current.Clock.RealTime + 0.5f;
        SoundsController.Instance.PlayObjectUpgrade();
    }

    /// <summary>
    /// Adds the command "work" for automated plays. For example, "work 300" reports 300 units of work for each room and machine that has a
    /// mastery.
    /// </summary>
    public override void AddPlayCommands(PlayVocabulary plays) => plays.AddCommand("work", static line =>
    {
        var amount = line.ReadInt("how much work was done");
        foreach (var masterable in MasterableObjects.ToArray()) masterable.masterableProperties!.AddMasteryProgress(amount);
    });

    public override IEnumerable<Reminder> Reminders =>
        MasterableObjects.Select(static masterable => (Masterable: masterable, Seconds: masterable.CalcTimeToMastershipUpgrade()))
            .OrderBy(static each => each.Seconds).FirstOrDefault() is { Masterable: { } next, Seconds: < int.MaxValue and var seconds }
            ? [new(ReminderPriority.Mastery, seconds, ReminderKind.Masteries, Texts.Get(GameData.Current.ObjectInfos.GetObjectNameFromShopInfo(next.Tag)))]
            : [];

    public override void LeaveHospital() => sharedMasteries.Clear();

    // Called when the hospital's level goes up. If mastery levels are available by now, completes those for which enough work has already been done.
    static void CompleteEarnedLevels()
    {
        if (AreaMapController.Map is not { VisitingMode: false } || !MasterableProperties.IsUnlocked) return;
        foreach (var masterable in MasterableObjects.ToArray()) masterable.masterableProperties!.CheckMasteryProgress();
    }
}
