using Wendmoor.Platform.Services;

namespace Wendmoor.LiveOps;

public sealed partial class AnalyticsController
{
    public void ReportFunnel(string funnelName, int stepNumber, string stepName) => ReportEvent("funnel", new()
    {
        ["funnelName"] = funnelName,
        ["stepNumber"] = stepNumber,
        ["stepName"] = stepName,
    });

    public void ReportBuyShopOffer(BaseAnalyticParams? data)
    {
        if (data?.GetParams() is { Count: > 0 } parameters) ReportEvent("buyShopOffer", parameters);
    }

    public void ReportTimedOfferPurchased(int timeSinceStart, int timeRemaining) => ReportEvent("timedoffer", new()
    {
        ["timeSinceStart"] = timeSinceStart,
        ["timeRemaining"] = timeRemaining,
    });

    public void ReportFirstPurchase(string product) => ReportEvent("firstpurchase", new() { ["product"] = product });

    /// <summary>Reports the result of a purchase for real money.</summary>
    /// <param name="transaction">The ID that the store has given the transaction.</param>
    public void ReportIAPTransaction(IAPResult result, StoreProduct product, string? transaction = null)
    {
        DeltaDNAController.instance.ReportTransactionIAP(result, product);
        AppsFlyerController.ReportTransactionIAP(result, product, transaction);
    }

    /// <summary>Reports currency or goods that the player has gained or spent. These reports are collected and sent together.</summary>
    public void ReportInGameItem(EconomyAction actionType, ResourceType resourceType, EconomySource source, int amount,
        MedicineType medType = default, int medIndex = 0, int boosterId = 0, string? buildingTag = null)
    {
        var economy = DeltaDNAController.instance;
        if (resourceType is ResourceType.Booster) economy.ReportInGameItem(actionType, source, amount, boosterId);
        else if (resourceType is ResourceType.Medicine) economy.ReportInGameItem(actionType, source, amount, medType, medIndex);
        else economy.ReportInGameItem(actionType, resourceType, source, amount, buildingTag);
    }

    /// <param name="wasMissingCoins">Whether the player was short of coins before the purchase. Only used for new buildings.</param>
    /// <param name="buildingLevel">Only used for upgrades.</param>
    public void ReportBuilding(AnalyticsBuildingAction actionType, string buildingTag, HospitalArea area = default,
        bool isDecoration = false, bool wasMissingCoins = false, int buildingLevel = 0)
    {
        var parameters = new EventParameters { ["actionType"] = actionType.ToString(), ["buildingTag"] = buildingTag };
        if (actionType is AnalyticsBuildingAction.Upgrade) parameters["buildingLevel"] = buildingLevel;
        else
        {
            if (actionType is AnalyticsBuildingAction.Build) parameters["wasMissingCoins"] = wasMissingCoins;
            parameters["area"] = area.ToString();
            parameters["isDecoration"] = isDecoration;
        }
        ReportEvent("building", parameters);
    }

    /// <param name="actionType">"renovateStart" or "unwrap".</param>
    public void ReportRenovate(string actionType, string buildingTag) => ReportEvent("renovate", new()
    {
        ["actionType"] = actionType,
        ["buildingTag"] = buildingTag,
    });

    public void ReportFloorColored(string colorTag, HospitalArea area)
    {
        Log.Info($"ReportFloorColored to {colorTag}, area = {area}");
        ReportEvent("floorColored", new() { ["colorTag"] = colorTag, ["area"] = area.ToString() });
    }

    public void ReportHospitalNameInitialised(string oldName, string newName) =>
        ReportEvent("nameinit", new() { ["oldName"] = oldName, ["newName"] = newName });

    public void ReportHospitalNameChanged(string oldName, string newName) =>
        ReportEvent("namechange", new() { ["oldName"] = oldName, ["newName"] = newName });

    public void ReportMastershipGain(string buildingMastered, bool mastershipViaDiamonds, int mastershipLevel) => ReportEvent("mastership", new()
    {
        ["buildingName"] = buildingMastered,
        ["speedUpUsed"] = mastershipViaDiamonds,
        ["mastershipLevel"] = mastershipLevel,
    });

    /// <param name="facilityName">"VipWard" or "VipHelipad".</param>
    public void ReportFacilityUpgrade(string facilityName, int gamestateLevel, int masteryLevel, int totalProgress) =>
        ReportEvent(facilityName + "Upgrade", new()
        {
            ["gamestateLevel"] = gamestateLevel,
            ["mastershipLevel"] = masteryLevel,
            ["totalProgress"] = totalProgress,
        });

    public void ReportSpeedUpMedicineForAdd(MedicineRef medicine) =>
        ReportEvent("medicineSpeedUpForAd", new() { ["speedUpMedicine"] = $"{medicine.type} {medicine.id}" });
}
