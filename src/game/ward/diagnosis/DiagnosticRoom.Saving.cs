using System.Globalization;

namespace Wendmoor.Wards;

// After the part that all rooms have in common, the saved text contains the number of places in the queue, the number of patients examined, and
// the mastery. Example: ";3/12;mastery". The patients themselves save their places in the queue.
public sealed partial class DiagnosticRoom
{
    public override string SaveToString()
    {
        var size = Queue.Places.Checked("Diagnostic QueueSize");
        return string.Create(CultureInfo.InvariantCulture,
            $"{base.SaveToString()};{size}/{DiagnosedPatients};{masterableProperties!.SaveToStringMastership()}");
    }

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        base.LoadFromString(str, timePassed, actionsDone);
        var (size, diagnosed) = ReadTail(str);
        Queue.Places.SetSize(Math.Max(size, Queue.Patients.Count));
        DiagnosedPatients = diagnosed;
        masterableProperties!.LoadFromString(str, DiagnosedPatients);
    }

    (int Size, int Diagnosed) ReadTail(string text)
    {
        var numbers = text.Split(';') is [_, var own, ..] ? own.Split('/') : [];
        return (Queue.Places.Read(numbers.ElementAtOrDefault(0)), SaveText.Read(numbers.ElementAtOrDefault(1), out int diagnosed) ? Math.Max(diagnosed, 0) : 0);
    }

    protected override int DiamondsInIt => Queue.Places.PaidFor(isUnread ? ReadTail(LastOwnPart).Size : Queue.Places.Size);
}
