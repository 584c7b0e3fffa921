namespace Wendmoor.Goals;

/// <summary>A goal to buy land for the hospital or the laboratory.</summary>
sealed class ExpandAreaObjective(ObjectivesSynchronizer list) : Objective(list)
{
    // How much of the land must be in use before a goal asks the player to buy one more piece (Full) or two (Crowded).
    const float Full = 0.8f, Crowded = 0.9f;

    HospitalArea area = HospitalArea.Hospital;

    public HospitalArea Area => area;

    protected override void Listen() => Subscribe(ObjectiveNotificationCenter.Instance.ExpandAreaObjectiveUpdate, Count);

    void Count(ObjectiveExpandAreaEventArgs bought)
    {
        if (bought.area == area || bought.area == HospitalArea.Clinic && area == HospitalArea.Hospital) UpdateObjective(bought.amount);
    }

    /// <summary>Returns the area whose land counts towards a goal. Goals refer to the land of the clinic as "Hospital".</summary>
    static HospitalArea LandOf(HospitalArea area) => area == HospitalArea.Hospital ? HospitalArea.Clinic : area;

    protected override bool IsDoneAlready => HospitalAreasMapController.HospitalMap?.GetAreaToBuyCounter(LandOf(area)) == 0;

    public override void ValidateGoal()
    {
        if (IsDoneAlready) CompleteGoal();
    }

    protected override int? PickParameters()
    {
        if (HospitalAreasMapController.HospitalMap is not { } map || Taken(HospitalArea.Laboratory) is not { } laboratory
            || Taken(HospitalArea.Clinic) is not { } clinic) return null;
        (area, var taken) = laboratory >= clinic ? (HospitalArea.Laboratory, laboratory) : (HospitalArea.Hospital, clinic);
        var forSale = map.GetAreaToBuyCounter(LandOf(area));
        return taken <= Full || forSale == 0 ? null : taken > Crowded && forSale >= 2 ? 2 : 1;

        float? Taken(HospitalArea land) =>
            map.GetAllRotatableObjectSizeFromArea(land) is var used and > 0 && map.GetAreaSize(land) is var all and > 0 ? (float)used / all : null;
    }

    string Key => area == HospitalArea.Laboratory ? "EXPAND_LAB" : "EXPAND_HOSPITAL";

    public override string GetDescription() => Texts.Get($"LEVEL_GOAL_SYSTEM/TO_DO_{Key}");
    public override string GetInfoDescription() => Texts.Get($"LEVEL_GOAL_SYSTEM/TO_DO_INFO_{Key}");

    protected override IEnumerable<object?> Own => [area];
    protected override bool ReadOwn(string[] own) => SaveText.Read(own.FirstOrDefault(), out area) && area is HospitalArea.Hospital or HospitalArea.Laboratory;
}
