namespace Wendmoor.Goals;

/// <summary>
/// A goal to build a room or machine. At low levels, an object counts as soon as its construction begins, and at higher levels when it is
/// unwrapped.
/// </summary>
sealed class BuildRotatableObjective(ObjectivesSynchronizer list) : Objective(list)
{
    static readonly BuildDummyType[] drawableTypes = [BuildDummyType.DiagnosticRoom, BuildDummyType.DoctorRoom, BuildDummyType.ProductionDevice];

    // Already owning one of these doesn't complete the goal. The player has to build another.
    static readonly string[] repeatableTags = ["ProbTab", "2xBedsRoom"];

    static readonly Dictionary<string, int> textNumbers = new()
    {
        ["ProbTab"] = 4, ["2xBedsRoom"] = 6, ["EyeDropsLab"] = 7, ["NoseLab"] = 9, ["CapsuleLab"] = 11, ["PillLab"] = 13,
    };

    public string RotatableTag { get; private set; } = "";

    protected override void SubscribeToReports() => Subscribe(ObjectiveNotificationCenter.Instance.RotatableBuildObjectiveUpdate, OnObjectBuilt);

    void OnObjectBuilt(ObjectiveRotatableEventArgs built)
    {
        if (built.rotatableTag == RotatableTag && built.eventType == ObjectivesSynchronizer.CountedBuildStage) UpdateObjective(built.amount);
    }

    protected override bool IsAlreadyReached => !repeatableTags.Contains(RotatableTag) && ExistsOnMap(RotatableTag);

    // A list that an earlier version drew while the hospital was being loaded may ask for a room that the player already had.
    public override void ValidateGoal()
    {
        if (IsAlreadyReached && HospitalAreasMapController.HospitalMap!.FindRotatableObject(RotatableTag)!.state == RotatableObject.State.working)
            CompleteGoal();
    }

    static bool ExistsOnMap(string tag) => HospitalAreasMapController.HospitalMap?.FindRotatableObjectExist(tag) == true;

    protected override int? PickParametersAndAmount()
    {
        if (GameData.Current.ObjectInfos.GetDrawerObjectsOfTypes(drawableTypes).Where(static type => type is { ComingSoonTextKey: null }
            && type.unlockLVL <= Level && !ExistsOnMap(type.Tag)).MinBy(static type => type.unlockLVL) is not { } next) return null;
        RotatableTag = next.Tag;
        return 1;
    }

    string ObjectName => Texts.Get(GameData.Current.ObjectInfos.GetObjectNameFromShopInfo(RotatableTag));

    public override string GetDescription() => !ObjectivesSynchronizer.IsTODOsActive && textNumbers.TryGetValue(RotatableTag, out var text)
        ? Texts.Get($"LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOAL_{text}") : Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_BUILD", ObjectName);

    public override string GetInfoDescription() =>
        Texts.Get(GameData.Current.ObjectInfos.CheckObjectArea(RotatableTag) == HospitalArea.Clinic ? "LEVEL_GOAL_SYSTEM/TO_DO_INFO_BUILD_HOSPITAL"
            : "LEVEL_GOAL_SYSTEM/TO_DO_INFO_BUILD_LAB", ObjectName);

    public override string GetObjectiveNameForAnalitics() => base.GetObjectiveNameForAnalitics() + RotatableTag;

    protected override IEnumerable<object?> Parameters => [RotatableTag];

    protected override bool TryReadParameters(string[] parameters)
    {
        RotatableTag = parameters.FirstOrDefault() ?? "";
        return GameData.Current.ObjectInfos.Find(RotatableTag) is not null;
    }
}
