namespace Wendmoor.Art;

public sealed class MaternityRoomModels : BuildableModelSource
{
    public override IEnumerable<(string Tag, BuildableModel Look)> BuildableModels =>
    [
        .. Enum.GetValues<Flower>().SelectMany(static flower => new[]
        {
            ($"WaitingRoom{flower}", MaternityRooms.CreateWaitingRoom(WallStyles.Get($"MaternityWaitingRoom{flower}"), flower)),
            ($"LabourRoom{flower}", MaternityRooms.CreateLabourRoom(WallStyles.Get($"MaternityLabourRoom{flower}"), flower)),
        }),
        ("BloodTest", MaternityRooms.BloodTest),
    ];
}
