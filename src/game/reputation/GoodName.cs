using Wendmoor.Art;
using Wendmoor.ScriptableEventSystem;

namespace Wendmoor.ReputationSystem;

/// <summary>The hospital's reputation for curing patients, being beautiful and helping others.</summary>
public sealed class GoodName : Feature
{
    static readonly Fill gold = Fill.Of(0xFFE773, 0xFFB21E);

    Bedside bedside = new();
    SceneObject? scene;
    HudButton? button;
    ReputationCounter? counter;
    ReputationController? controller;

    /// <summary>Players earn points in every scene, but only the hospital shows the ranking.</summary>
    public override Scenes Scenes => Scenes.All;

    public ReputationController Controller => controller ??= new(this, EventOf);
    public ReputationLeaderboard Leaderboard => field ??= new(Controller);

    public override void Enter(SceneObject scene)
    {
        (this.scene, bedside) = (scene, scene.Get<HospitalReferenceHolder>()?.Bedside ?? new());
        BaseGameState.OnLevelUp += Open;
    }

    public override void Leave()
    {
        BaseGameState.OnLevelUp -= Open;
        controller?.SetReputationActive(false);
    }

    GameEvent EventOf(string name)
    {
        if (name == "expAdded") return BaseGameState.Running!.expAdded;
        if (name == nameof(Bedside.sendHelpEvent)) return bedside.sendHelpEvent;
        var passedOn = new GameEvent();
        new SceneObject(name, scene).Add(new NotificationCenterEventsWrapper((passedOn, name)));
        return passedOn;
    }

    public override void Show(BaseUIController hub)
    {
        base.Show(hub);
        counter = new ReputationCounter(button, Controller);
        Open();
    }

    public override void Show(HospitalUIController hub)
    {
        button = hub.MainScreen.AddButton(HudPlace.Left, "Reputation", Theme.Violet, Icons.Medal(gold), "REPUTATION/BUTTON",
            static () => UIController.get.Popup<ReputationUIController>().Open());
        _ = new VisitingIconSetter(hub, this);
    }

    /// <summary>Activates the reputation if the hospital has reached the required level.</summary>
    void Open()
    {
        Controller.SetReputationActive(ReputationController.IsOpen);
        button?.IsUnlocked = ReputationController.IsOpen;
    }

    public override IEnumerable<Habit> Habits => [new GrowingReputation()];

    public override IEnumerable<(string, Action<BaseUIController>)> Screens => [("good-name", SampleName.Show)];
    public override IEnumerable<(string, Action<BaseUIController>)> Sights => [("name-grows", _ => counter?.ShowSample(SampleName.Fill(Controller)))];

    // The record ----------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Always true, so that <see cref="ReadLast"/> is called after a visit. It then adds the points gained during the visit to the player's
    /// public card.
    /// </summary>
    public override bool IsSeenByVisitors => true;

    public override void Read(Arrival arrival)
    {
        if (arrival.IsMoveIn) Controller.Load(arrival.Save.ReputationAmounts);
        // Unlock the button now, because the tutorial may look for it before everything has been loaded.
        button?.IsUnlocked = ReputationController.IsOpen;
    }

    public override void ReadLast(Arrival arrival)
    {
        Open();
        if (!arrival.IsVisit) Controller.UpdateCard();
    }

    public override IEnumerable<(RecordPart, Action<Save>)> Writes => [(RecordPart.Reputation, WriteOnVisit)];
    public override void WriteOnVisit(Save save) => save.ReputationAmounts = Controller.SaveToString();
    public override void WriteCard(PublicSaveModel card) => card.ReputationScores = Controller.SaveToString();
}
