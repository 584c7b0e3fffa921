namespace Wendmoor.Saving;

/// <summary>
/// Checks values before they are written into the record, and stops the save if one of them couldn't be loaded again. This is only a safety net,
/// so the class that owns a value must keep it valid in the first place.
/// </summary>
public static partial class Checkers
{
    /// <summary>The maximum length of the hospital's name, in characters.</summary>
    public const int HospitalNameLimit = 20;

    public static int CheckedAmount(int value, int min, int max, string message) => (int)CheckedAmount((long)value, min, max, message);

    public static long CheckedAmount(long value, long min, long max, string message) =>
        value >= min && value <= max ? value : throw CreateInvalidException($"{message} {value}");

    public static float CheckedAmount(float value, float min, float max, string message) =>
        value >= min && value <= max ? value : throw CreateInvalidException(string.Create(Invariant, $"{message} {value}"));

    public static string CheckedNullOrEmpty(string? value, string message) =>
        string.IsNullOrEmpty(value) ? throw new SaveErrorException(message + " value is null") : value;

    public static bool CheckedBool(bool value) => value;

    public static T CheckedEnumValue<T>(T value) where T : struct, Enum =>
        ToNumber(value) <= Enum.GetValues<T>().Length - 1 ? value : throw new SaveErrorException($"Enum type {typeof(T).Name} is invalid");

    public static int CheckedExperience(int experienceAmount, int actualLevel) => experienceAmount >= 0 || actualLevel < 2
        ? experienceAmount : throw new SaveErrorException($"Experience amount of {experienceAmount} - is invalid for level {actualLevel}");

    public static string CheckedHospitalName(string? hospitalName) => hospitalName switch
    {
        null => HospitalNames.Default,
        { Length: >= 1 and <= HospitalNameLimit } => hospitalName,
        _ => throw CreateInvalidException("Name: " + hospitalName),
    };

    public static DateTime CheckedTime() =>
        ServerTime.time.GetServerTime() is { Year: not 1970 } now ? now : throw new SaveErrorException("can't check server time");

    /// <summary>Checks that this is the tag of the current tutorial step, either in the hospital or in the maternity ward.</summary>
    public static StepTag CheckedTutorialStepTag(StepTag tag, bool isMaternity)
    {
        var current = (isMaternity ? TutorialStatus.Progress : TutorialStatus.Runner).CurrentStepTag;
        return tag != current ? throw new SaveErrorException($"Checked tutorial tag is invalid: {tag}, current: {current}")
            : tag == StepTag.None ? throw new SaveErrorException("Checked tutorial tag is invalid") : tag;
    }

    // Objects on the map --------------------------------------------------------------------------------------------------

    public static Vector2i CheckedPosition(Vector2i position, string objectName)
    {
        var size = AreaMapController.Map?.mapConfig.MapSize ?? default;
        return position.x >= 0 && position.x <= size.x && position.y >= 0 && position.y <= size.y
            ? position : throw new SaveErrorException($"{objectName}{position} - position is invalid");
    }

    public static Rotation CheckedActualRotation(Rotation r, string objectName) => CheckRange(maxValue: 3, r, $"{objectName} {r} - rotation is invalid");
    public static RotatableObject.State CheckedState(RotatableObject.State s, string objectName) =>
        CheckRange(maxValue: 3, s, $"{objectName} {s} - state is invalid");

    public static MedicineRef CheckedMedicine(MedicineRef? m, string objectName)
    {
        if (m is null) throw new SaveErrorException("Checked medicine is null");
        if (m.type is MedicineType.Fake || !Enum.IsDefined(m.type))
            throw new SaveErrorException($"{objectName}collectable {m.type} - medicine type is invalid");
        return GameData.Current.Medicines.Find(m) is not null ? m
            : throw new SaveErrorException($"{objectName}collectable {m.type} ID: {m.id} - medicine ID is invalid");
    }

    public static void CheckedIsNotDummy(bool isDummy, string objectTag)
    {
        if (isDummy) throw new SaveImpossibleException(objectTag + " - isDummy, can't save");
    }

    /// <summary>Checks the list of purchased land expansions. Each of them is given by its index within its section of the map.</summary>
    public static List<int> CheckedBoughtAreas(List<int> boughtAreas, int areasCount, string areaName)
    {
        foreach (var id in boughtAreas)
            if (id < 0 || id >= areasCount) throw new SaveErrorException($"ID: {id}of {areaName} is out of range");
        return boughtAreas;
    }

    // Helpers -------------------------------------------------------------------------------------------------------------

    static readonly System.Globalization.CultureInfo Invariant = System.Globalization.CultureInfo.InvariantCulture;

    static SaveErrorException CreateInvalidException(string what) => new(what + " - is invalid");

    static int ToNumber<T>(T value) where T : struct, Enum => System.Convert.ToInt32(value, Invariant);

    static T CheckRange<T>(int maxValue, T value, string message) where T : struct, Enum =>
        ToNumber(value) is var number && number >= 0 && number <= maxValue ? value : throw new SaveErrorException(message);
}
