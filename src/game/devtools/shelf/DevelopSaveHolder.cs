namespace Wendmoor.DevTools.Shelf;

/// <summary>
/// The test hospital that was chosen for this run of the program. It has an identity of its own, so the player's own hospital isn't affected, and
/// the test hospital can be continued later.
/// </summary>
public sealed record DevelopSaveHolder(string Version, string SaveName) : ITestHospital
{
    /// <summary>Null if the game isn't using a test hospital.</summary>
    public static DevelopSaveHolder? Instance
    {
        get => StartOptions.Current.TestHospital as DevelopSaveHolder;
        set => StartOptions.Current = StartOptions.Current with { TestHospital = value ?? BuildDefault };
    }

    /// <summary>The test hospital with which this build starts by default, as set in content/build.json. Usually null.</summary>
    public static DevelopSaveHolder? BuildDefault => DevelopGameParameters.Current is { useDevelopSceneForcedCognito: true } build
        ? new(build.DevelopSceneUsedVersion, build.DevelopSceneUsedSave) : null;

    public string ForcedCognito => $"_{Version}_{SaveName}";

    /// <summary>Returns the hospital as if it had been saved a moment ago, or null if its file no longer exists.</summary>
    public Save? LoadInitialSave()
    {
        if (DevelopSaveLoadController.Read(SaveName) is not { } record) return null;
        record.ID = CognitoEntry.SaveID;
        record = HospitalLoader.RepairAndUpgrade(record);
        record.saveDateTime = record.MaternitySaveDateTime = (long)ServerTime.getTime();
        return record;
    }
}
