namespace Wendmoor.Progress;

/// <summary>One of the three tasks of a day's quest.</summary>
public abstract partial class DailyTask
{
    /// <summary>What the player has to do. Saved by name.</summary>
    public enum DailyTaskType
    {
        Default = 0,
        CureVips = 1,
        CureChildern = 2,
        DiagnosePatients = 3,
        UseShovels = 4,
        HelpInMedicinalGardens = 5,
        HelpWithAntiEpidemicCentres = 6,
        CompleteAntiEpidemicBoxes = 7,
        VisitOtherHospitals = 8,
        TapTheDear = 9,
        PatientTalk = 10,
        SellInThePharmacy = 11,
        RotateDecorations = 12,
        ReadAboutYourDoctorsAndNurses = 14,
        FindTreasureChestsWhenVisiting = 15,
        FindTreasureChests = 16,
        LikeOtherHospitals = 18,
        PlayTheBubbleBoyGame = 19,
        DiscardPatients = 20,
        CurePatientsForGivenDoctor = 21,
        TreatmentRoomPatients = 22,
        ConnectToFacebook = 23,
        BuyInPharmacy = 24,
        CourierPackage = 25,
        TapOnAddBillboard = 26,
        TapOnCampFire = 27,
        TapOnAPatient = 28,
        CollectGifts = 29,
        UnlockDailyQuests = 30,
        BlueBirdHunting = 31,
        PatientLikesAndDislikes = 32,
        WhoAreTheVips = 33,
        PatientCardSwoosh = 34,
        WhatsNext = 35,
        UseABooster = 36,
        DoctorWiseTreasure = 37,
        BuyGoods = 39,
        AskForHelp = 40,
        LevelUp = 41,
        PreventBacteriaSpread = 42,
    }
}
