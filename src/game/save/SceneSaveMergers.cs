namespace Wendmoor.Saving;

/// <summary>Merges a scene's save into the record that all scenes share. Each scene writes to a copy, so that a failed save changes nothing.</summary>
public interface IOmniSceneSaveMerger
{
    /// <param name="sceneDataSave">A copy of the record with the scene's latest changes.</param>
    Save MergeSave(Save sceneDataSave);

    /// <param name="save">The shared record as it was before the save.</param>
    void Initialize(Save save);
}

/// <summary>Merges a save of the hospital. Only the fields of the maternity ward are taken from the shared record.</summary>
public sealed class HospitalSceneSaveMerger : IOmniSceneSaveMerger
{
    Save maternitySaveData = null!;

    public void Initialize(Save save) => maternitySaveData = save;

    public Save MergeSave(Save save)
    {
        MaternitySceneSaveMerger.CopyMaternityFields(maternitySaveData, save);
        return save;
    }
}

/// <summary>Merges a save of the maternity ward, which has fields of its own and shares others with the hospital, such as money and medicines.</summary>
public sealed class MaternitySceneSaveMerger : SecondarySceneSaveMerger
{
    protected override void CopyOwnFields(Save from, Save to) => CopyMaternityFields(from, to);

    internal static void CopyMaternityFields(Save from, Save to)
    {
        to.MaternitySaveDateTime = from.MaternitySaveDateTime;
        to.MaternityLevel = from.MaternityLevel;
        to.MaternityExperience = from.MaternityExperience;
        to.MaternityClinicObjectsData = from.MaternityClinicObjectsData;
        to.MaternityPatioObjectsData = from.MaternityPatioObjectsData;
        to.UnlockedMaternityWardClinicAreas = from.UnlockedMaternityWardClinicAreas;
        to.MaternityPatients = from.MaternityPatients;
        to.MaternityPatientCounter = from.MaternityPatientCounter;
        to.MaternityIsFirstLoopCompleted = from.MaternityIsFirstLoopCompleted;
        to.MaternityTutorialStepTag = from.MaternityTutorialStepTag;
        to.NurseRoom = from.NurseRoom;
        to.SampleVariable = from.SampleVariable;
        to.MaternityCustomization = from.MaternityCustomization;
        to.ShowPaintBadgeMaternityClinic = from.ShowPaintBadgeMaternityClinic;
        to.BadgesToShowMaternity = from.BadgesToShowMaternity;
    }
}

/// <summary>
/// Merges a save of any building other than the hospital, such as the maternity ward. Copies the fields that belong to this building, and those
/// that all buildings share.
/// </summary>
public abstract class SecondarySceneSaveMerger : IOmniSceneSaveMerger
{
    Save multiSceneSave = null!;

    public void Initialize(Save save) => multiSceneSave = save;

    public Save MergeSave(Save sceneDataSave)
    {
        CopyOwnFields(sceneDataSave, multiSceneSave);
        CopySharedFields(sceneDataSave, multiSceneSave);
        return multiSceneSave;
    }

    /// <summary>Copies the fields that belong to the building whose save is merged.</summary>
    protected abstract void CopyOwnFields(Save from, Save to);

    static void CopySharedFields(Save from, Save to)
    {
        to.CoinAmount = from.CoinAmount;
        to.DiamondAmount = from.DiamondAmount;
        to.PositiveEnergyAmount = from.PositiveEnergyAmount;
        to.Elixirs = from.Elixirs;
        to.StoredItems = from.StoredItems;
        to.LaboratoryObjectsData = from.LaboratoryObjectsData;
        to.Booster = from.Booster;
        to.Level = from.Level;
        to.Experience = from.Experience;
        to.HospitalName = from.HospitalName;
        to.version = from.version;
        to.NotificationSettings = from.NotificationSettings;
        to.EverOpenedCrossPromotionPopup = from.EverOpenedCrossPromotionPopup;
        to.CrossPromotionCompleted = from.CrossPromotionCompleted;
        to.PaidGifts = from.PaidGifts;
        to.PaidCompensations = from.PaidCompensations;
        to.Receipts = from.Receipts;
        // Quests, achievements, goals and reputation are shared, because the player can make progress with them in every building.
        to.DailyQuest = from.DailyQuest;
        to.Achievements = from.Achievements;
        to.LevelGoals = from.LevelGoals;
        to.ReputationAmounts = from.ReputationAmounts;
        CopyPurchases(from, to);
    }

    /// <summary>
    /// Copies information about purchases. The shop is open in all buildings, and something that was bought in one of them must not be sold or
    /// delivered again in another.
    /// </summary>
    static void CopyPurchases(Save from, Save to)
    {
        to.StarterPackUsed = from.StarterPackUsed;
        to.timedOfferEndDate = from.timedOfferEndDate;
        to.timedOfferPurchaseDate = from.timedOfferPurchaseDate;
        to.IAPPurchasesCount = from.IAPPurchasesCount;
        to.IAPValentineCount = from.IAPValentineCount;
        to.IAPEasterCount = from.IAPEasterCount;
        to.IAPLabourDayCount = from.IAPLabourDayCount;
        to.IAPCancerDayCount = from.IAPCancerDayCount;
        to.IAPBoughtLately = from.IAPBoughtLately;
        to.DiamondUsedLately = from.DiamondUsedLately;
        to.LastSuccessfulPurchase = from.LastSuccessfulPurchase;
        to.CoinAmountFromIAP = from.CoinAmountFromIAP;
        to.DiamondAmountFromIAP = from.DiamondAmountFromIAP;
        to.AdsWatched = from.AdsWatched;
        to.AddAdsReward = from.AddAdsReward;
        to.AdType = from.AdType;
        to.LootBoxTransaction = from.LootBoxTransaction;
        to.AddLootBoxReward = from.AddLootBoxReward;
    }
}
