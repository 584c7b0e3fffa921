namespace Wendmoor.Goals;

enum DoctorPatientType { AnyRoom = 0, SingleRoom = 1, Kid = 2 }

/// <summary>A goal to cure patients of a certain doctor, patients of any doctor, or children.</summary>
sealed class CurePatientDoctorRoomObjective(ObjectivesSynchronizer list, DoctorPatientType kind = DoctorPatientType.AnyRoom) : Objective(list)
{
    const int MaxRoomsWithRepeats = 3;

    static readonly Dictionary<string, int> textNumbers = new() { ["BlueDoc"] = 1, ["YellowDoc"] = 3, ["GreenDoc"] = 5, ["WhiteDoc"] = 8 };

    DoctorPatientType kind = kind;

    public string RotatableTag { get; private set; } = "";

    protected override void SubscribeToReports() => Subscribe(ObjectiveNotificationCenter.Instance.DoctorPatientObjectiveUpdate, OnPatientCured);

    void OnPatientCured(ObjectiveDoctorPatientEventArgs cured)
    {
        if (kind switch { DoctorPatientType.Kid => cured.isKid, DoctorPatientType.SingleRoom => cured.rotatableTag == RotatableTag, _ => true })
            UpdateObjective(cured.amount);
    }

    protected override int? PickParametersAndAmount()
    {
        switch (kind)
        {
            case DoctorPatientType.Kid:
                return Level < ExternalRoomInfo.Of(ExternalRoomType.PlayRoom).UnlockLvl ? null
                    : AlgorithmHolder.GetObjectiveProgressForCureKidstInDoctor(GoalList.ObjectivesCounter);
            case DoctorPatientType.SingleRoom:
                if (GoalList.PickAvoidingRepeats(ObjectiveGeneratorDataType.CurePatientSingleDoctorRoom, GetPossibleRooms(),
                MaxRoomsWithRepeats) is not { } room) return null;
                RotatableTag = room;
                return AlgorithmHolder.GetObjectiveProgressForCurePatientInDoctor(GoalList.ObjectivesCounter, room, IsAnyDoctor: false);
            default:
                return AlgorithmHolder.GetObjectiveProgressForCurePatientInDoctor(GoalList.ObjectivesCounter, "BlueDoc", IsAnyDoctor: true);
        }
    }

    /// <summary>
    /// The existing rooms whose patients count towards this goal. Empty for a goal to cure children, because they may come to any room at any
    /// time.
    /// </summary>
    internal IEnumerable<IDoctorsRoom> Rooms => kind == DoctorPatientType.Kid || AreaMapController.Map is not { } map ? []
        : map.AllObjects.Where(room => kind == DoctorPatientType.AnyRoom || room.Tag == RotatableTag).OfType<IDoctorsRoom>();

    static List<string> GetPossibleRooms() =>
        [.. GameData.Current.Medicines.ClinicDiseases.Select(static disease => GameData.Current.ObjectInfos.Find(disease.Doctor))
            .OfType<ShopRoomInfo>().Where(static room => room.unlockLVL <= Level).Select(static room => room.Tag)];

    string RoomName => Texts.Get(GameData.Current.ObjectInfos.GetObjectNameFromShopInfo(RotatableTag));

    public override string GetDescription() => kind switch
    {
        DoctorPatientType.Kid => Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_KIDS_CURE"),
        DoctorPatientType.SingleRoom when textNumbers.TryGetValue(RotatableTag, out var text) => Texts.Get($"LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOAL_{text}"),
        DoctorPatientType.SingleRoom => Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_DOCTOR_CURE", RoomName),
        _ => Texts.Get("LEVEL_GOAL_SYSTEM/LEVEL_BONUS_GOAL_12"),
    };

    public override string GetInfoDescription() => kind switch
    {
        DoctorPatientType.Kid => Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_INFO_KIDS_CURE", ProgressObjective),
        DoctorPatientType.SingleRoom => Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_INFO_DOCTOR_CURE", ProgressObjective, RoomName),
        _ => Texts.Get("LEVEL_GOAL_SYSTEM/TO_DO_INFO_DOCTOR_CURE_ANY", ProgressObjective),
    };

    public override string GetObjectiveNameForAnalitics() => base.GetObjectiveNameForAnalitics() + RotatableTag;

    protected override IEnumerable<object?> Parameters => kind == DoctorPatientType.SingleRoom ? [kind, RotatableTag] : [kind];

    protected override bool TryReadParameters(string[] parameters)
    {
        if (!SaveText.TryParse(parameters.FirstOrDefault(), out kind)) return false;
        if (kind != DoctorPatientType.SingleRoom) return true;
        RotatableTag = parameters.ElementAtOrDefault(1) ?? "";
        return GameData.Current.ObjectInfos.Find(RotatableTag) is not null;
    }
}
