namespace Wendmoor.DevTools.Shelf;

/// <summary>
/// The test hospital that was chosen for this run of the program. It is played under an identity of its own and saved there, so it goes on when it is
/// chosen again, and the player's own hospital never hears of it.
/// </summary>
public sealed record DevelopSaveHolder(string Version, string SaveName) : ITriedHospital
{
    /// <summary>Null for everybody who plays their own.</summary>
    public static DevelopSaveHolder? Instance
    {
        get => StartOptions.Current.TriedHospital as DevelopSaveHolder;
        set => StartOptions.Current = StartOptions.Current with { TriedHospital = value ?? OfBuild };
    }

    /// <summary>The one that content/build.json names, to begin with it each time; mostly none.</summary>
    public static DevelopSaveHolder? OfBuild => DevelopGameParameters.Current is { useDevelopSceneForcedCognito: true } build
        ? new(build.DevelopSceneUsedVersion, build.DevelopSceneUsedSave) : null;

    public string ForcedCognito => $"_{Version}_{SaveName}";

    /// <summary>The hospital as it begins: everybody in it was here a moment ago. Null when the shelf has lost it.</summary>
    public Save? Open()
    {
        if (DevelopSaveLoadController.Read(SaveName) is not { } record) return null;
        record.ID = CognitoEntry.SaveID;
        record = Homecoming.Prepared(record);
        record.saveDateTime = record.MaternitySaveDateTime = (long)ServerTime.getTime();
        return record;
    }
}
