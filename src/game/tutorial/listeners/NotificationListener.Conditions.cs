using System.Globalization;
using static Wendmoor.TutorialChain.Condition;

namespace Wendmoor.TutorialChain;

// Which listener belongs to what a step waits for, and to what ends it.
public sealed partial class NotificationListener
{
    /// <summary>Listens for what a step waits for before it is shown.</summary>
    public void Subscribe(Condition condition)
    {
        // It is asked again at home.
        if (TutorialSystem.TutorialConductor.IsAway) return;
        if (LevelOf(condition) is var (level, comesAnyTime))
        {
            if (comesAnyTime) SubscribeLevelReachedAndClosedNonLinear(level); else SubscribeLevelReachedAndClosedNotification(level);
            return;
        }
        switch (condition)
        {
            case ExpAmountChanged: SubscribeExpAmountChangedNotification(); break;
            case HospitalNamed: SubscribeHospitalNamedNotification(); break;
            case SetCurrentlyPointedMachine: SubscribeSetCurrentlyPointedMachineNotification(); break;
            case SetTutorialArrow: SubscribeTutorialArrowSetNotification(); break;
            case FinishedBuilding: SubscribeFinishedBuildingNotification(); break;
            case DrawerOpened: SubscribeDrawerOpenedNotification(true); break;
            case FirstPatientArriving: SubscribeFirstPatientArrivingNotification(); break;
            case PatientCardIsOpen: SubscribePatientCardIsOpenNotification(); break;
            case PatientCardIsClosed: SubscribePatientCardIsClosedNotification(); break;
            case RuntimeStepInfoChanged: SubscribeRunTimeStepInfoChangedNotification(); break;
            case MoveRotateRoomEnd: SubscribeMoveRotateRoomEndNotification(); break;
            case ObjectDoesNotExistOnLevel: SubscribeObjectExistOnLeveldNotification(); break;
            case KidsRoomUnlocked: SubscribeKidsRoomUnlockedNotification(); break;
            case KidPatientSpawned: SubscribeKidPatientSpawnedNotification(); break;
            case FirstEmergencyPatientSpawned: SubscribeFirstEmergencyPatientSpawnedNotification(); break;
            case SpawnFirstPatient: SubscribeSpawnFirstPatientNotification(); break;
            case FirstPatientNearSignOfHospital: SubscribeFirstPatientNearSignOfHospitalNotification(); break;
            case ExpandConditions: SubscribeExpandConditionsNotification(); break;
            case NotEnoughPanacea: SubscribeNotEnoughPanaceaNotification(); break;
            case FollowBob: SubscribeFollowBobNotification(); break;
            case MedicopterTookOff: SubscribeMedicopterTookOffNotification(); break;
            case VIPLeoReachedPosition: SubscribeCharacterReachedDestinationNotification(); break;
            case TreasurePopUpOpened: SubscribeTreasurePopUpOpened(); break;
            case VIPMedicopterStarted: SubscribeVIPMedicopterStartedNotification(); break;
            case VIPReachedBed: SubscribeVIPReachedBedNotification(); break;
            case VIPNotCured: SubscribeVIPNotCuredNotification(); break;
            case HomeHospitalLoaded: SubscribeHomeHospitalLoaded(); break;
            case PackageCollected: SubscribePackageCollected(); break;
            case WisePharmacyVisited: SubscribeWisePharmacyVisited(); break;
            case BoostersPopUpOpen: SubscribeBoostersPopUpOpen(); break;
            case GiftReady: SubscribeGiftReady(); break;
            case OpenWelcomePopUp: SubscribeOpenWelcomePopUp(); break;
            case EpidemyCompleted: SubscribeEpidemyCompleted(); break;
            case SecondDiagnosticMachineOpen: SubscribeSecondDiagnosticMachineOpen(); break;
            case TenPatioDecorations: SubscribeTenPatioDecorations(); break;
            case TwentyProbeTables: SubscribeTwentyProbeTables(); break;
            case EpidemyStarting: SubscribeEpidemyStarting(); break;
            case Level10NewspaperClosed: SubscribeLevel10NewspaperClosedCond(); break;
            case Level10Wise1Closed: SubscribeLevel10WiseClosedCond(); break;
            case TreasureCollected: SubscribeTreasureCollected(); break;
            case BubbleBoyAvailable: SubscribeBubbleBoyAvailable(); break;
            case VipFlyByStart: SubscribeVipFlyByStart(); break;
            case ShowDailyQuestAnimation: SubscribeShowDailyQuestAnimation(); break;
            case PushNotificationsDisabled: SubscribePushNotificationsDisabled(); break;
            case MicroscopeShow: SubscribeMicroscopeShow(); break;
            case ExpAmountChangedNonLinear: SubscribeExpAmountChangedNonLinear(); break;
            case LevelGoalsActive: SubscribeLevelGoalsActive(); break;
            case OnFirstVitaminesMakerPopupOpened: SubscribeFirstVitaminesMakerPopupOpened(); break;
            case VitaminesMakerEmma1Closed: SubscribeVitaminesMakerEmma1ClosedCond(); break;
            case CuredVipCountIsEnough: SubscribeCuredVipCountIsEnough(); break;
            case EpidemyCenterBuilt: SubscribeEpidemyCenterBuilt(); break;
            case MaternityReadyToBeUnlocked: SubscribeToUnlockMaternity(); break;
            default: break;
        }
    }

