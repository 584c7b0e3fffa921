using System.IO.Compression;

namespace Wendmoor.Neighbours;

/// <summary>
/// Loads the neighbours' hospitals, which were built by a simulated player. Their saves are named
/// <c>content/neighbours/hospitals/ID-LEVEL.json.gz</c>.
/// </summary>
public static class NeighbourHospitals
{
    public const string Folder = "neighbours/hospitals";

    public static string GetFileName(NeighbourProfiles.Profile profile, int level) => $"{profile.id}-{level}.json.gz";

    /// <summary>Returns a neighbour's hospital at this level. There are only saves for some levels, so this may be the save of a lower level.</summary>
    public static Save Load(NeighbourProfiles.Profile profile, int level)
    {
        var save = ReadSave(GetFileName(profile, profile.SavedLevels.Where(savedLevel => savedLevel <= level).DefaultIfEmpty(profile.level).Max()));
        save.ID = profile.id;
        save.HospitalName = profile.name;
        save.Level = level;
        // Make it look as if the neighbour had just been playing.
        save.saveDateTime = save.MaternitySaveDateTime = (long)ServerTime.getTime();
        return save;
    }

    public static Save ReadSave(string fileName)
    {
        using var text = new StreamReader(new GZipStream(File.OpenRead(Path.Combine(Content.Folder, Folder, fileName)), CompressionMode.Decompress));
        return SaveLoadController.FromJson(text.ReadToEnd());
    }
}
