using System.Globalization;

namespace Wendmoor.Wards;

// Behind its line's head stands ";3/12;mastery": places in the queue, patients examined. Who is in the queue, the patients say.
public sealed partial class DiagnosticRoom
{
    public override string SaveToString()
    {
        var size = Checkers.CheckedAmount(Queue.Size, DiagnosticQueue.FirstSize, DiagnosticQueue.MaxQueueSize, "Diagnostic QueueSize");
        return string.Create(CultureInfo.InvariantCulture, $"{base.SaveToString()};{size}/{DiagnosedPatients};{masterableProperties!.SaveToStringMastership()}");
    }

    public override void LoadFromString(string str, TimePassedObject timePassed, int actionsDone)
    {
        base.LoadFromString(str, timePassed, actionsDone);
        var (size, diagnosed) = ReadTail(str);
        (Queue.Size, DiagnosedPatients) = (size, diagnosed);
        masterableProperties!.LoadFromString(str, DiagnosedPatients);
    }

    static (int Size, int Diagnosed) ReadTail(string text)
    {
        var numbers = text.Split(';') is [_, var own, ..] ? own.Split('/') : [];
        return (SaveText.Read(numbers.ElementAtOrDefault(0) ?? "", out int size) ? Math.Clamp(size, DiagnosticQueue.FirstSize, DiagnosticQueue.MaxQueueSize)
            : DiagnosticQueue.FirstSize,
            SaveText.Read(numbers.ElementAtOrDefault(1) ?? "", out int diagnosed) ? Math.Max(diagnosed, 0) : 0);
    }

    protected override int DiamondsInIt =>
        DiamondCostCalculator.GetQueueCost(DiagnosticQueue.FirstSize, isUnread ? ReadTail(LastOwnPart).Size : Queue.Size);
}
