using Wendmoor.Clinics;
using Wendmoor.Customising;
using Wendmoor.Drawer;
using Wendmoor.Lab;
using static Wendmoor.Map.RotatableObject;
using static Wendmoor.TutorialChain.Condition;
using static Wendmoor.TutorialChain.NotificationType;

namespace Wendmoor.TutorialChain;

// Listeners for building, unwrapping and moving objects, and for various other things.
public sealed partial class NotificationListener
{
    static RotatableObject? FindPlacedObject(string tag) => AreaMapController.Map?.FindRotatableObject(tag);

    static bool IsStepTarget(RotatableObject? placedObject) => placedObject?.Tag == Chain.GetCurrentStepData().TargetMachineTag;

    // The drawer ----------------------------------------------------------------------------------------------------------

    [WaitsFor(Condition.DrawerOpened)] void OpenDrawer() => SubscribeDrawerOpenedNotification(openDrawer: true);
    [Until(NotificationType.DrawerOpened)] void WaitForDrawer() => SubscribeDrawerOpenedNotification(openDrawer: false);

    /// <param name="openDrawer">Whether the drawer opens by itself. Otherwise the player has to open it.</param>
    public void SubscribeDrawerOpenedNotification(bool openDrawer)
    {
        if (openDrawer)
        {
            if (Hub.drawer is not { IsVisible: true }) RunAfterSeconds(0.5f, static () => Hub.drawer?.ToggleVisible());
            ConfirmAndShowStep();
        }
        else if (Hub.drawer is { IsVisible: true }) GoToNextStep();
        else
        {
            Ui.BlinkDrawerButton(isBlinking: true);
            Listen(Events.DrawerOpened, () =>
            {
                Ui.BlinkDrawerButton(isBlinking: false);
                GoToNextStep();
            });
        }
    }

    [Until(DrawerClosed)]
    public void SubscribeDrawerClosedNotification() => Listen(Events.DrawerClosed, () =>
    {
        Ui.BlinkDrawerButton(isBlinking: false);
        Ui.StopBlinking();
        GoToNextStep();
    });

    /// <summary>Waits until a room or machine has been added, unless the player already has it.</summary>
    void WaitForRoom<T>(NotificationCenter.Notifier<T> added, string tag, [System.Runtime.CompilerServices.CallerMemberName] string name = "")
        where T : RoomAddedEventArgs
    {
        if (FindPlacedObject(tag) is not null)
        {
            GoToNextStep();
            return;
        }
        // If the player can't afford the first doctor, they get the missing coins, because they couldn't earn any without a doctor.
        if (tag == "BlueDoc") GiveMissingCoins(GetPriceInCoins(tag));
        StartRoutine(GuideToDrawer(tag));
        Listen(added, room =>
        {
            Ui.currentlyPointedMachine = room.obj.Object;
            Ui.StopBlinking();
            Ui.BlinkDrawerButton(isBlinking: false);
            GoToNextStep();
        }, name: name);
    }

    /// <summary>
    /// Directs the player to this room or machine in the drawer, but only while they can afford it. At other times, the drawer works as usual.
    /// </summary>
    static IEnumerator<float> GuideToDrawer(string tag)
    {
        for (var isGuiding = false; ;)
        {
            if (CanAfford(tag) != isGuiding)
            {
                isGuiding = !isGuiding;
                Ui.BlinkDrawerButton(isGuiding);
                (Hub.drawer as RefactoredDrawerController)?.SetDrawerTutorialMode(isGuiding, tag);
            }
            yield return Routines.Seconds(1);
        }
    }

    static void GiveMissingCoins(int price)
    {
        var player = Game.Instance.gameState();
        if (player.GetCoinAmount() < price) player.Give(new Gift(ResourceType.Coin, price - player.GetCoinAmount()), EconomySource.Tutorial);
    }

    internal static ExternalRoom? FindExternalRoom(string tag) =>
        HospitalAreasMapController.HospitalMap?.ExternalRooms.FirstOrDefault(building => building.GetBuildingTag() == tag);

