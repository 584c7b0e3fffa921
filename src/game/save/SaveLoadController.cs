using Wendmoor.Platform.Services;

namespace Wendmoor.Hospital;

/// <summary>The record that the hospital was last built from, the record of a new player, and how versions compare.</summary>
public static class SaveLoadController
{
    sealed class Holder { public Save? Save; }

    static readonly PerRun<Holder> Current = new(() => new());

    public static Save SaveState
    {
        get => Current.Value.Save ?? throw new IsoException("Fatal Failure of SaveState. Tried to reset hospital to DefaultSave!");
        set => Current.Value.Save = value;
    }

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
            LaboratoryObjectsData =
            [
                "PanCollector$(56,54)/West/working;0/0", "EliStore$(62,54)/South/working", "EliTank$(62,50)/South/working",
                "ProbTabCover$(58,52)/North/working",
            ],
            ClinicObjectsData = ["2xBedsRoom$(35,29)/South/working;0?0%0?WaitForPatientSpawn%WaitForPatientSpawn"],
            PatioObjectsData = ["pond$(47,40)/North/working/null/"],
            TutorialStepTag = "zero",
            NonLinearCompletion = "",
            PharmacySlots = 6,
            AdvancedPatientCounter = "0;0;0;0;0;0",
            AdvancedCuresCounter = "0;0;0;0",
        };
    }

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
