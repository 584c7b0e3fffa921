namespace Wendmoor.Tests.Lab;

/// <summary>A period of the given number of seconds during which nobody played.</summary>
sealed class Absence(long seconds) : TimePassedObject(hospitalSaveTime: 0, maternitySaveTime: 0)
{
    public override long GetSaveTime() => 0;
    public override long GetTimePassed() => seconds;
}