    /// <summary>"Level12ReachedAndClosed" says which level it waits for.</summary>
    static (int Level, bool ComesAnyTime)? LevelOf(Condition condition)
    {
        const string before = "Level", after = "ReachedAndClosed";
        var name = condition.ToString();
        var end = name.IndexOf(after, StringComparison.Ordinal);
        return end > before.Length && int.TryParse(name.AsSpan(before.Length..end), CultureInfo.InvariantCulture, out var level)
            ? (level, !name.EndsWith(after, StringComparison.Ordinal)) : null;
    }

    /// <summary>Listens for what ends a step; <see cref="NotificationType.None"/> ends it at once.</summary>
    public void Subscribe(NotificationType ending)
    {
        switch (ending)
        {
            case NotificationType.None: Advance(); break;
            // The chain has jumped to nowhere, and stays there until somebody leads it on.
            case NotificationType.Error: break;
            case NotificationType.ShowTutorialsInputField: SubscribeShowTutorialsInputFieldNotification(); break;
            case NotificationType.HideTutorialsInputField: SubscribeHideTutorialsInputFieldNotification(); break;
            case NotificationType.SheetRemove: SubscribeSheetRemoveNotification(); break;
            case NotificationType.ObjectSelected: SubscribeObjectSelectedNotification(); break;
            case NotificationType.PanaceaCollected: SubscribePanaceaCollectedNotification(); break;
            case NotificationType.BlueDoctorsOfficeAdded: SubscribeBlueDoctorOfficeNotification(); break;
            case NotificationType.BoughtWithDiamonds: SubscribeBoughtWithDiamondsNotification(); break;
            case NotificationType.BluePotionsCollected: SubscribeBluePotionsCollectedNotification(); break;
            case NotificationType.ProductionStarted: SubscribeProductionStartedNotification(); break;
            case NotificationType.ElixirDelivered: SubscribeElixirDeliveredNotification(); break;
            case NotificationType.CollectableCollected: SubscribeCollectableCollectedNotification(); break;
            case NotificationType.QueueExtended: SubscribeQueueExtendedNotification(); break;
            case NotificationType.StaticObjectUpgraded: SubscribeStaticObjectUpgradedNotification(); break;
            case NotificationType.PatientCured: SubscribePatientCuredNotification(); break;
            case NotificationType.InGameEmmaHidden: SubscribeInGameEmmaHiddenNotification(); break;
            case NotificationType.ReceptionBuilt: SubscribeReceptionBuiltdNotification(); break;
            case NotificationType.DummyRemoved: SubscribeDummyRemovedNotification(); break;
            case NotificationType.DrawerOpened: SubscribeDrawerOpenedNotification(false); break;
            case NotificationType.FinishedBuilding: SubscribeFinishedBuildingNotification(); break;
            case NotificationType.FirstEmergencyPatientReachedBed: SubscribeFirstEmergencyPatientReachedBedNotification(); break;
            case NotificationType.FullscreenTutHidden: SubscribeFullscreenTutHiddenNotification(); break;
            case NotificationType.BlueSyrupCollected: SubscribeBlueSyrupCollected(); break;
            case NotificationType.PatientCardOpened: SubscribePatientCardOpenedNotification(); break;
            case NotificationType.PatientCardClosed: SubscribePatientCardClosedNotification(); break;
            case NotificationType.TapAnywhere: SubscribeTapAnywhereNotification(); break;
            case NotificationType.SyrupLabAdded: SubscribeSyrupLabAddedNotification(); break;
            case NotificationType.MedicineExistInStorage: SubscribeMedicineExistInStorageNotification(); break;
            case NotificationType.PatientCuredInPatientCard: SubscribePatientCuredInPatientCardNotification(); break;
            case NotificationType.YellowDoctorsOfficeAdded: SubscribeYellowDoctorOfficeNotification(); break;
            case NotificationType.MoveRotateRoomStartChanging: SubscribeMoveRotateRoomStartChangingNotification(); break;
            case NotificationType.StepInfoClose: SubscribeStepInfoCloseNotification(); break;
            case NotificationType.PharmacyOpened: SubscribePharmacyOpenedNotification(); break;
            case NotificationType.PharmacyOffersClicked: SubscribePharmacyOffersClickedNotification(); break;
            case NotificationType.PharmacyClosed: SubscribePharmacyClosedNotification(); break;
            case NotificationType.HospitalRoomsExpanded: SubscribeHospitalRoomsExpandedNotification(); break;
            case NotificationType.GreenDoctorsOfficeAdded: SubscribeGreenDoctorOfficeAddedNotification(); break;
            case NotificationType.KidsUIOpen: SubscribeKidsUIOpenNotification(); break;
            case NotificationType.KidsUIClosed: SubscribeKidsUIClosedNotification(); break;
            case NotificationType.KidArrivedToKidsRoom: SubscribeKidArrivedToKidsRoomNotification(); break;
            case NotificationType.ElixirMixerAdded: SubscribeElixirMixerAddedNotification(); break;
            case NotificationType.BlueSyrupProductionStarted: SubscribeBlueSyrupProductionStartedNotification(); break;
            case NotificationType.DoctorRewardCollected: SubscribeDoctorRewardCollectedNotification(); break;
            case NotificationType.PatientZeroPopUpOpened: SubscribePatientZeroOpenedNotification(); break;
            case NotificationType.PatientZeroPopUpClosed: SubscribePatientZeroClosedNotification(); break;
            case NotificationType.AmbulanceReachedHospital: SubscribeAmbulanceReachedHospitalNotification(); break;
            case NotificationType.KidsClicked: SubscribeKidsClickedNotification(); break;
            case NotificationType.WiseHospitalLoaded: SubscribeWiseHospitalLoadedNotification(); break;
            case NotificationType.VIPTeaseMedicopter: SubscribeVIPTeaseMedicopterNotification(); break;
            case NotificationType.XRayAdded: SubscribeXRayNotificatoin(); break;
            case NotificationType.BlueSyrupExtractionCompleted: SubscribeBlueSyrupExtractionCompleted(); break;
            case NotificationType.TreasurePopUpClosed: SubscribeTreasurePopUpClosed(); break;
            case NotificationType.DrawerClosed: SubscribeDrawerClosedNotification(); break;
            case NotificationType.VIPSpawned: SubscribeVIPSpawnedNotification(); break;
            case NotificationType.PackageArrived: SubscribePackageArrived(); break;
            case NotificationType.PackageClicked: SubscribePackageClicked(); break;
            case NotificationType.PatioElementCleared: SubscribePatioElementCleared(); break;
            case NotificationType.VipPopUpOpen: SubscribeVipPopUpOpen(); break;
            case NotificationType.BoxPopUpOpen: SubscribeBoxPopUpClosed(); break;
            case NotificationType.PatioDecorationsAdded: SubscribePatioDecorationsAdded(); break;
            case NotificationType.DiagnosePatientInBed: SubscribeDiagnosePatientReachedBedNotification(); break;
            case NotificationType.CloseWelcomePopUp: SubscribeCloseWelcomePopUp(); break;
            case NotificationType.EpidemyClicked: SubscribeEpidemyClicked(); break;
            case NotificationType.TreasureClicked: SubscribeTreasureClicked(); break;
            case NotificationType.BubbleBoyClicked: SubscribeBubbleBoyClicked(); break;
            case NotificationType.VipFlyByEnd: SubscribeVipFlyByEnd(); break;
            case NotificationType.DailyQuestPopUpClosed: SubscribeDailyQuestPopUpClosed(); break;
            case NotificationType.DailyQuestPopUpOpen: SubscribeDailyQuestPopUpOpen(); break;
            case NotificationType.MicroscopeGoodBacteriaAdded: SubscribeMicroscopeGoodBacteriaAdded(); break;
            case NotificationType.MicroscopeClosed: SubscribeMicroscopeClosed(); break;
            case NotificationType.BacteriaPatientInBed: SubscribeBacteriaPatientReachedBedNotification(); break;
            case NotificationType.OliviaLetterClosed: SubscribeOliviaLetterClosed(); break;
            case NotificationType.MailBoxPopupClosed: SubscribeMailBoxPopupClosed(); break;
            case NotificationType.PackageText: SubscribePackageText(); break;
            case NotificationType.PillMakerAdded: SubscribePillMakerAdded(); break;
            case NotificationType.BoosterPopupClosed: SubscribeBoosterPopupClosed(); break;
            case NotificationType.ObjectivePanelOpened: SubscribeObjectivePanelOpened(); break;
            case NotificationType.ObjectivePanelClosed: SubscribeObjectivePanelClosed(); break;
            case NotificationType.PatientSentToXRay: SubscribePatientSentToXRay(); break;
            case NotificationType.FirstPlantPlanted: SubscribeFirstPlantPlanted(); break;
            case NotificationType.PanaceaCollectorUpgraded: SubscribePanaceaCollectorUpgraded(); break;
            case NotificationType.VipSpeedupPopupOpened: SubscribeVipSpeedupPopupOpened(); break;
            case NotificationType.VipSpeedupPopupClosed: SubscribeVipSpeedupPopupClosed(); break;
            case NotificationType.VipSpeedup0Closed: SubscribeVipSpeedup0Closed(); break;
            case NotificationType.NotEnoughPanacea: SubscribeNotEnoughPanaceaNotification(); break;
            case NotificationType.MaternityWardClicked: SubscribeMaternityWardObjectCliked(); break;
            case NotificationType.MaternityWardRenovate: SubscribeMaternityWardRenovate(); break;
            case NotificationType.MaternityWardBuildEnd: SubscribeMaternityWardBuildEnd(); break;
            case NotificationType.WaitingRoomBlueOrchidAdded: SubscribeWaitingRoomBlueOrchidNotification(); break;
            case NotificationType.LaborRoomBlueOrchidAdded: SubscribeLaborRoomBlueOrchidNotification(); break;
            case NotificationType.MotherReachedWaitingRoom: SubscribeMotherReachedWaitingRoomNotification(); break;
            case NotificationType.WaitingRoomWorkingClicked: SubscribeWaitingRoomWorkingClickedNotification(); break;
            default: throw new InvalidDataException($"A step of the tutorial can't end with {ending}: nothing listens for that.");
        }
    }
}
