namespace Wendmoor.TutorialChain;

/// <summary>The event that ends a step of the tutorial.</summary>
public enum NotificationType
{
    None = 0, TutorialBegining, ShowTutorialsInputField, HideTutorialsInputField, SheetRemove, ObjectSelected, PanaceaCollected,
    BlueDoctorsOfficeAdded, BoughtWithDiamonds, BluePotionsCollected,
    ProductionStarted = 10, ElixirDelivered, CollectableCollected, QueueExtended, StaticObjectUpgraded, NotvalidObjectAdded, ObjectMoved,
    ResourceAmountChanged, NotEnoughCurrency, LevelUp,
    DiamondUsed = 20, PatientCured, Error, InGameEmmaHidden, ReceptionBuilt, DummyRemoved, DrawerOpened, FinishedBuilding,
    FirstEmergencyPatientReachedBed, FullscreenTutHidden,
    BlueSyrupCollected = 30, PatientCardOpened, PatientCardClosed, SyrupLabBuildingStarted, TapAnywhere, SyrupLabAdded, MedicineExistInStorage,
    PatientCuredInPatientCard, YellowDoctorsOfficeAdded, MoveRotateRoomStartChanging,
    StepInfoClose = 40, PharmacyOpened, PharmacyOffersClicked, PharmacyClosed, HospitalRoomsExpanded, GreenDoctorsOfficeAdded, KidsUIOpen,
    KidsUIClosed, KidArrivedToKidsRoom, ElixirMixerAdded,
    BlueSyrupProductionStarted = 50, DoctorRewardCollected, PatientZeroPopUpOpened, PatientZeroPopUpClosed, AmbulanceReachedHospital, KidsClicked,
    WiseHospitalLoaded, VIPTeaseMedicopter, XRayAdded, BlueSyrupExtractionCompleted,
    TreasurePopUpClosed = 60, EmergencyWardOpened, EmergencyWardClosed, DrawerClosed, VIPSpawned, PackageArrived, PackageClicked, PatioElementCleared,
    VipPopUpOpen, BoxPopUpOpen,
    PatioDecorationsAdded = 70, DiagnosePatientInBed, CloseWelcomePopUp, NewspaperRewardDiamond, NewspaperRewardExp, EpidemyClicked,
    Level10NewspaperClosed, Level10Wise1Closed, Level10WiseGiveBooster, TreasureClicked,
    BubbleBoyClicked = 80, VipFlyByEnd, DailyQuestPopUpClosed, DailyQuestPopUpOpen, MicroscopeGoodBacteriaAdded, MicroscopeClosed,
    BacteriaPatientInBed, OliviaLetterClosed, VitaminesMakerEmma1Closed, MaternityWardClicked,
    MaternityWardRenovate = 90, MaternityWardBuildEnd, MaternityReadyToBeUnlocked, WaitingRoomBlueOrchidAdded, LaborRoomBlueOrchidAdded,
    MotherReachedWaitingRoom, WaitingRoomWorkingClicked, MailBoxPopupClosed, PackageText, PillMakerAdded,
    BoosterPopupClosed = 100, ObjectivePanelOpened, ObjectivePanelClosed, PatientSentToXRay, FirstPlantPlanted, NotEnoughPanacea,
    PanaceaCollectorUpgraded, VipSpeedupPopupOpened, VipSpeedupPopupClosed, VIPPatientCured,
    VipUpgradeTutorial1Closed = 110, VipUpgradeTutorial2Closed, VipUpgradeTutorial3Closed, VipUpgradeTutorial4Closed, VipSpeedup0Closed, ReputationOpened,
}
