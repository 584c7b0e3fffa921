namespace Wendmoor.Saving;

/// <summary>
/// The time since the last save or pause, which is needed to catch up on everything that continued in the meantime. The hospital and the
/// maternity ward have separate save times.
/// </summary>
public abstract class TimePassedObject(long hospitalSaveTime, long maternitySaveTime)
{
    // Can be negative if the device's clock was set back.
    public long hospitalTimePassed { get; } = GetSecondsSince(hospitalSaveTime);
    public long maternityTimePassed { get; } = GetSecondsSince(maternitySaveTime);

    public long GetSmallestTimePassedFromAllTimes() => Math.Min(hospitalTimePassed, maternityTimePassed);

    /// <summary>Returns the time of the scene's last save or pause, in seconds since 1970; 0 for new objects.</summary>
    public abstract long GetSaveTime();

    /// <summary>Returns the time since the scene's last save or pause, in whole seconds and never below 0.</summary>
    public abstract long GetTimePassed();

    protected long HospitalSaveTime => hospitalSaveTime;
    protected long MaternitySaveTime => maternitySaveTime;

    // Clamped, because a damaged record may contain any number.
    static long GetSecondsSince(long saveTime) => Engine.Current.Clock.Now.ToUnixTimeSeconds() - Math.Clamp(saveTime, 0, uint.MaxValue);
}

public sealed class HospitalTimePassedObject(long hospitalSaveTime, long maternitySaveTime) : TimePassedObject(hospitalSaveTime, maternitySaveTime)
{
    public override long GetSaveTime() => HospitalSaveTime;
    public override long GetTimePassed() => Math.Max(hospitalTimePassed, 0);
}

public sealed class MaternityTimePassedObject(long hospitalSaveTime, long maternitySaveTime) : TimePassedObject(hospitalSaveTime, maternitySaveTime)
{
    public override long GetSaveTime() => MaternitySaveTime;
    public override long GetTimePassed() => Math.Max(maternityTimePassed, 0);
}

/// <summary>Used for new objects, for which no time has passed.</summary>
public sealed class NullableTimePassedObject() : TimePassedObject(hospitalSaveTime: 0, maternitySaveTime: 0)
{
    public override long GetSaveTime() => 0;
    public override long GetTimePassed() => 0;
}
