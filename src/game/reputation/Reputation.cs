using Wendmoor.Art;
using Wendmoor.ScriptableEventSystem;

namespace Wendmoor.ReputationSystem;

/// <summary>The hospital's reputation for curing patients, being beautiful and helping others.</summary>
public sealed class Reputation : Feature
{
    static readonly Fill gold = Fill.Gradient(0xFFE773, 0xFFB21E);

    BedPatientHooks bedPatientHooks = new();
    SceneObject? scene;
    HudButton? button;
    ReputationCounter? counter;
    ReputationController? controller;

    /// <summary>Players earn points in every scene, but only the hospital shows the ranking.</summary>
    public override Scenes Scenes => Scenes.All;

    public ReputationController Controller => controller ??= new(this, GetEvent);
    public ReputationLeaderboard Leaderboard => field ??= new(Controller);

    public override void EnterScene(SceneObject scene)
    {
        this.scene = scene;
        bedPatientHooks = scene.Get<HospitalReferenceHolder>()?.BedPatientHooks ?? new();
        BaseGameState.OnLevelUp += UpdateAvailability;
    }

    public override void LeaveScene()
    {
        BaseGameState.OnLevelUp -= UpdateAvailability;
        controller?.SetReputationActive(false);
    }

    GameEvent GetEvent(string name)
    {
        if (name == "expAdded") return BaseGameState.Current!.expAdded;
        if (name == nameof(BedPatientHooks.sendHelpEvent)) return bedPatientHooks.sendHelpEvent;
        var forwardedEvent = new GameEvent();
        new SceneObject(name, scene).Add(new NotificationCenterEventsWrapper((forwardedEvent, name)));
        return forwardedEvent;
    }

    public override void SetUpMainScreen(BaseUIController hub)
    {
        base.SetUpMainScreen(hub);
        counter = new ReputationCounter(button, Controller);
        UpdateAvailability();
    }

    public override void SetUpMainScreen(HospitalUIController hub)
    {
        button = hub.MainScreen.AddButton(HudPlace.Left, "Reputation", Theme.Violet, Icons.Medal(gold), "REPUTATION/BUTTON",
            static () => UIController.get.Popup<ReputationUIController>().Open());
        _ = new VisitingIconSetter(hub, this);
    }

    void UpdateAvailability()
    {
        Controller.SetReputationActive(ReputationController.IsUnlocked);
        button?.IsUnlocked = ReputationController.IsUnlocked;
    }

    public override IEnumerable<NeighbourActivity> NeighbourActivities => [new NeighbourReputation()];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => [("good-name", SampleRanking.Show)];
    public override IEnumerable<(string, Action<BaseUIController>)> GallerySamples => [("name-grows", _ => counter?.ShowSample(SampleRanking.LoadSamplePoints(Controller)))];

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// This is true so that <see cref="ReadAfterRooms"/> is called after a visit and adds the points gained during the visit to the player's
    /// public save.
    /// </summary>
    public override bool IsSeenByVisitors => true;

    public override void Read(LoadContext context)
    {
        if (context.IsFullLoad) Controller.Load(context.Save.ReputationAmounts);
        // Unlock the button now, because the tutorial may look for it before everything has been loaded.
        button?.IsUnlocked = ReputationController.IsUnlocked;
    }

    public override void ReadAfterRooms(LoadContext context)
    {
        UpdateAvailability();
        if (!context.IsVisit) Controller.UpdatePublicSave();
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters => [(RecordPart.Reputation, WriteDataChangedByVisits)];
    public override void WriteDataChangedByVisits(Save save) => save.ReputationAmounts = Controller.SaveToString();
    public override void WritePublicSave(PublicSaveModel publicSave) => publicSave.ReputationScores = Controller.SaveToString();
}
