namespace Wendmoor.Saving;

/// <summary>The weight that each event adds towards the next automatic save. Pass these values to <see cref="SaveSynchronizer.MarkToSave"/>.</summary>
public static class SavePriorities
{
    /// <summary>Once the sum of the weights reaches this value, the next check saves the hospital.</summary>
    public const int SaveThreshold = 60;

    /// <summary>The number of seconds between two checks. This isn't a weight.</summary>
    public const int MinimumSaveInterval = 3;

    /// <summary>Added for each unit of a medicine that enters or leaves the player's stock.</summary>
    public const int MedicineManipulation = 2;

    public const int MedicineQueued = 10;
    public const int MedicineReady = 5;
    public const int ElixirSeeded = 3;
    public const int PlantationSeeded = 15;
    public const int PositiveEnergyManipulation = 5;
    public const int DiamondManipulation = 120;
    public const int CoinManipulation = 3;
    public const int TutorialStepCompleted = 8;
    public const int PlantationHelpManipulation = 10;
    public const int PharmacyOrderManipulation = 20;
    public const int ExpandHospital = 30;
    public const int BoosterAdded = 50;
    public const int DoctorPatientHealed = 5;
    public const int BedPatientHealed = 30;
    public const int VIPHealed = 100;
    public const int VIPArrived = 60;
    public const int DiagnoseQueued = 20;
    public const int DiagnoseCompleted = 20;
    public const int StorageUpgraded = 40;
    public const int RenovationStarted = 60;
    public const int BuildingPurchased = 40;
    public const int BuildingMoved = 5;
    public const int GameResumed = 40;
    public const int DailyQuest = 60;
}
