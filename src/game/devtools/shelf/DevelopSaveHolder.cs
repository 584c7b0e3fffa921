namespace Wendmoor.DevTools.Shelf;

/// <summary>
/// The test hospital that was chosen for this run of the program. It's played and saved under an identity of its own, so it continues when it's
/// chosen again, and the player's own hospital isn't affected.
/// </summary>
public sealed record DevelopSaveHolder(string Version, string SaveName) : ITriedHospital
{
    /// <summary>The chosen test hospital, or null if the player plays their own hospital.</summary>
    public static DevelopSaveHolder? Instance
    {
        get => StartOptions.Current.TriedHospital as DevelopSaveHolder;
        set => StartOptions.Current = StartOptions.Current with { TriedHospital = value ?? OfBuild };
    }

    /// <summary>The test hospital with which every run starts, as set in content/build.json. Usually null.</summary>
    public static DevelopSaveHolder? OfBuild => DevelopGameParameters.Current is { useDevelopSceneForcedCognito: true } build
        ? new(build.DevelopSceneUsedVersion, build.DevelopSceneUsedSave) : null;

    public string ForcedCognito => $"_{Version}_{SaveName}";

    /// <summary>Returns the hospital as if it had been saved a moment ago, or null if its file no longer exists.</summary>
    public Save? Open()
    {
        if (DevelopSaveLoadController.Read(SaveName) is not { } record) return null;
        record.ID = CognitoEntry.SaveID;
        record = Homecoming.Prepared(record);
        record.saveDateTime = record.MaternitySaveDateTime = (long)ServerTime.getTime();
        return record;
    }
}
