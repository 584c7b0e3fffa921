using Wendmoor.Art;

namespace Wendmoor.Boosters;

/// <summary>Boosters, which increase rewards or let the laboratory work without ingredients for a limited time.</summary>
sealed class BoosterFeature : Feature
{
    const int FirstLevel = 10;
    const float AnnouncementDelay = 0.5f;

    BoosterButtonController? button;

    static BoosterManager Manager => BoosterManager.Instance;

    /// <summary>The maternity ward is included, because an active booster continues there and boosters are also sold there.</summary>
    public override Scenes Scenes => Scenes.All;

    public override void SetUpMainScreen(HospitalUIController hub)
    {
        button =
            new BoosterButtonController(hub.MainScreen.AddButton(HudPlace.Left, "Boosters", Theme.Green, Icons.Booster, "BOOSTERS/TITLE", () => OpenBoosters(hub)));
        ReferenceHolder.GetHospital()?.giftSystem?.RegisterTarget(GiftType.Booster, button.Button);
        hub.Object.Add(new BoosterEffectManager());
        Manager.Changed += RefreshButton;
        Manager.BoosterStarted += ShowActivatedBooster;
        BaseGameState.OnLevelUp += RefreshButton;
        RefreshButton();
    }

    public override void LeaveScene()
    {
        Manager.Changed -= RefreshButton;
        Manager.BoosterStarted -= ShowActivatedBooster;
        BaseGameState.OnLevelUp -= RefreshButton;
        button = null;
    }

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks => [DailyTask.DailyTaskType.UseABooster];

    /// <summary>Updates the button. It appears even below the required level if the player owns a booster or one is active.</summary>
    void RefreshButton() => button?.Refresh(Game.Instance.gameState().GetHospitalLevel() >= FirstLevel || Manager.boosterActive
        || Manager.boosterStorage.Any(static count => count > 0));

    /// <summary>Shows the active booster, or the menu if there is none.</summary>
    static void OpenBoosters(BaseUIController hub)
    {
        if (Manager.boosterActive) hub.Popup<BoosterInfoPopUpController>().OpenOnBooster(Manager.currentBoosterID);
        else hub.Popup<BoosterMenuPopUpController>().Show();
    }

    static void ShowActivatedBooster(int booster) => BoosterActivatedPopupController.Open(booster, activated: true, AnnouncementDelay);

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("boosters", static hub =>
        {
            foreach (var (boosterID, count) in ((int, int)[])[(8, 1), (1, 2), (4, 1)])
                Manager.AddBooster(boosterID, EconomySource.DebugCheats, updateIndicators: true, count);
            hub.Popup<BoosterMenuPopUpController>().Show();
        }),
        ("booster running", static hub =>
        {
            Manager.SetBooster(boosterID: 7, duration: 2520, onLoad: true);
            hub.Popup<BoosterInfoPopUpController>().OpenOnBooster(id: 7);
        }),
    ];

    public override void Read(LoadContext context)
    {
        Manager.LoadFromString(context.Save.Booster, context.IsVisit, Math.Max(context.Save.saveDateTime, context.Save.MaternitySaveDateTime));
        RefreshButton();
    }

    public override void EmulateTime(TimePassedObject timePassed) => Manager.EndExpiredBooster();

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.Boosters, WriteDataChangedByVisits)];

    // Boosters are also saved during visits, because the player can receive new ones.
    public override void WriteDataChangedByVisits(Save save) => save.Booster = Manager.SaveToString();
}
