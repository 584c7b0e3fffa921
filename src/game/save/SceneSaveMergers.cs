namespace Wendmoor.Saving;

/// <summary>
/// Joins what one house has written with the record that both share. Each writes into a copy, so a save that fails half way has changed
/// nothing, and neither can touch what is the other's.
/// </summary>
public interface IOmniSceneSaveMerger
{
    /// <param name="sceneDataSave">The copy, with all that the scene has written.</param>
    /// <returns>The record of both.</returns>
    Save MergeSave(Save sceneDataSave);

    /// <param name="save">As it was before.</param>
    void Initialize(Save save);
}

/// <summary>The hospital owns everything but the ward's part, which stays as it was.</summary>
public sealed class HospitalSceneSaveMerger : IOmniSceneSaveMerger
{
    Save maternitySaveData = null!;

    public void Initialize(Save save) => maternitySaveData = save;

    public Save MergeSave(Save save)
    {
        MaternitySceneSaveMerger.CopyOwn(maternitySaveData, save);
        return save;
    }
}

/// <summary>The ward owns its part, and shares money, stock and stores with the hospital.</summary>
public sealed class MaternitySceneSaveMerger : FurtherHouseSaveMerger
{
    protected override void TakeOwn(Save from, Save to) => CopyOwn(from, to);

    /// <summary>What only the ward ever changes.</summary>
    internal static void CopyOwn(Save from, Save to)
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

/// <summary>A house beside the hospital: what is its own, and what the player has in all of them. Nobody else writes the former.</summary>
public abstract class FurtherHouseSaveMerger : IOmniSceneSaveMerger
{
    Save multiSceneSave = null!;

    public void Initialize(Save save) => multiSceneSave = save;

    public Save MergeSave(Save sceneDataSave)
    {
        TakeOwn(sceneDataSave, multiSceneSave);
        CopyShared(sceneDataSave, multiSceneSave);
        return multiSceneSave;
    }

    /// <summary>What only this house ever changes.</summary>
    protected abstract void TakeOwn(Save from, Save to);

    /// <summary>What the player has in all houses, and the receipts of what was paid.</summary>
    static void CopyShared(Save from, Save to)
    {
        (to.CoinAmount, to.DiamondAmount, to.PositiveEnergyAmount) = (from.CoinAmount, from.DiamondAmount, from.PositiveEnergyAmount);
        (to.Elixirs, to.StoredItems, to.LaboratoryObjectsData, to.Booster) = (from.Elixirs, from.StoredItems, from.LaboratoryObjectsData, from.Booster);
        (to.Level, to.Experience, to.HospitalName, to.version) = (from.Level, from.Experience, from.HospitalName, from.version);
        (to.NotificationSettings, to.EverOpenedCrossPromotionPopup, to.CrossPromotionCompleted) =
            (from.NotificationSettings, from.EverOpenedCrossPromotionPopup, from.CrossPromotionCompleted);
        (to.PaidGifts, to.PaidCompensations, to.Receipts) = (from.PaidGifts, from.PaidCompensations, from.Receipts);
        // What the player does counts wherever it is done.
        (to.DailyQuest, to.Achievements, to.LevelGoals, to.ReputationAmounts) = (from.DailyQuest, from.Achievements, from.LevelGoals, from.ReputationAmounts);
        CopyPurchases(from, to);
    }

    /// <summary>The shop is open in both: what was bought once must not be sold, nor given, a second time in the other house.</summary>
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
