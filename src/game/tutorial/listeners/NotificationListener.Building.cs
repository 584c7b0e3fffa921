using Wendmoor.Clinics;
using Wendmoor.Customising;
using Wendmoor.Drawer;
using Wendmoor.Lab;
using Wendmoor.Vip;
using static Wendmoor.Map.RotatableObject;

namespace Wendmoor.TutorialChain;

// The drawer, what is built, unwrapped and moved, and the hospital's name.
public sealed partial class NotificationListener
{
    static RotatableObject? Standing(string tag) => AreaMapController.Map!.FindRotatableObject(tag);

    static bool IsAbout(RotatableObject? thing) => thing?.Tag == Chain.GetCurrentStepData().TargetMachineTag;

    // The drawer ----------------------------------------------------------------------------------------------------------

    /// <param name="openDrawer">It opens by itself; else the player does it.</param>
    public void SubscribeDrawerOpenedNotification(bool openDrawer)
    {
        if (openDrawer)
        {
            if (Hub.drawer is not { IsVisible: true }) Later(0.5f, static () => Hub.drawer?.ToggleVisible());
            ConfirmAndSet();
        }
        else if (Hub.drawer is { IsVisible: true }) Advance();
        else
        {
            Ui.BlinkDrawerButton(true);
            Await(Events.DrawerOpened, () =>
            {
                Ui.BlinkDrawerButton(false);
                if (Tag == StepTag.new_probe_tables) Hub.drawer?.SwitchToTab(1);
                Advance();
            });
        }
    }

    public void SubscribeDrawerClosedNotification() => Await(Events.DrawerClosed, () =>
    {
        Ui.BlinkDrawerButton(false);
        Ui.StopBlinking();
        Advance();
    });

    /// <summary>Whoever has the room already isn't sent for it.</summary>
    void AwaitRoom<T>(NotificationCenter.Notifier<T> added, string tag, [System.Runtime.CompilerServices.CallerMemberName] string name = "") where T : RoomAddedEventArgs
    {
        if (Standing(tag) is not null)
        {
            Advance();
            return;
        }
        // Without a first doctor nobody could ever earn a coin.
        if (tag == "BlueDoc" && !CanAfford(tag))
            Game.Instance.gameState().Give(new Gift(ResourceType.Coin, PriceOf(tag) - Game.Instance.gameState().GetCoinAmount()), EconomySource.Tutorial);
        Run(LeadToDrawer(tag));
        Await(added, room =>
        {
            Ui.currentlyPointedMachine = room.obj.Object;
            Ui.StopBlinking();
            Ui.BlinkDrawerButton(false);
            Advance();
        }, name: name);
    }

    /// <summary>Nobody is sent for something that he can't pay; meanwhile the drawer is as always.</summary>
    static IEnumerator<float> LeadToDrawer(string tag)
    {
        while (!CanAfford(tag)) yield return Routines.Seconds(1);
        Ui.BlinkDrawerButton(true);
        (Hub.drawer as RefactoredDrawerController)?.SetDrawerTutorialMode(true, tag);
    }

    static int PriceOf(string tag) => GameData.Current.Shop.Find(tag) is { } type ? type.PriceInCoins(type.Owned) : 0;

    public static bool CanAfford(string tag) => Standing(tag) is not null || PriceOf(tag) <= Game.Instance.gameState().GetCoinAmount();

    public void SubscribeBlueDoctorOfficeNotification() => AwaitRoom(Events.BlueDoctorOfficeAdded, "BlueDoc");
    public void SubscribeYellowDoctorOfficeNotification() => AwaitRoom(Events.YellowDoctorOfficeAdded, "YellowDoc");
    public void SubscribeGreenDoctorOfficeAddedNotification() => AwaitRoom(Events.GreenDoctorOfficeAdded, "GreenDoc");
    public void SubscribeXRayNotificatoin() => AwaitRoom(Events.XRayAdded, "Xray");
    public void SubscribeSyrupLabAddedNotification() => AwaitRoom(Events.SyrupLabAdded, "SyrupLab");
    public void SubscribeElixirMixerAddedNotification() => AwaitRoom(Events.ElixirMixerAdded, MedicineProductionMachine.ElixirMixer);

    public void SubscribePillMakerAdded()
    {
        if (Standing("PillLab") is not null)
        {
            Advance();
            return;
        }
        Ui.BlinkDrawerButton(true);
        Await(Events.PillMakerAdded, Advance);
    }

    // What is built -------------------------------------------------------------------------------------------------------

    static readonly Dictionary<StepTag, string> builtAt = new()
    {
        [StepTag.build_doctor_finish] = "BlueDoc", [StepTag.syrup_lab_build] = "SyrupLab",
        [StepTag.yellow_doc_build] = "YellowDoc", [StepTag.green_doc_build] = "GreenDoc",
        [StepTag.diagnose_xray_build] = "Xray", [StepTag.elixir_mixer_text] = MedicineProductionMachine.ElixirMixer,
        [StepTag.maternity_waiting_room_finish] = "WaitingRoomBlueOrchid", [StepTag.maternity_labor_room_finish] = "LabourRoomBlueOrchid",
    };

