using System.Collections.Concurrent;
using System.Diagnostics;

namespace Wendmoor.DevTools.Saves;

/// <summary>
/// Tests the game with damaged saves. Each one must either be refused or become a hospital that can be played and saved again. None may hang or
/// crash the game.
/// </summary>
public sealed class DamagedRecords
{
    const int Workers = 4, LongestSeconds = 30, FaultsShown = 20;

    readonly ConcurrentQueue<string> faults = new();
    readonly int first, count;
    int next, refused, done;
    long slowest;

    DamagedRecords(int count, int first)
    {
        this.count = count;
        this.first = first;
        next = first - 1;
    }

    /// <param name="first">The number of the first damaged save. To reproduce a fault, pass the number from its report.</param>
    /// <returns>Whether everything went well, and the text to print.</returns>
    public static (bool IsGood, string Report) Run(int count, int first = 0)
    {
        var run = new DamagedRecords(count, first);
        var start = Stopwatch.GetTimestamp();
        var workers = Enumerable.Range(0,
            Math.Min(Workers, count)).Select(_ => new Thread(run.Work) { IsBackground = true, Priority = ThreadPriority.BelowNormal }).ToArray();
        foreach (var worker in workers) worker.Start();
        foreach (var worker in workers) worker.Join();
        var report =
            $"{run.done} damaged records in {Stopwatch.GetElapsedTime(start).TotalSeconds:0} s: {run.done - run.refused} played and saved, "
            + $"{run.refused} refused, "
            + $"{run.faults.Count} faults; the slowest took {TimeSpan.FromTicks(run.slowest).TotalMilliseconds:0} ms";
        return (run.faults.IsEmpty, string.Join('\n', [.. run.faults.Take(FaultsShown), report]));
    }

    void Work()
    {
        var errors = new List<string>();
        Log.ListenInContext(line => { if (line.Level == LogLevel.Error) errors.Add(line.Text); });
        using var hospital = new HeadlessHospital(isShown: false);
        var good = Samples(hospital);
        var old = OldSamples();
        while (Interlocked.Increment(ref next) is var number && number < first + count)
        {
            // Most saves are small, because small ones reveal the same faults in a fraction of the time.
            var text = RecordDamage.Damage(number % 20 == 0 ? good[2] : number % 4 < 2 ? good[number % 4] : old[number / 4 % old.Length], number);
            errors.Clear();
            var start = Stopwatch.GetTimestamp();
            using var watch = new Timer(_ => ReportAndExit(number, "hangs"), null, LongestSeconds * 1000, Timeout.Infinite);
            try { LoadAndPlay(hospital, text, loadsTwice: number % 8 == 0); }
            catch (UnreadableRecordException) { Interlocked.Increment(ref refused); }
            catch (Exception fault) { errors.Add(fault.ToString()); }
            if (errors.Count > 0) faults.Enqueue($"record {number}: {errors[0]}");
            Interlocked.Increment(ref done);
            UpdateSlowest(Stopwatch.GetElapsedTime(start).Ticks);
        }
    }

    static void LoadAndPlay(HeadlessHospital hospital, string text, bool loadsTwice)
    {
        hospital.Load(Upgrade(SaveLoadController.FromJson(text).Repair()));
        hospital.Play(3);
        foreach (var store in (string[])["EliStore", "EliTank", "PanCollector"])
            if (!hospital.Map.FindRotatableObjectExist(store)) throw new InvalidOperationException($"The hospital has no {store}.");
        var saved = hospital.Save() ?? throw new InvalidOperationException("The hospital can't be saved.");
        var again = HospitalLoader.RepairAndUpgrade(SaveLoadController.FromJson(SaveLoadController.ToJson(saved)));
        if (loadsTwice) hospital.Load(again);
    }

    /// <summary>Upgrades a save from an older version. If the save is refused, it must not have been changed.</summary>
    static Save Upgrade(Save record)
    {
        var before = SaveLoadController.ToJson(record);
        try { return HospitalLoader.RepairAndUpgrade(record); }
        catch (UnreadableRecordException) when (SaveLoadController.ToJson(record) != before)
        {
            throw new InvalidOperationException("A record that was refused has changed.");
        }
    }

    static string[] OldSamples() =>
        [.. VersionManager.Versions.Select(static version =>
            SaveLoadController.ToJson(SaveLoadController.LoadGameFromResourceJSON($"shelf/rowan-house-{version - 1}")!))];

    static string[] Samples(HeadlessHospital hospital)
    {
        var small = SaveLoadController.GenerateDefaultSave();
        var busy = SaveLoadController.GenerateDefaultSave();
        busy.ClinicObjectsData!.AddRange(
            ["YellowDoc$(28,38)/East/building/1,234.50", "BlueDoc$(24,38)/East/working/null/5!null&3!PEnergy", "GreenDoc$(32,38)/East/waitingForUser/null"]);
        busy.Level = 12;
        busy.Elixirs = ["0+5", "101+3"];
        busy.StoredItems = "pond/2;tulip_bed/1";
        busy.BadgesToShow = "3?5";
        busy.HospitalName = "Willow Hill";
        return [SaveLoadController.ToJson(small), SaveLoadController.ToJson(hospital.WithPatients(busy)),
            SaveLoadController.ToJson(hospital.WithPatients(hospital.LateGame()))];
    }

    static void ReportAndExit(int number, string why)
    {
        Console.Error.WriteLine($"record {number} {why}");
        Environment.Exit(1);
    }

    void UpdateSlowest(long ticks)
    {
        for (var seen = Interlocked.Read(ref slowest); ticks > seen; seen = Interlocked.Read(ref slowest))
            if (Interlocked.CompareExchange(ref slowest, ticks, seen) == seen) return;
    }
}