    /// <summary>Returns the price of building a room or machine, or of renovating a building outside the hospital.</summary>
    public static int GetPriceInCoins(string tag) => GameData.Current.ObjectInfos.Find(tag) is { } type ? type.GetPriceInCoins(type.OwnedCount)
        : FindExternalRoom(tag) is { ExternalHouseState: EExternalHouseState.waitingForRenew } building ? building.roomInfo.RenovationCost : 0;

    public static bool CanAfford(string tag) => FindPlacedObject(tag) is not null || GetPriceInCoins(tag) <= Game.Instance.gameState().GetCoinAmount();

    /// <summary>Whether the player has the coins and tools for building a room or renovating a building. Also true if this has already been done.</summary>
    internal static bool CanBuild(string tag) => CanAfford(tag) && FindExternalRoom(tag) is not { LacksTools: true };

    [Until(BlueDoctorsOfficeAdded)] public void SubscribeBlueDoctorOfficeNotification() => WaitForRoom(Events.BlueDoctorOfficeAdded, "BlueDoc");
    [Until(YellowDoctorsOfficeAdded)] public void SubscribeYellowDoctorOfficeNotification() => WaitForRoom(Events.YellowDoctorOfficeAdded, "YellowDoc");
    [Until(GreenDoctorsOfficeAdded)] public void SubscribeGreenDoctorOfficeAddedNotification() => WaitForRoom(Events.GreenDoctorOfficeAdded, "GreenDoc");
    [Until(XRayAdded)] public void SubscribeXRayNotificatoin() => WaitForRoom(Events.XRayAdded, "Xray");
    [Until(SyrupLabAdded)] public void SubscribeSyrupLabAddedNotification() => WaitForRoom(Events.SyrupLabAdded, "SyrupLab");
    [Until(ElixirMixerAdded)]
    public void SubscribeElixirMixerAddedNotification() =>
        WaitForRoom(Events.ElixirMixerAdded, MedicineProductionMachine.ElixirMixer);

    [Until(PillMakerAdded)]
    public void SubscribePillMakerAdded()
    {
        if (FindPlacedObject("PillLab") is not null)
        {
            GoToNextStep();
            return;
        }
        Ui.BlinkDrawerButton(isBlinking: true);
        Listen(Events.PillMakerAdded, GoToNextStep);
    }

    // Building, unwrapping and moving -------------------------------------------------------------------------------------

    [WaitsFor(Condition.FinishedBuilding), Until(NotificationType.FinishedBuilding)]
    public void SubscribeFinishedBuildingNotification()
    {
        if (Chain.FindObjectForStep() is { buildTimeLeft: <= 0 }) GoToNextStep();
        else Listen(Events.FinishedBuilding, _ =>
        {
            Ui.StopBlinking();
            if (Chain.CanShowStep) GoToNextStep(); else ConfirmAndShowStep();
        }, static args => IsStepTarget(args.Obj));
    }

    [Until(DummyRemoved)]
    public void SubscribeDummyRemovedNotification()
    {
        if (Chain.FindObjectForStep() is { state: State.working }) GoToNextStep();
        else Listen(Events.DummyRemoved, static _ => GoToNextStep(), static args =>
            args.ExternalObject is { } building ? building.GetBuildingTag() == Chain.GetCurrentStepData().TargetMachineTag : IsStepTarget(args.Obj));
    }

    [Until(SheetRemove)]
    public void SubscribeSheetRemoveNotification()
    {
        if (Chain.FindObjectForStep() is null) GoToNextStep();
        else Listen(Events.SheetRemove, static _ => GoToNextStep(), static args => args.BulidingName == Chain.GetCurrentStepData().TargetMachineTag);
    }

