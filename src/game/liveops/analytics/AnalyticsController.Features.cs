using System.Globalization;
using Wendmoor.Events;

namespace Wendmoor.LiveOps;

// Events of features such as the epidemic centre and the bubble game, and of the program itself.
public sealed partial class AnalyticsController
{
    /// <param name="medicine">Null if another player completed the package.</param>
    public void ReportEpidemyPackageComplete(bool isHelp, int coinReward, int expReward, bool isHelpRequested, int medicineAmount, MedicineRef? medicine) =>
        ReportEvent("epidemypackage", new()
        {
            ["coinReward"] = coinReward,
            ["expReward"] = expReward,
            ["isHelp"] = isHelp,
            ["isHelpRequested"] = isHelpRequested,
            ["medicineAmount"] = medicineAmount,
            ["medicineType"] = medicine?.type ?? MedicineType.Fake,
            ["medicineIndex"] = medicine?.id ?? 1,
        });

    /// <param name="isComplete">Whether all packages were delivered. If false, the time ran out.</param>
    public void ReportEpidemyFinished(bool isComplete) => ReportEvent("epidemyfinished", new() { ["isComplete"] = isComplete });

    public void ReportTreatmentHelpRequest(long patientID, IReadOnlyCollection<MedicineAmount>? MedicinesGoals) =>
        ReportTreatmentHelp("treatmentHelpRequest", patientID, MedicinesGoals);

    public void ReportDonateTreatmentHelp(long patientID, IReadOnlyCollection<MedicineAmount>? treatmentHelpCure) =>
        ReportTreatmentHelp("treatmentHelpDonate", patientID, treatmentHelpCure);

    void ReportTreatmentHelp(string eventName, long patientID, IReadOnlyCollection<MedicineAmount>? medicines)
    {
        var parameters = new EventParameters { ["patientId"] = patientID.ToString(CultureInfo.InvariantCulture) };
        if (medicines is { Count: > 0 })
            parameters["medicines"] = string.Join('!', medicines.Select(each => $"{each.medicine.Entry.Name}^{each.amount}"));
        ReportEvent(eventName, parameters);
    }

    public void ReportPlayerGlobalEventContribution(string eventID, int contribution) =>
        ReportEvent("globalEvent", new() { ["globalEventID"] = eventID, ["playerContribution"] = contribution });

    public void ReportEventOpened(GameEventType eventType, string eventTitle, string startTime, string endTime) => ReportEvent("eventopened", new()
    {
        ["eventType"] = eventType,
        ["eventTitle"] = eventTitle,
        ["startTime"] = startTime,
        ["endTime"] = endTime,
    });

    /// <param name="index">The bubble's place in the popping order, from 1. Only used for <see cref="AnalyticsBubbleBoyAction.PopMore"/>.</param>
    public void ReportBubbleBoy(AnalyticsBubbleBoyAction actionType, bool isFree, int entryFee, int index, int coinCost, int diamondCost)
    {
        var parameters = new EventParameters
        {
            ["actionType"] = actionType.ToString(),
            ["isFree"] = isFree,
            ["entryFee"] = entryFee,
            ["coinCost"] = coinCost,
            ["diamondCost"] = diamondCost,
        };
        if (actionType is AnalyticsBubbleBoyAction.PopMore) parameters["index"] = index;
        ReportEvent("bubbleboy", parameters);
    }

    /// <param name="isWise">Whether the chest was in the hospital of Dr Wise, a friend whom every player has.</param>
    public void ReportTreasure(bool isVisiting, bool isWise) => ReportEvent("treasure", new() { ["isVisiting"] = isVisiting, ["isWise"] = isWise });

    /// <param name="loadingTime">Seconds since the game was last started.</param>
    public void ReportLoadingProcess(AnalyticsLoadingStep loadingStep, int loadingTime) =>
        ReportEvent("loading", new() { ["loadingStep"] = loadingStep.ToString(), ["loadingTime"] = loadingTime });

    public void ReportChangeScene(bool sourceFromButton, string targetMapName) => ReportEvent("mapChange", new()
    {
        ["targetMapName"] = targetMapName,
        ["mapChangePoint"] = sourceFromButton ? "mapChangeButton" : "mapChangeBuilding",
    });

    public void ReportLocalNotificationOpened(string? tag) =>
        ReportEvent("localnotif", new() { ["actionType"] = "Open", ["notifTag"] = string.IsNullOrEmpty(tag) ? "empty" : tag });

    public void ReportLocalNotificationShown(string? tag) =>
        ReportEvent("localnotif", new() { ["actionType"] = "Show", ["tag"] = string.IsNullOrEmpty(tag) ? "empty" : tag });

    public void ReportShowAd(AdsController.AdType adType) => ReportEvent("AD", new() { ["AD"] = adType });

    public void ReportCrossPromotionOpenPopup() => ReportCrossPromotion("popup_viewed");
    public void ReportCrossPromotionOpenStore() => ReportCrossPromotion("store_visited");
    public void ReportCrossPromotionConversion() => ReportCrossPromotion("converted");

    void ReportCrossPromotion(string state) => ReportEvent("cross_promotion_state", new() { ["cross_promotion_state"] = state });
}
