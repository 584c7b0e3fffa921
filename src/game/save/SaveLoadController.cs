using System.Text;
using System.Text.Json;
using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Saving;

/// <summary>
/// Reads and writes the hospital records on this device, and holds the record of the hospital that is shown. Also creates the first record of a
/// new player, and compares versions.
/// </summary>
public static class SaveLoadController
{
    static readonly JsonSerializerOptions JsonOptions = new() { IncludeFields = true };

    // The device's records ---------------------------------------------------------------------------------------------

    /// <summary>Stores a record on this device. When the task completes, the record is on disk.</summary>
    /// <param name="data">Must not be changed afterwards, because it is written in the background.</param>
    public static Task SaveGame(Save data) =>
        Preferences.SetInBackground(data.ID!, () => Convert.ToBase64String(JsonSerializer.SerializeToUtf8Bytes(data, JsonOptions)));

    /// <summary>Returns the record that is stored under this id, or null if there is none.</summary>
    /// <exception cref="UnreadableRecordException">There is a record, but it can't be read.</exception>
    public static Save? LoadSaveFromFile(string id)
    {
        Preferences.FinishWriting();
        return Decode(Preferences.GetString(id));
    }

    /// <summary>Returns the record from the copy that was made when the hospital was last loaded. Use it only if no other record can be read.</summary>
    /// <inheritdoc cref="LoadSaveFromFile"/>
    public static Save? LoadSaveFromBackup(string id) => Decode(PlayerData.ReadFromBackup(id));

    static Save? Decode(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        try { return FromJson(Encoding.UTF8.GetString(Convert.FromBase64String(text))); }
        catch (FormatException exception) { throw new UnreadableRecordException("it isn't Base64", exception); }
    }

    /// <summary>Keeps a copy of a damaged record, because the next save overwrites the original, and somebody may still be able to repair it.</summary>
    public static void BackUpDamaged(string id)
    {
        Preferences.SetString(id + ":unreadable", Preferences.GetString(id));
        Preferences.Flush();
    }

    // Hospitals that come with the game, from content/records.

    public static bool HasSaveInResources(string fileName) => Content.FileExists($"records/{fileName}.json");

    public static Save? LoadGameFromResourceJSON(string fileName) => HasSaveInResources(fileName) ? Content.Read<Save>($"records/{fileName}.json") : null;

    public static string ToJson(Save record) => JsonSerializer.Serialize(record, JsonOptions);

    /// <exception cref="UnreadableRecordException">The text isn't a valid record.</exception>
    public static Save FromJson(string text)
    {
        try { return JsonSerializer.Deserialize<Save>(text, JsonOptions) ?? throw new UnreadableRecordException("it is empty"); }
        catch (JsonException) { return ReadFieldByField(text); }
    }

    // Reads the fields one by one, so that a single invalid value doesn't make the whole record unreadable.
    static Save ReadFieldByField(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            return Save.FromJson(document.RootElement, JsonOptions);
        }
        catch (JsonException exception) { throw new UnreadableRecordException(exception.Message, exception); }
    }

    // The record in play -----------------------------------------------------------------------------------------------

    sealed class Holder { public Save? Save; }

    static readonly PerRun<Holder> Current = new(() => new());

    /// <summary>
    /// The record of the hospital that is shown, which may belong to the player or to somebody else. Only read from it, because anything written
    /// during a visit is lost. The player's own record is <see cref="OwnRecord"/>.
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
    /// The player's own record, even during a visit; null while no hospital is loaded. It contains the state at the last save. Call
    /// <see cref="SaveSynchronizer.UpdateRecord()"/> to update it.
    /// </summary>
    public static Save? OwnRecord => VisitingController.Visiting ? VisitingController.Instance.LocalSave : AreaMapController.HomeMapLoaded ? SaveState : null;

    /// <summary>The panacea collector, and the buildings that store elixirs and medicines. Every hospital has them from the start.</summary>
    internal static readonly string[] InitialStorageLines = ["PanCollector$(56,54)/West/working;0/0", "EliStore$(62,54)/South/working",
        "EliTank$(62,50)/South/working"];

    public static Save GenerateDefaultSave()
    {
        var now = (long)ServerTime.getTime();
        AnalyticsController.instance.ReportFunnel("Level", stepNumber: 1, "1");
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
            LaboratoryObjectsData = [.. InitialStorageLines, "ProbTabCover$(58,52)/North/working"],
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

    /// <summary>Whether the game version in a record is newer than the running game. If so, the player can't continue with this record.</summary>
    public static bool SaveVersionIsNewerThanGameVerion(string? saveGameVersion) => CompareVersions(saveGameVersion, Device.GameVersion) > 0;

    /// <summary>
    /// Whether this version of the game is newer than every version in which the hospital has been played so far. Also true if
    /// <paramref name="maxBundleVer"/> is null or empty.
    /// </summary>
    /// <param name="maxCanBeZeroInThisCase">Whether an unreadable version counts as version 0. If false, the method returns false for such a
    /// version.</param>
    public static bool CheckIfGameUpgraded(string? currBundleVer, string? maxBundleVer, bool maxCanBeZeroInThisCase)
    {
        if (string.IsNullOrEmpty(maxBundleVer)) return true;
        if (!maxCanBeZeroInThisCase && (IsZero(maxBundleVer) || IsZero(currBundleVer))) return false;
        return CompareVersions(currBundleVer, maxBundleVer) > 0;
    }

    // The parts are compared as numbers, so 2.10 is newer than 2.9. Parts that only one of the versions has are ignored, so 1.2 counts as equal to 1.2.5.
    static int CompareVersions(string? left, string? right)
    {
        foreach (var (a, b) in ParseVersion(left).Zip(ParseVersion(right)))
            if (a != b) return a.CompareTo(b);
        return 0;
    }

    static bool IsZero(string? version) => ParseVersion(version).All(static part => part == 0);

    static IEnumerable<int> ParseVersion(string? version) =>
        (version ?? "").Split('.').Select(static part => int.TryParse(part, out var number) ? number : 0);
}
