namespace Wendmoor.TutorialChain;

/// <summary>What a step waits for before it is shown.</summary>
public enum Condition
{
    NoCondition = 0, ExpAmountChanged, HospitalNamed, SetCurrentlyPointedMachine, SetTutorialArrow, FinishedBuilding, DrawerOpened,
    FirstPatientArriving, PatientCardIsOpen, PatientCardIsClosed,
    RuntimeStepInfoChanged = 10, Level2ReachedAndClosed, Level3ReachedAndClosed, Level4ReachedAndClosed, Level5ReachedAndClosed,
    Level6ReachedAndClosed, Level7ReachedAndClosed, Level8ReachedAndClosed, Level9ReachedAndClosed, Level10ReachedAndClosed,
    Level11ReachedAndClosedNonLinear = 20, Level12ReachedAndClosed, Level13ReachedAndClosedNonLinear, Level18ReachedAndClosed, MoveRotateRoomEnd,
    NOTVALIDANYMORE_PharmacyIsOpen, DontUse_TreatmentRoomNotBuilt, ObjectDoesNotExistOnLevel, KidsRoomUnlocked, KidPatientSpawned,
    DontUse_XRayDummyRemoved = 30, Level24ReachedAndClosed, Level14ReachedAndClosed, Level15ReachedAndClosed, Level16ReachedAndClosedNonLinear,
    Level23ReachedAndClosed, Level1ReachedAndClosed, FirstEmergencyPatientSpawned, SpawnFirstPatient, FirstPatientNearSignOfHospital,
    ExpandConditions = 40, DiagnoseSpawn, NotEnoughPanacea, FollowBob, MedicopterTookOff, VIPLeoReachedPosition, TreasurePopUpOpened,
    Level17ReachedAndClosed, Level19ReachedAndClosedNonLinear, VIPMedicopterStarted,
    VIPReachedBed = 50, VIPNotCured, HomeHospitalLoaded, PackageCollected, PatioNotCleared, WisePharmacyVisited, BoostersPopUpOpen, GiftReady,
    OpenWelcomePopUp, Level20ReachedAndClosedNonLinear,
    Level30ReachedAndClosedNonLinear = 60, Level42ReachedAndClosedNonLinear, EpidemyCompleted, SecondDiagnosticMachineOpen, TenPatioDecorations,
    TwentyProbeTables, Level16ReachedAndClosed, EpidemyStarting, Level10NewspaperClosed, Level10Wise1Closed,
    TreasureCollected = 70, BubbleBoyAvailable, VipFlyByStart, ShowDailyQuestAnimation, PushNotificationsDisabled, Level19ReachedAndClosed,
    Level20ReachedAndClosed, MicroscopeShow, Free, Level22ReachedAndClosedNonLinear,
    GlobalEventStarted = 80, ExpAmountChangedNonLinear, LevelGoalsActive, OnFirstVitaminesMakerPopupOpened, VitaminesMakerEmma1Closed,
    MaternityReadyToBeUnlocked, VitaminesDeliverd, EpidemyCenterBuilt, DailyRewardPopupOpenedAutomatically, CuredVipCountIsEnough,
    VipUpgradeTutorial1Closed = 90, VipUpgradeTutorial2Closed, VipUpgradeTutorial3Closed, VipUpgradeTutorial4Closed,
}
