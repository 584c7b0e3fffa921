using System.Text;
using System.Text.Json;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// The records on this device: one for each save id, the one that the hospital was last built from, and that of a new player. It also
/// knows how versions compare.
/// </summary>
public static class SaveLoadController
{
    static readonly JsonSerializerOptions RecordFields = new() { IncludeFields = true };

    // The device's records ---------------------------------------------------------------------------------------------

    /// <summary>Stores a record under its id. It is on the disk when the task ends.</summary>
    /// <param name="data">Must not change any more: it is written beside the game.</param>
    public static Task SaveGame(Save data) =>
        Preferences.SetLater(data.ID!, () => Convert.ToBase64String(JsonSerializer.SerializeToUtf8Bytes(data, RecordFields)));

    /// <summary>Null when there is none.</summary>
    /// <exception cref="UnreadableRecordException">There is one, and it stays.</exception>
    public static Save? LoadSaveFromFile(string id)
    {
        Preferences.FinishWriting();
        return Read(Preferences.GetString(id));
    }

    /// <summary>The record as it was at the last start, for when no other can be read.</summary>
    /// <inheritdoc cref="LoadSaveFromFile"/>
    public static Save? LoadSaveFromCopy(string id) => Read(PlayerData.InCopy(id));

    static Save? Read(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        try { return FromJson(Encoding.UTF8.GetString(Convert.FromBase64String(text))); }
        catch (FormatException problem) { throw new UnreadableRecordException("it isn't Base64", problem); }
    }

    /// <summary>Keeps a copy of a damaged record from being overwritten by the next save: somebody may still read it.</summary>
    public static void KeepDamaged(string id)
    {
        Preferences.SetString(id + ":unreadable", Preferences.GetString(id));
        Preferences.Flush();
    }

    // Hospitals that come with the game, in content/records, to be visited.

    public static bool HasSaveInResources(string fileName) => Content.Has($"records/{fileName}.json");

    public static Save? LoadGameFromResourceJSON(string fileName) => HasSaveInResources(fileName) ? Content.Read<Save>($"records/{fileName}.json") : null;

    public static string ToJson(Save record) => JsonSerializer.Serialize(record, RecordFields);

    /// <exception cref="UnreadableRecordException">The text is no record.</exception>
    public static Save FromJson(string text)
    {
        try { return JsonSerializer.Deserialize<Save>(text, RecordFields) ?? throw new UnreadableRecordException("it is empty"); }
        catch (JsonException) { return FieldByField(text); }
    }

    // One number out of range must not cost a hospital.
    static Save FieldByField(string text)
    {
        try
        {
            using var whole = JsonDocument.Parse(text);
            return Save.Read(whole.RootElement, RecordFields);
        }
        catch (JsonException problem) { throw new UnreadableRecordException(problem.Message, problem); }
    }

    // The record in play -----------------------------------------------------------------------------------------------

    sealed class Holder { public Save? Save; }

    static readonly PerRun<Holder> Current = new(() => new());

    /// <summary>
    /// That of the hospital which is shown, the player's own or another one: to be read, for what a visitor writes into it is lost.
    /// The player's is <see cref="OwnRecord"/>.
    /// </summary>
    public static Save SaveState
    {
        get
        {
            if (Current.Value.Save is { } save) return save;
            AnalyticsController.instance.ReportBug("hospital_reset");
            throw new IsoException("Fatal Failure of SaveState. Tried to reset hospital to DefaultSave!");
        }
        set => Current.Value.Save = value;
    }

    /// <summary>
    /// The player's own, into which every save writes, on a visit too; null while no hospital stands. It is as old as the last save:
    /// <see cref="SaveSynchronizer.WriteRecord()"/> brings it up to date.
    /// </summary>
    public static Save? OwnRecord => VisitingController.Visiting ? VisitingController.Instance.LocalSave : AreaMapController.HomeMapLoaded ? SaveState : null;

    /// <summary>What keeps the medicines; every hospital has them from the start.</summary>
    internal static readonly string[] FirstStores = ["PanCollector$(56,54)/West/working;0/0", "EliStore$(62,54)/South/working",
        "EliTank$(62,50)/South/working"];

    /// <summary>What a new player begins with.</summary>
    public static Save GenerateDefaultSave()
    {
        var now = (long)ServerTime.getTime();
        AnalyticsController.instance.ReportFunnel("Level", 1, "1");
        return new Save
        {
            ID = CognitoEntry.UserID,
            FacebookID = "",
            version = LoadingGame.version,
            gameVersion = Device.GameVersion,
            maxGameVersion = Device.GameVersion,
            saveDateTime = now,
            MaternitySaveDateTime = now,
            Level = 1,
            CoinAmount = 650,
            DiamondAmount = 40,
            LaboratoryObjectsData = [.. FirstStores, "ProbTabCover$(58,52)/North/working"],
            ClinicObjectsData = ["2xBedsRoom$(35,29)/South/working;0?0%0?WaitForPatientSpawn%WaitForPatientSpawn"],
            PatioObjectsData = ["pond$(47,40)/North/working/null/"],
            TutorialStepTag = "zero",
            NonLinearCompletion = "",
            PharmacySlots = 6,
            AdvancedPatientCounter = "0;0;0;0;0;0",
            AdvancedCuresCounter = "0;0;0;0",
        };
    }

    // Versions ---------------------------------------------------------------------------------------------------------

    /// <summary>A record of this version was written by a newer game, which this one can't read.</summary>
    public static bool SaveVersionIsNewerThanGameVerion(string? saveGameVersion) => Compare(saveGameVersion, Device.GameVersion) > 0;

    /// <summary>This game is newer than any that played the record before.</summary>
    /// <param name="maxCanBeZeroInThisCase">A version that can't be read counts as old too.</param>
    public static bool CheckIfGameUpgraded(string? currBundleVer, string? maxBundleVer, bool maxCanBeZeroInThisCase)
    {
        if (string.IsNullOrEmpty(maxBundleVer)) return true;
        if (!maxCanBeZeroInThisCase && (IsZero(maxBundleVer) || IsZero(currBundleVer))) return false;
        return Compare(currBundleVer, maxBundleVer) > 0;
    }

    // Part by part, as far as both go: 2.10 is newer than 2.9, and 1.2 is neither newer nor older than 1.2.5.
    static int Compare(string? left, string? right)
    {
        foreach (var (a, b) in Parts(left).Zip(Parts(right)))
            if (a != b) return a.CompareTo(b);
        return 0;
    }

    static bool IsZero(string? version) => Parts(version).All(static part => part == 0);

    static IEnumerable<int> Parts(string? version) =>
        (version ?? "").Split('.').Select(static part => int.TryParse(part, out var number) ? number : 0);
}