    [Until(ObjectSelected)]
    public void SubscribeObjectSelectedNotification() => Listen(Events.ObjectSelected, static _ => GoToNextStep(), static args => IsStepTarget(args.obj));
    [Until(MoveRotateRoomStartChanging)]
    public void SubscribeMoveRotateRoomStartChangingNotification() =>
        Listen(Events.MoveRotateRoomStartChanging, GoToNextStep);
    [WaitsFor(MoveRotateRoomEnd)] public void SubscribeMoveRotateRoomEndNotification() => Listen(Events.MoveRotateRoomEnd, ConfirmAndShowStep);
    [Until(QueueExtended)] public void SubscribeQueueExtendedNotification() => Listen(Events.QueueExtended, GoToNextStep);
    [Until(HospitalRoomsExpanded)] public void SubscribeHospitalRoomsExpandedNotification() => Listen(Events.HospitalRoomsExpanded, GoToNextStep);
    [Until(BoughtWithDiamonds)] public void SubscribeBoughtWithDiamondsNotification() => Listen(Events.BoughtWithDiamonds, GoToNextStep);
    [Until(StaticObjectUpgraded)] public void SubscribeStaticObjectUpgradedNotification() => Listen(Events.StaticObjectUpgraded, GoToNextStep);
    [Until(CollectableCollected)] public void SubscribeCollectableCollectedNotification() => Listen(Events.CollectableCollected, GoToNextStep);

    [Until(ReceptionBuilt)]
    public void SubscribeReceptionBuiltdNotification()
    {
        if (Map.reception.IsOpened) GoToNextStep(); else Listen(Events.ReceptionBuilt, GoToNextStep);
    }

    // The hospital's name, and a tap on the map ---------------------------------------------------------------------------

    /// <summary>
    /// Opens the popup in which the player names the hospital. The hand points at the hospital's sign, so that players who close the popup
    /// without choosing a name can open it again.
    /// </summary>
    [WaitsFor(HospitalNamed)]
    public void SubscribeHospitalNamedNotification()
    {
        PointAt(AllFeatures.Get<Customisation>().Sign?.Object, height: 0.8f);
        if (UIController.getHospital?.Popup<HospitalSignPopupController>() is { IsVisible: false } sign) sign.Open();
        Listen(Events.NamedHospital, args =>
        {
            GameState.Get().HospitalName = args.Name;
            ConfirmAndShowStep();
            Events.HideTutorialsInputField.Invoke(new HideTutorialsInputFieldEventArgs());
            SoundsController.Instance.PlayCheering();
        });
    }

    [Until(ShowTutorialsInputField)]
    public void SubscribeShowTutorialsInputFieldNotification()
    {
        Listen(Events.ShowTutorialsInputField, () =>
        {
            UIController.getHospital?.Popup<HospitalSignPopupController>().Open();
            GoToNextStep();
        });
        RunAfterSeconds(1.5f, static () => Events.ShowTutorialsInputField.Invoke(new ShowTutorialsInputFieldEventArgs()));
    }

    [Until(HideTutorialsInputField)]
    public void SubscribeHideTutorialsInputFieldNotification() => Listen(Events.HideTutorialsInputField, () =>
    {
        UIController.getHospital?.FindPopup<HospitalSignPopupController>()?.Exit();
        GoToNextStep();
    });

    [WaitsFor(RuntimeStepInfoChanged)] public void SubscribeRunTimeStepInfoChangedNotification() => ConfirmAndShowStep();

    [Until(InGameEmmaHidden)]
    public void SubscribeInGameEmmaHiddenNotification()
    {
        Listen(Events.InGameEmmaHidden, static () =>
        {
            Map.ResetOnPressAction();
            GoToNextStep();
        });
        Map.ChangeOnPressType(static _ => Events.InGameEmmaHidden.Invoke(new InGameEmmaHiddenEventArgs()));
    }

    [WaitsFor(SetCurrentlyPointedMachine)]
    public void SubscribeSetCurrentlyPointedMachineNotification() => Listen(Events.SetCurrentlyPointedMachine, args =>
    {
        Ui.currentlyPointedMachine = args.obj?.Object;
        ConfirmAndShowStep();
    });

    [Until(StepInfoClose)] public void SubscribeStepInfoCloseNotification() => Listen(Events.StepInfoClose, GoToNextStep);
}
