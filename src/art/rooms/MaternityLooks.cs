namespace Wendmoor.Art;

/// <summary>The rooms of the maternity ward, each pair with a flower of its own.</summary>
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
