using System.Globalization;

namespace Wendmoor.Wards;

// After the part that all rooms have in common, the saved text contains the number of places in the queue, the number of patients examined, and
// the level and progress of the mastery. Example: ";3/12;2/40". The patients themselves save their places in the queue.
public sealed partial class DiagnosticRoom
{
    public override string SaveToString()
    {
        var size = Queue.Capacity.GetCheckedSize("Diagnostic QueueSize");
        return string.Create(CultureInfo.InvariantCulture,
            $"{base.SaveToString()};{size}/{DiagnosedPatients};{masterableProperties!.SaveToStringMastership()}");
    }

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        base.LoadFromString(str, timePassed, actionsDone);
        var (size, diagnosed) = ReadQueueData(str);
        Queue.Capacity.SetSize(Math.Max(size, Queue.Patients.Count));
        DiagnosedPatients = diagnosed;
        masterableProperties!.LoadFromString(str, DiagnosedPatients);
    }

    (int Size, int Diagnosed) ReadQueueData(string text)
    {
        var numbers = text.Split(';') is [_, var roomData, ..] ? roomData.Split('/') : [];
        return (Queue.Capacity.ParseSize(numbers.ElementAtOrDefault(0)), SaveText.TryParse(numbers.ElementAtOrDefault(1), out int diagnosed)
            ? Math.Max(diagnosed, 0) : 0);
    }

    protected override int RefundedDiamonds => Queue.Capacity.GetTotalPrice(hasUnreadContents ? ReadQueueData(LastSubclassPart).Size : Queue.Capacity.Size);
}
