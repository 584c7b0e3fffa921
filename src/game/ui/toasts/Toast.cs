namespace Wendmoor.SimpleUI;

/// <summary>The numbered toasts, which are short messages to the player. The key of each text is "TOAST/" followed by the number.</summary>
public enum Toast
{
    TooFewCoins = 0, TooFewDiamonds = 1, NoElixirForDoctor = 2, AllPatientsHaveElixirs = 3, LandComesLater = 4, LandNotAdjacent = 5,
    MachineQueueIsFull = 6, StorageIsFull = 9, TooLittlePanacea = 10, NothingToSell = 11, BedIsEmpty = 16, TileIsOccupied = 20,
    BlocksTheWay = 21, BedPatientsComeLater = 22, BelongsInClinic = 23, BelongsInLaboratory = 24, BelongsOnPatio = 25, OneBoosterAtATime = 27,
    NeedsXray = 28, NeedsLungTesting = 29, NeedsMri = 30, NeedsUltrasound = 31, NeedsLaser = 32, HospitalIsSaved = 33, HospitalIsNotSaved = 34,
    NoFilmNow = 36, GardenRowIsLocked = 37, TidyingComesLater = 38, AchievementsComeLater = 39,
    OnTheWayToExamination = 40, BuildingComesLater = 41, HospitalIsLiked = 42, HospitalIsUnliked = 43,
    TapAgainToSendHome = 44, StorageGrowsLater = 45, ComesSoon = 46, TankIsFull = 47, TankGrowsLater = 48, NoGerms = 52, NothingToPaint = 53,
    ShopIsClosed = 55, SignsComeLater = 56, PictureNotShown = 57, NoHelpNeeded = 58, MailboxComesLater = 59, HelpersThanked = 60,
    HallStaysFree = 200,
    ChooseGiftFirst = 63, GiftIsOnItsWay = 64, LastFilmToday = 65, HasAllVitamins = 66, OnlyInHospital = 68, MaternityIsClosed = 69,
}
