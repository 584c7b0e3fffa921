namespace Wendmoor.Saving;

/// <summary>Merges a scene's save into the record that all scenes share. Each scene writes to a copy, so that a failed save changes nothing.</summary>
public interface IOmniSceneSaveMerger
{
    /// <param name="sceneDataSave">The copy of the record to which the scene has written.</param>
    /// <returns>The merged record.</returns>
    Save MergeSave(Save sceneDataSave);

    /// <param name="save">The shared record as it was before the save.</param>
    void Initialize(Save save);
}

/// <summary>Merges a save of the hospital, which owns all fields except those of the maternity ward.</summary>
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

    /// <summary>Copies the fields that only the maternity ward changes.</summary>
    internal static void CopyMaternityFields(Save from, Save to)
    {
        (to.MaternitySaveDateTime, to.MaternityLevel, to.MaternityExperience) = (from.MaternitySaveDateTime, from.MaternityLevel, from.MaternityExperience);
        (to.MaternityClinicObjectsData, to.MaternityPatioObjectsData, to.UnlockedMaternityWardClinicAreas) =
            (from.MaternityClinicObjectsData, from.MaternityPatioObjectsData, from.UnlockedMaternityWardClinicAreas);
        (to.MaternityPatients, to.MaternityPatientCounter, to.MaternityIsFirstLoopCompleted) =
            (from.MaternityPatients, from.MaternityPatientCounter, from.MaternityIsFirstLoopCompleted);
        (to.MaternityTutorialStepTag, to.NurseRoom, to.SampleVariable) = (from.MaternityTutorialStepTag, from.NurseRoom, from.SampleVariable);
        (to.MaternityCustomization, to.ShowPaintBadgeMaternityClinic, to.BadgesToShowMaternity) =
            (from.MaternityCustomization, from.ShowPaintBadgeMaternityClinic, from.BadgesToShowMaternity);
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
        CopyShared(sceneDataSave, multiSceneSave);
        return multiSceneSave;
    }

    /// <summary>Copies the fields that only this building changes.</summary>
    protected abstract void CopyOwnFields(Save from, Save to);

    /// <summary>Copies the fields that all buildings share, such as money, medicines and receipts.</summary>
    static void CopyShared(Save from, Save to)
    {
        (to.CoinAmount, to.DiamondAmount, to.PositiveEnergyAmount) = (from.CoinAmount, from.DiamondAmount, from.PositiveEnergyAmount);
        (to.Elixirs, to.StoredItems, to.LaboratoryObjectsData, to.Booster) = (from.Elixirs, from.StoredItems, from.LaboratoryObjectsData, from.Booster);
        (to.Level, to.Experience, to.HospitalName, to.version) = (from.Level, from.Experience, from.HospitalName, from.version);
        (to.NotificationSettings, to.EverOpenedCrossPromotionPopup, to.CrossPromotionCompleted) =
            (from.NotificationSettings, from.EverOpenedCrossPromotionPopup, from.CrossPromotionCompleted);
        (to.PaidGifts, to.PaidCompensations, to.Receipts) = (from.PaidGifts, from.PaidCompensations, from.Receipts);
        // Quests, achievements, goals and reputation are shared, because the player can make progress with them in every building.
        (to.DailyQuest, to.Achievements, to.LevelGoals, to.ReputationAmounts) = (from.DailyQuest, from.Achievements, from.LevelGoals, from.ReputationAmounts);
        CopyPurchases(from, to);
    }

    /// <summary>
    /// Copies everything about purchases. The shop is open in all buildings, and something that was bought in one of them must not be sold or
    /// delivered again in another.
    /// </summary>
    static void CopyPurchases(Save from, Save to)
    {
        (to.StarterPackUsed, to.timedOfferEndDate, to.timedOfferPurchaseDate) = (from.StarterPackUsed, from.timedOfferEndDate, from.timedOfferPurchaseDate);
        (to.IAPPurchasesCount, to.IAPValentineCount, to.IAPEasterCount) = (from.IAPPurchasesCount, from.IAPValentineCount, from.IAPEasterCount);
        (to.IAPLabourDayCount, to.IAPCancerDayCount) = (from.IAPLabourDayCount, from.IAPCancerDayCount);
        (to.IAPBoughtLately, to.DiamondUsedLately, to.LastSuccessfulPurchase) = (from.IAPBoughtLately, from.DiamondUsedLately, from.LastSuccessfulPurchase);
        (to.CoinAmountFromIAP, to.DiamondAmountFromIAP) = (from.CoinAmountFromIAP, from.DiamondAmountFromIAP);
        (to.AdsWatched, to.AddAdsReward, to.AdType) = (from.AdsWatched, from.AddAdsReward, from.AdType);
        (to.LootBoxTransaction, to.AddLootBoxReward) = (from.LootBoxTransaction, from.AddLootBoxReward);
    }
}
