namespace Wendmoor.Goals;

/// <summary>
/// A goal to renovate a building outside the hospital. At low levels it's reached when the renovation begins, and at higher levels when the
/// player unwraps the finished building.
/// </summary>
sealed class RenovateSpecialObjective(ObjectivesSynchronizer list) : Objective(list)
{
    const string VipRoom = "VIP_ROOM", Playground = "KIDS_ROOM", EpidemicCentre = "EPIDEMIC_CENTER", OtherNameOfCentre = "EPIDEMY_AREA";

    static readonly string[] drawableBuildings = [Playground, EpidemicCentre];

    /// <summary>The building's name, which is also its text key.</summary>
    public string RotatableTag { get; private set; } = "";

    protected override void SubscribeToReports() => Subscribe(ObjectiveNotificationCenter.Instance.RenovateSpecialObjectiveUpdate, OnBuildingRenovated);

    void OnBuildingRenovated(ObjectiveRotatableEventArgs built)
    {
        if (built.rotatableTag == RotatableTag && built.eventType == ObjectivesSynchronizer.CountedBuildStage) UpdateObjective(built.amount);
    }

    static EExternalHouseState? GetState(string building) =>
        HospitalAreasMapController.HospitalMap?.ExternalRooms.FirstOrDefault(room => room.roomInfo.roomName == building)?.ExternalHouseState;

    protected override bool IsAlreadyReached => GetState(RotatableTag) is not (null or EExternalHouseState.disabled or EExternalHouseState.waitingForRenew);

    public override void ValidateGoal()
    {
        if (GetState(RotatableTag) == EExternalHouseState.enabled) CompleteGoal();
    }

    protected override int? PickParametersAndAmount()
    {
        if (Array.Find(drawableBuildings, static building => GetState(building) == EExternalHouseState.waitingForRenew) is not { } next) return null;
        RotatableTag = next;
        return 1;
    }

    public override string GetDescription() => !ObjectivesSynchronizer.IsTODOsActive && RotatableTag == VipRoom
        ? Texts.Get("LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOAL_14") : Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_RENOVATE", Texts.Get(RotatableTag));

    public override string GetInfoDescription() => Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_INFO_RENOVATE", Texts.Get(RotatableTag));
    public override string GetObjectiveNameForAnalitics() => base.GetObjectiveNameForAnalitics() + RotatableTag;

    protected override IEnumerable<object?> Parameters => [RotatableTag];

    /// <summary>Reads the building's name. Returns false if no such building exists, so that the player never gets a goal that can't be reached.</summary>
    protected override bool TryReadParameters(string[] parameters)
    {
        RotatableTag = parameters.FirstOrDefault() is not { } name ? "" : name == OtherNameOfCentre ? EpidemicCentre : name;
        return Enum.GetValues<ExternalRoomType>().Any(building => ExternalRoomInfo.Of(building).roomName == RotatableTag);
    }
}
