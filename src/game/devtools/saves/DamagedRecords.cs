using System.Collections.Concurrent;
using System.Diagnostics;

namespace Wendmoor.DevTools.Saves;

/// <summary>
/// Tests the game with damaged saves. Each one must either be refused or become a hospital that can be played and saved again. None may hang or
/// crash the game.
/// </summary>
public sealed class DamagedRecords
{
    const int Workers = 4, TimeoutSeconds = 30, MaxReportedFaults = 20;

    readonly ConcurrentQueue<string> faults = new();
    readonly int firstNumber, count;
    int lastTakenNumber, refusedCount, testedCount;
    long slowestTicks;

    DamagedRecords(int count, int firstNumber)
    {
        this.count = count;
        this.firstNumber = firstNumber;
        lastTakenNumber = firstNumber - 1;
    }

    /// <param name="firstNumber">The number of the first damaged save. To reproduce a fault, pass the number from its report.</param>
    /// <returns>Whether everything went well, and the text to print.</returns>
    public static (bool IsGood, string Report) Run(int count, int firstNumber = 0)
    {
        var run = new DamagedRecords(count, firstNumber);
        var start = Stopwatch.GetTimestamp();
        var workers = Enumerable.Range(0,
            Math.Min(Workers, count)).Select(_ => new Thread(run.TestRecords) { IsBackground = true, Priority = ThreadPriority.BelowNormal }).ToArray();
        foreach (var worker in workers) worker.Start();
        foreach (var worker in workers) worker.Join();
        var report =
            $"{run.testedCount} damaged records in {Stopwatch.GetElapsedTime(start).TotalSeconds:0} s: {run.testedCount - run.refusedCount} played and saved, "
            + $"{run.refusedCount} refused, "
            + $"{run.faults.Count} faults; the slowest took {TimeSpan.FromTicks(run.slowestTicks).TotalMilliseconds:0} ms";
        return (run.faults.IsEmpty, string.Join('\n', [.. run.faults.Take(MaxReportedFaults), report]));
    }

    void TestRecords()
    {
        var errors = new List<string>();
        Log.SetAsyncContextListener(line => { if (line.Level == LogLevel.Error) errors.Add(line.Text); });
        using var hospital = new HeadlessHospital(hasVisuals: false);
        var samples = CreateSamples(hospital);
        var oldSamples = ReadOldSamples();
        while (Interlocked.Increment(ref lastTakenNumber) is var number && number < firstNumber + count)
        {
            // Most saves are small, because small ones reveal the same faults in a fraction of the time.
            var text = RecordDamage.DamageRecord(number % 20 == 0 ? samples[2] : number % 4 < 2 ? samples[number % 4]
                : oldSamples[number / 4 % oldSamples.Length], number);
            errors.Clear();
            var start = Stopwatch.GetTimestamp();
            using var timeoutTimer = new Timer(_ => ReportAndExit(number, "hangs"), null, TimeoutSeconds * 1000, Timeout.Infinite);
            try { LoadAndPlay(hospital, text, loadsTwice: number % 8 == 0); }
            catch (UnreadableRecordException) { Interlocked.Increment(ref refusedCount); }
            catch (Exception fault) { errors.Add(fault.ToString()); }
            if (errors.Count > 0) faults.Enqueue($"record {number}: {errors[0]}");
            Interlocked.Increment(ref testedCount);
            UpdateSlowest(Stopwatch.GetElapsedTime(start).Ticks);
        }
    }

    static void LoadAndPlay(HeadlessHospital hospital, string text, bool loadsTwice)
    {
        hospital.Load(Upgrade(SaveLoadController.FromJson(text).Repair()));
        hospital.PlaySteps(3);
        foreach (var store in (string[])["EliStore", "EliTank", "PanCollector"])
            if (!hospital.Map.FindRotatableObjectExist(store)) throw new InvalidOperationException($"The hospital has no {store}.");
        var saved = hospital.Save() ?? throw new InvalidOperationException("The hospital can't be saved.");
        var reloaded = HospitalLoader.RepairAndUpgrade(SaveLoadController.FromJson(SaveLoadController.ToJson(saved)));
        if (loadsTwice) hospital.Load(reloaded);
    }

    /// <summary>Repairs and upgrades a save. If the save is refused, it must not have been changed.</summary>
    static Save Upgrade(Save record)
    {
        var before = SaveLoadController.ToJson(record);
        try { return HospitalLoader.RepairAndUpgrade(record); }
        catch (UnreadableRecordException) when (SaveLoadController.ToJson(record) != before)
        {
            throw new InvalidOperationException("A record that was refused has changed.");
        }
    }

    static string[] ReadOldSamples() =>
        [.. VersionManager.Versions.Select(static version =>
            SaveLoadController.ToJson(SaveLoadController.LoadGameFromResourceJSON($"shelf/rowan-house-{version - 1}")!))];

    static string[] CreateSamples(HeadlessHospital hospital)
    {
        var smallRecord = SaveLoadController.GenerateDefaultSave();
        var busyRecord = SaveLoadController.GenerateDefaultSave();
        busyRecord.ClinicObjectsData!.AddRange(
            ["YellowDoc$(28,38)/East/building/1,234.50", "BlueDoc$(24,38)/East/working/null/5!null&3!PEnergy", "GreenDoc$(32,38)/East/waitingForUser/null"]);
        busyRecord.Level = 12;
        busyRecord.Elixirs = ["0+5", "101+3"];
        busyRecord.StoredItems = "pond/2;tulip_bed/1";
        busyRecord.BadgesToShow = "3?5";
        busyRecord.HospitalName = "Willow Hill";
        return [SaveLoadController.ToJson(smallRecord), SaveLoadController.ToJson(hospital.FillWithPatients(busyRecord)),
            SaveLoadController.ToJson(hospital.FillWithPatients(hospital.CreateLateGameRecord()))];
    }

    static void ReportAndExit(int number, string reason)
    {
        Console.Error.WriteLine($"record {number} {reason}");
        Environment.Exit(1);
    }

    void UpdateSlowest(long ticks)
    {
        for (var current = Interlocked.Read(ref slowestTicks); ticks > current; current = Interlocked.Read(ref slowestTicks))
            if (Interlocked.CompareExchange(ref slowestTicks, ticks, current) == current) return;
    }
}
