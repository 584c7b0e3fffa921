using Wendmoor.Platform.Plays;

namespace Wendmoor.Boxes;

/// <summary>The courier's boxes and the treasure chests.</summary>
public sealed class BoxesAndChests : Feature
{
    readonly HospitalCasesManager cases = new();
    BoxButtonController? button;
    DeliveryService? deliveryService;
    Depot? depot;
    TreasureManager? treasure;

    public HospitalCasesManager Cases => cases;
    public TreasureManager? Treasure => treasure;

    /// <summary>Whether the player can use the courier's boxes. Loot boxes aren't offered any earlier.</summary>
    internal static bool IsUnlocked => TutorialStatus.SkippedTutorialConditionFulfilled(StepTag.package_collected, forceCheck: false)
        || Game.Instance.gameState().GetHospitalLevel() >= UnlockLevel && !TutorialStatus.Progress.IsBefore(StepTag.package_collected);

    const int UnlockLevel = 6;

    public override IEnumerable<(string, Func<SuperObject>)> Buildings => [(nameof(HospitalCasesManager), static () => new DepotArea())];

    public override IEnumerable<(DecisionPoint, DecisionHandler)> RemoteSettings =>
        [(DecisionPoint.caseTierRewards, CasePrizeGenerator.Initialize), (DecisionPoint.diamondsFromTresures, TreasureManager.SetupDiamondFromTreasureChest)];

    public override void EnterScene(SceneObject scene)
    {
        var holder = new SceneObject("Boxes", scene);
        depot = new SceneObject("Depot", holder).Add(new Depot(OpenDepot));
        treasure = new SceneObject("Chests", holder).Add(new TreasureManager());
        // The courier has a random generator of his own, so that his trips don't affect the random numbers of the game.
        deliveryService =
            holder.Add(new DeliveryService(CourierRoute.Read(), new RandomGenerator(Engine.Current.VisualRandom.Below(int.MaxValue)), cases.UnloadCargo));
        cases.Changed += Refresh;
        cases.DeliveryOrdered += () => RunUntilSceneEnds(SendCourier());
        RunUntilSceneEnds(CheckEverySecond());
    }

    public override void SetUpMainScreen(HospitalUIController hub) =>
        button = new BoxButtonController(hub.MainScreen.AddButton(HudPlace.Right, "Boxes", Theme.Orange, Art.Icons.Gift, "CASES/TITLE",
            () => hub.Popup<CasesPopUpController>().Open(cases)), cases);

    void Refresh()
    {
        depot?.ShowBoxes(cases.casesStack);
        button?.Refresh(IsUnlocked);
    }

    // The courier ---------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Sends the courier to the depot. The camera moves there too, unless the player is moving something. If the car is still on the map after
    /// its last visit, the courier only comes once it has left, and the camera stays where it is.
    /// </summary>
    IEnumerator<float> SendCourier()
    {
        var movesCamera = AreaMapController.Map is { DraggedObject: null };
        for (; deliveryService is { Car: not null, IsComing: false }; movesCamera = false) yield return Routines.Seconds(1);
        if (cases.Cargo.Count == 0 || VisitingController.Visiting) yield break;
        if (deliveryService is { Car: null }) deliveryService.SendCar();
        if (movesCamera && depot is not null)
            AreaMapController.Map?.engineController.MainCamera?.SmoothMoveToPoint(depot.CameraTarget, time: 1, tweakZoom: true);
    }

    IEnumerator<float> CheckEverySecond()
    {
        while (true)
        {
            yield return Routines.Seconds(1);
            if (AreaMapController.Map is not { Reconstructed: true, VisitingMode: false } || !AreaMapController.HomeMapLoaded) continue;
            if (!cases.IsCountdownRunning && IsUnlocked) cases.StartCounting();
            // After a restart, the boxes are loaded before the tutorial's progress, so the button may be out of date.
            if (button is { } boxButton && boxButton.IsUnlocked != IsUnlocked) boxButton.Refresh(IsUnlocked);
            var step = TutorialStatus.Progress.CurrentStepTag;
            if (step is StepTag.treasure_from_Leo && !IsPlayerBusy) GiveLeosBox();
            else if (step is StepTag.package_collected && cases.casesStack.Count == 0 && !IsPlayerBusy)
                NotificationCenter.Instance.PackageCollected.Invoke(new BaseNotificationEventArgs());
        }
    }

    /// <summary>Whether the player is busy, for example with a popup or with moving an object.</summary>
    static bool IsPlayerBusy => UIController.getHospital is not { IsMapInView: true };

    /// <summary>Called when the tutorial needs a box at the depot. Sends the courier with one, unless one is already there or on its way.</summary>
    public void DeliverTutorialBox()
    {
        if (cases.casesStack.Count > 0) NotificationCenter.Instance.PackageArrived.Invoke(new BaseNotificationEventArgs());
        else if (cases.Cargo.Count == 0)
        {
            cases.IsTutorialBox = true;
            cases.Cargo.Add(0);
            RunUntilSceneEnds(SendCourier());
        }
    }

    /// <summary>Ends Leo's lesson in the tutorial and gives the player Leo's box at the same time, so that the player can't get it twice.</summary>
    static void GiveLeosBox()
    {
        NotificationCenter.Instance.TreasurePopUpOpened.Invoke(new TreasurePopUpOpenedArgs());
        NotificationCenter.Instance.TreasurePopUpClosed.Invoke(new TreasurePopUpClosedArgs());
        if (TutorialStatus.Progress.CurrentStepTag == StepTag.treasure_from_Leo) return;
        var prizes = CasePrizeGenerator.PrepareCasePrizeForVip();
        foreach (var gift in prizes) gift.Collect(updateCounter: false);
        SaveSynchronizer.Instance.InstantSave();
        new PrizeBox(Texts.Get("UNBOXING_VIP_GIFT"), "Case(3)", prizes) { WaitsForIdle = true }.Show();
    }