    static readonly Dictionary<StepTag, string> unwrappedAt = new()
    {
        [StepTag.build_doctor_unpack] = "BlueDoc", [StepTag.syrup_lab_unpack] = "SyrupLab",
        [StepTag.yellow_doc_build] = "YellowDoc", [StepTag.yellow_doc_elixirs] = "YellowDoc",
        [StepTag.green_doc_unpack] = "GreenDoc", [StepTag.diagnose_xray_unpack] = "Xray",
        [StepTag.maternity_waiting_room_unpack] = "WaitingRoomBlueOrchid", [StepTag.maternity_labor_room_unpack] = "LabourRoomBlueOrchid",
    };

    public void SubscribeFinishedBuildingNotification()
    {
        if (Chain.FindObjectForStep() is { buildTimeLeft: <= 0 }) Advance();
        else Await(Events.FinishedBuilding, _ =>
        {
            Ui.StopBlinking();
            if (Tag == StepTag.elixir_mixer_text) ConfirmAndSet(); else Advance();
        }, static args => builtAt.GetValueOrDefault(Tag) == args.Obj.Tag);
    }

    public void SubscribeDummyRemovedNotification()
    {
        if (Chain.FindObjectForStep() is { state: State.working }) Advance();
        else Await(Events.DummyRemoved, static _ => Advance(), static args =>
            args.ExternalObject is { } house ? house.GetBuildingTag() == Chain.GetCurrentStepData().TargetMachineTag
                : args.Obj is { } thing && unwrappedAt.GetValueOrDefault(Tag) == thing.Tag);
    }

    public void SubscribeSheetRemoveNotification()
    {
        if (Chain.FindObjectForStep() is null) Advance();
        else Await(Events.SheetRemove, static _ => Advance(), static args => args.BulidingName == Chain.GetCurrentStepData().TargetMachineTag);
    }

    public void SubscribeObjectSelectedNotification() => Await(Events.ObjectSelected, static _ => Advance(), static args => IsAbout(args.obj));
    public void SubscribeMoveRotateRoomStartChangingNotification() => Await(Events.MoveRotateRoomStartChanging, Advance);
    public void SubscribeMoveRotateRoomEndNotification() => Await(Events.MoveRotateRoomEnd, ConfirmAndSet);
    public void SubscribeQueueExtendedNotification() => Await(Events.QueueExtended, Advance);
    public void SubscribeHospitalRoomsExpandedNotification() => Await(Events.HospitalRoomsExpanded, Advance);
    public void SubscribeBoughtWithDiamondsNotification() => Await(Events.BoughtWithDiamonds, Advance);
    public void SubscribeStaticObjectUpgradedNotification() => Await(Events.StaticObjectUpgraded, Advance);
    public void SubscribeCollectableCollectedNotification() => Await(Events.CollectableCollected, Advance);

    public void SubscribeReceptionBuiltdNotification()
    {
        if (Map.reception.IsOpened) Advance(); else Await(Events.ReceptionBuilt, Advance);
    }

    // The name, and a tap on the map --------------------------------------------------------------------------------------

    /// <summary>Opens the sign on which the name is written, and leads back to it whoever closes it without one.</summary>
    public void SubscribeHospitalNamedNotification()
    {
        PointAt(AllFeatures.Of<Customisation>().Sign?.Object);
        if (UIController.getHospital?.Popup<HospitalSignPopupController>() is { IsVisible: false } sign) sign.Open();
        Await(Events.NamedHospital, args =>
        {
            GameState.Get().HospitalName = args.Name;
            ConfirmAndSet();
            Events.HideTutorialsInputField.Invoke(new HideTutorialsInputFieldEventArgs());
            SoundsController.Instance.PlayCheering();
        });
    }

    public void SubscribeShowTutorialsInputFieldNotification()
    {
        Await(Events.ShowTutorialsInputField, () =>
        {
            UIController.getHospital?.Popup<HospitalSignPopupController>().Open();
            Advance();
        });
        Later(1.5f, static () => Events.ShowTutorialsInputField.Invoke(new ShowTutorialsInputFieldEventArgs()));
    }

    public void SubscribeHideTutorialsInputFieldNotification() => Await(Events.HideTutorialsInputField, () =>
    {
        UIController.getHospital?.KnownPopup<HospitalSignPopupController>()?.Exit(true);
        Advance();
    });

    public void SubscribeRunTimeStepInfoChangedNotification() => ConfirmAndSet();

    public void SubscribeInGameEmmaHiddenNotification()
    {
        Await(Events.InGameEmmaHidden, static () =>
        {
            Map.ResetOnPressAction();
            Advance();
        });
        Map.ChangeOnPressType(static _ => Events.InGameEmmaHidden.Invoke(new InGameEmmaHiddenEventArgs()));
    }

    public void SubscribeSetCurrentlyPointedMachineNotification() => Await(Events.SetCurrentlyPointedMachine, args =>
    {
        Ui.currentlyPointedMachine = args.obj?.Object;
        ConfirmAndSet();
    });

    public void SubscribeStepInfoCloseNotification() => Await(Events.StepInfoClose, Advance);
}
