namespace Wendmoor.Vip;

// Example: "0?True?1/2/0?(38,53)!...!IB?False?3;5;11?7?1/2?0/7?Syrop(1)!2" contains the seconds until the next VIP comes, whether a VIP is here,
// the VIP who was chosen last, the state of the VIP who is here, LastVIPHealed, the indices of those who can come next, the number of cured VIPs,
// the level and progress of the ward and of the helipad, and the required medicines.
public sealed partial class VIPSystemManager
{
    const char FieldSeparator = '?';
    const string NoVip = "noVIP";

    public string SaveToString()
    {
        var savedVipText = VIPinside ? currentVip!.SaveToString() : NoVip;
        return SaveText.Join(FieldSeparator, Checkers.CheckedAmount(secondsLeft, 0, int.MaxValue, "VIP timeLeft"), Checkers.CheckInsideVIP(VIPinside, currentVip),
            VIPDefinition is null ? NoVip : Checkers.CheckedVIPDEfinition(VIPDefinition), savedVipText,
            LastVIPHealed, SaveText.Join(';', freeVIPIDs.Cast<object?>()), TotalVIPCured,
            vipMastership.SaveToStringMastership(), heliMastership.SaveToStringMastership(),
            string.Join(';', (requiredMedicines ?? []).Select(static need => SaveText.Join('!', need.Key.reference, need.Value))));
    }

    /// <summary>Creates a VIP system with sample data, so that developers can look at the popups without having a VIP ward.</summary>
    internal static VIPSystemManager CreateSample(int level, int progress, bool isOnTheWay = false)
    {
        var sample = new VIPSystemManager();
        sample.LoadMastery($"{level}/{progress}", $"{level}/{progress}");
        sample.timeLeft = 9800;
        sample.isCountingDown = !isOnTheWay;
        return sample;
    }

    internal void HandleWardOpened()
    {
        Reset();
        StartCounting(FirstVipDelay);
    }

    void Reset()
    {
        Bed = ReferenceHolder.GetHospital()?.VipBeds.Add?.Invoke(this);
        currentVip?.IsoDestroy();
        currentVip = null;
        isCountingDown = false;
        isNextVipChosen = false;
        requiredMedicines = null;
        VIPDefinition = null;
        LastVIPHealed = true;
        TotalVIPCured = 0;
        heli.HideHeli();
        GenerateFreeVIPIDs();
        LoadMastery(ward: "", helipad: "");
    }

    public void LoadFromString(string? text, TimePassedObject timeAway)
    {
        Reset();
        var parts = text?.Split(FieldSeparator) ?? [];
        string? GetPart(int field) => parts.ElementAtOrDefault(field) is { Length: > 0 } part ? part : null;
        int seconds = 0;
        var isInside = false;
        var isValid = SaveText.TryParse(GetPart(0), out seconds) && bool.TryParse(GetPart(1), out isInside);
        if (!isValid && GetPart(0) is not null) Log.Warning($"VIP ward: cannot read \"{text}\"; the next guest comes at once.");
        ReadVips(GetPart(2), GetPart(5));
        if (bool.TryParse(GetPart(4), out var isHealed)) LastVIPHealed = isHealed;
        TotalVIPCured = SaveText.TryParse(GetPart(6), out int cured) ? Math.Max(cured, 0) : 0;
        LoadMastery(GetPart(7) ?? "", GetPart(8) ?? "");
        requiredMedicines = [.. (GetPart(9)?.Split(';') ?? []).Select(static need => HospitalCharacterInfo.ReadMedicine(need, '!'))
            .OfType<KeyValuePair<MedicineDatabaseEntry, int>>()];

        if (VisitingController.Visiting)
        {
            if (VIPDefinition is null) DefineVIP();
            CreateVip().SetInBedState();
            heli.EngineOff();
            return;
        }
        if (!isValid) StartCounting(FirstVipDelay);
        else if (seconds < 1 && isInside) RestoreVip(GetPart(3));
        else
        {
            isNextVipChosen = seconds < 1 && VIPDefinition is not null;
            StartCounting(seconds < 1 ? 0 : Math.Min(seconds + 1, Math.Max(arriveIntervalSeconds, arriveIntervalSecondsBase)));
        }
        if (VIPinside && currentVip!.Patience > 0) ReducePatience(timeAway.GetTimePassed());
        EmulateTime(timeAway);
    }

    void RestoreVip(string? savedVip)
    {
        if (VIPDefinition is null) DefineVIP();
        heli.EngineOff();
        if (savedVip is null or NoVip) CreateVip().SetJustArrivedState();
        else
        {
            currentVip = VIPPersonController.Create(this, VIPDatabase.Read().IndexOf(VIPDefinition));
            currentVip.Initialize(savedVip);
        }
    }

    void ReadVips(string? definition, string? freeIDs)
    {
        var database = VIPDatabase.Read();
        VIPDefinition = database.IndexOf(definition) >= 0 ? definition : null;
        if (freeIDs is null) return;
        var vipIds = freeIDs.Split(';').Select(static piece => SaveText.TryParse(piece, out int id) ? id : -1)
            .Where(id => id >= 0 && id < database.guests.Length).Distinct().ToArray();
        if (vipIds.Length == 0) return;
        freeVIPIDs.Clear();
        freeVIPIDs.AddRange(vipIds);
    }
}
