namespace Wendmoor.Saving;

// Checks saved states, such as those of beds and garden patches. This class can't refer to the enums of features, so it checks their values as numbers.
public static partial class Checkers
{
    public static T CheckedBedStatus<T>(T status, string message) where T : struct, Enum =>
        CheckRange(maxValue: 4, status, $"{message} bed status:{status}is invalid");

    public static void CheckedBedSave(string? time, string? status, RotatableObject.State state, bool isDummy)
    {
        if (state != RotatableObject.State.working || isDummy) return;
        var noTime = string.IsNullOrEmpty(time);
        var noStatus = string.IsNullOrEmpty(status);
        if (noTime || noStatus)
            throw new SaveErrorException(noTime && noStatus ? "bed time ans status are empty" : noTime ? "bed time is empty" : "bed status is empty");
    }

    public static T CheckedTableState<T>(T state) where T : struct, Enum => CheckRange(maxValue: 2, state, $"Probe table state: {state} - is invalid");

    /// <summary>Checks the state of a garden patch. If its soil is exhausted, the patch must also name the plant that grew there.</summary>
    public static T CheckedPatchState<T>(T state, MedicineRef? GrowingPlant) where T : struct, Enum => (ToNumber(state), GrowingPlant) switch
    {
        ( >= 0 and <= 5, _) or (6 or 7, not null) => state,
        (6 or 7, null) => throw new SaveErrorException($"Plantation state: {state} - is invalid because doesn't have GrowingPlant value"),
        _ => throw CreateInvalidException($"Plantation state: {state}"),
    };

    public static T CheckedExternalRoomState<T>(T state) where T : struct, Enum => CheckRange(maxValue: 4, state, $"externalRoom state: {state} - is invalid");

    public static int[] CheckedBedsToUnlock(int[]? bedsToUnlock)
    {
        if (bedsToUnlock is null) throw new SaveErrorException("Checked bedsToUnlock arr is null");
        var wrong = Array.FindIndex(bedsToUnlock, static beds => beds < 0);
        return wrong < 0 ? bedsToUnlock : throw CreateInvalidException($"Beds to unlock{wrong}: {bedsToUnlock[wrong]}");
    }
}
