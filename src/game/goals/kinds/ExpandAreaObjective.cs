namespace Wendmoor.Goals;

/// <summary>A goal to buy land for the hospital or the laboratory.</summary>
sealed class ExpandAreaObjective(ObjectivesSynchronizer list) : Objective(list)
{
    // How much of the land must be in use before a goal asks the player to buy one more piece, or two.
    const float OnePlotThreshold = 0.8f, TwoPlotsThreshold = 0.9f;

    HospitalArea area = HospitalArea.Hospital;

    public HospitalArea Area => area;

    protected override void SubscribeToReports() => Subscribe(ObjectiveNotificationCenter.Instance.ExpandAreaObjectiveUpdate, OnAreaBought);

    void OnAreaBought(ObjectiveExpandAreaEventArgs bought)
    {
        if (bought.area == area || bought.area == HospitalArea.Clinic && area == HospitalArea.Hospital) UpdateObjective(bought.amount);
    }

    /// <summary>Returns the area whose land counts towards a goal. Goals refer to the land of the clinic as "Hospital".</summary>
    static HospitalArea GetLandArea(HospitalArea area) => area == HospitalArea.Hospital ? HospitalArea.Clinic : area;

    protected override bool IsAlreadyReached => HospitalAreasMapController.HospitalMap?.GetAreaToBuyCounter(GetLandArea(area)) == 0;

    public override void ValidateGoal()
    {
        if (IsAlreadyReached) CompleteGoal();
    }

    protected override int? PickParametersAndAmount()
    {
        if (HospitalAreasMapController.HospitalMap is not { } map || GetUsedShare(HospitalArea.Laboratory) is not { } laboratory
            || GetUsedShare(HospitalArea.Clinic) is not { } clinic) return null;
        (area, var usedShare) = laboratory >= clinic ? (HospitalArea.Laboratory, laboratory) : (HospitalArea.Hospital, clinic);
        var plotsForSale = map.GetAreaToBuyCounter(GetLandArea(area));
        return usedShare <= OnePlotThreshold || plotsForSale == 0 ? null : usedShare > TwoPlotsThreshold && plotsForSale >= 2 ? 2 : 1;

        float? GetUsedShare(HospitalArea land) =>
            map.GetAllRotatableObjectSizeFromArea(land) is var used and > 0 && map.GetAreaSize(land) is var all and > 0 ? (float)used / all : null;
    }

    string TextKeySuffix => area == HospitalArea.Laboratory ? "EXPAND_LAB" : "EXPAND_HOSPITAL";

    public override string GetDescription() => Texts.Get($"LEVEL_GOAL_SYSTEM/TO_DO_{TextKeySuffix}");
    public override string GetInfoDescription() => Texts.Get($"LEVEL_GOAL_SYSTEM/TO_DO_INFO_{TextKeySuffix}");

    protected override IEnumerable<object?> Parameters => [area];
    protected override bool TryReadParameters(string[] parameters) =>
        SaveText.TryParse(parameters.FirstOrDefault(), out area) && area is HospitalArea.Hospital or HospitalArea.Laboratory;
}