    /// <summary>
    /// The corner of the site where the depot is. A tap opens the boxes. If there are none, it opens the popup for the courier's boxes or, if the
    /// player can't use them yet, shows a message.
    /// </summary>
    sealed class DepotArea : SuperObjectWithVisiting
    {
        protected override void OnClick()
        {
            var feature = AllFeatures.Get<BoxesAndChests>();
            if (feature.cases.casesStack.Count > 0) feature.OpenDepot();
            else if (IsUnlocked) BaseGameState.Display.Show(hub => hub.Popup<CasesPopUpController>().Open(feature.cases));
            else BaseGameState.Display.ShowMessage(Texts.Get("CASES/NONE_YET"));
        }
    }

    internal void OpenDepot()
    {
        NotificationCenter.Instance.PackageClicked.Invoke(new BaseNotificationEventArgs());
        var opened = cases.OpenDeliveredBoxes();
        if (opened.Count == 0)
        {
            // Continue the tutorial even if no box could be opened, because it may be waiting for this.
            BaseGameState.Display.ShowMessage(Texts.Get("CASES/STUCK"));
            Routines.RunAfter(1, static () => NotificationCenter.Instance.PackageCollected.Invoke(new BaseNotificationEventArgs()));
        }
        for (var i = 0; i < opened.Count; i++)
        {
            var (tier, prize) = opened[i];
            new PrizeBox(Texts.Get($"GIFT_BOXES_NAME_{tier + 1}"), $"Case({tier})", [prize])
            {
                HasFollowingBox = i < opened.Count - 1,
                Closed = i < opened.Count - 1 ? null : static () => NotificationCenter.Instance.PackageCollected.Invoke(new BaseNotificationEventArgs()),
            }.Show();
        }
    }

    // Loading and saving a hospital ---------------------------------------------------------------------------------------

    public override bool IsSeenByVisitors => true;

    public override void ReadAfterRooms(LoadContext context)
    {
        cases.LoadFromString(context.Save.Cases);
        if (context.IsFullLoad) treasure?.Load(context.Save.Treasure);
        if (treasure is not null && HospitalAreasMapController.HospitalMap is { } map) treasure.OnLoad(map);
    }

    /// <summary>Checks after a pause whether it is time for a new chest, so that players who never close the game find chests too.</summary>
    public override void EmulateTime(TimePassedObject timePassed)
    {
        if (treasure is not null && !treasure.Treasure.IsAlive() && HospitalAreasMapController.HospitalMap is { VisitingMode: false } map) treasure.OnLoad(map);
    }

    public override void LeaveHospital()
    {
        treasure?.HideTreasure();
        depot?.ShowBoxes([]);
    }

    public override IEnumerable<(RecordPart, Action<Save>)> RecordWriters =>
        [(RecordPart.Cases, save => save.Cases = cases.SaveToString()), (RecordPart.Treasure, WriteDataChangedByVisits)];
    public override void WriteDataChangedByVisits(Save save) => save.Treasure = treasure?.Save() ?? save.Treasure;

    public override IEnumerable<DailyTask.DailyTaskType> DailyTasks =>
    [
        DailyTask.DailyTaskType.FindTreasureChests, DailyTask.DailyTaskType.FindTreasureChestsWhenVisiting, DailyTask.DailyTaskType.DoctorWiseTreasure,
        .. IsUnlocked ? [DailyTask.DailyTaskType.CourierPackage, DailyTask.DailyTaskType.CollectGifts] : (DailyTask.DailyTaskType[])[],
    ];

    public override IEnumerable<Reminder> Reminders => !VisitingController.Visiting && cases.IsCountdownRunning && cases.SecondsLeft > 0
        ? [new(ReminderPriority.GoodieBox, cases.SecondsLeft, ReminderKind.GoodieBox)] : [];

    // For developers ------------------------------------------------------------------------------------------------------

    public override IEnumerable<(string, Action<BaseUIController>)> Screens =>
    [
        ("cases", static hub => hub.Popup<CasesPopUpController>().Open(CreateSample("4?1700000000?4!2!0"))),
        ("cases-wait", static hub => hub.Popup<CasesPopUpController>().Open(CreateSample($"4?{(int)ServerTime.getTime() - 4000}?1!4!0"))),
    ];

    static HospitalCasesManager CreateSample(string text)
    {
        var sample = new HospitalCasesManager();
        sample.LoadFromString(text);
        return sample;
    }

    /// <summary>
    /// Adds the commands "unbox" and "chest", and the target "chest". "unbox" opens the boxes at the depot. If the player is already unwrapping
    /// something, "unbox" clicks once instead, and "unbox all" clicks until everything is unwrapped. The command "chest" places a chest on the
    /// map, which the target "chest" then finds.
    /// </summary>
    public override void AddPlayCommands(PlayVocabulary plays)
    {
        plays.AddCommand("unbox", line =>
        {
            var isUnboxingAll = line.HasMoreWords && line.ReadWord("all") == "all";
            if (UIController.Current?.FindPopup<UnboxingPoUpController>() is { IsVisible: true } popup)
                do popup.Click(); while (isUnboxingAll && popup.IsVisible);
            else if (cases.casesStack.Count > 0) OpenDepot();
        });
        plays.AddCommand("chest", _ => { if (HospitalAreasMapController.HospitalMap is { } map) treasure?.ShowTreasure(map); });
        plays.AddTarget("chest", _ => treasure?.Treasure is { } chest ? chest.Position : throw new PlayFailure("there is no chest"));
    }
}
