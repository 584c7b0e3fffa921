namespace Wendmoor.Tests.Lab;

sealed class Absence(long seconds) : TimePassedObject(hospitalSaveTime: 0, maternitySaveTime: 0)
{
    public override long GetSaveTime() => 0;
    public override long GetTimePassed() => seconds;
}
