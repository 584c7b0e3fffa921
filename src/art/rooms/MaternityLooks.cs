namespace Wendmoor.Art;

/// <summary>Lists the models of the maternity ward's rooms. For each kind of flower, there is a waiting room and a labour room decorated with it.</summary>
public sealed class MaternityLooks : LookBook
{
    public override IEnumerable<(string Tag, Look Look)> Looks =>
    [
        .. Enum.GetValues<Flower>().SelectMany(static flower => new[]
        {
            ($"WaitingRoom{flower}", MaternityRooms.Waiting(WallStyles.Of($"MaternityWaitingRoom{flower}"), flower)),
            ($"LabourRoom{flower}", MaternityRooms.Labour(WallStyles.Of($"MaternityLabourRoom{flower}"), flower)),
        }),
        ("BloodTest", MaternityRooms.BloodTest),
    ];
}
