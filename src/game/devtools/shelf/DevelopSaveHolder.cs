namespace Wendmoor.DevTools.Shelf;

/// <summary>
/// The test hospital that was chosen for this run of the program. It is played under an identity of its own and saved there, so it goes on when it is
/// chosen again, and the player's own hospital never hears of it.
/// </summary>
public sealed record DevelopSaveHolder(string Version, string SaveName)
{
    sealed class Slot { public DevelopSaveHolder? Chosen; }
    static readonly PerRun<Slot> slot = new(static () => new());

    /// <summary>Null for everybody who plays their own. Without a choice the one that content/build.json names, to begin with it each time.</summary>
    public static DevelopSaveHolder? Instance
    {
        get =>
            slot.Value.Chosen ?? (DevelopGameParameters.Current is { useDevelopSceneForcedCognito: true } build
                ? new(build.DevelopSceneUsedVersion, build.DevelopSceneUsedSave) : null);
        set => slot.Value.Chosen = value;
    }

    /// <summary>What the identity ends in.</summary>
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
