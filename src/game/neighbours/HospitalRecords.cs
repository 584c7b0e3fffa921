using System.IO.Compression;

namespace Wendmoor.Neighbours;

/// <summary>The neighbours' hospitals, which were created by playing. Each is a file named <c>content/neighbours/hospitals/ID-LEVEL.json.gz</c>.</summary>
public static class HospitalRecords
{
    public const string Folder = "neighbours/hospitals";

    public static string NameOf(Street.Resident who, int level) => $"{who.id}-{level}.json.gz";

    /// <summary>Returns a neighbour's hospital at this level.</summary>
    public static Save Of(Street.Resident who, int level)
    {
        var save = Read(NameOf(who, who.Stages.Where(stage => stage <= level).DefaultIfEmpty(who.level).Max()));
        // The time of the save is now, because the neighbours have just been at home.
        (save.ID, save.HospitalName, save.Level) = (who.id, who.name, level);
        save.saveDateTime = save.MaternitySaveDateTime = (long)ServerTime.getTime();
        return save;
    }

    public static Save Read(string name)
    {
        using var text = new StreamReader(new GZipStream(File.OpenRead(Path.Combine(Content.Folder, Folder, name)), CompressionMode.Decompress));
        return SaveLoadController.FromJson(text.ReadToEnd());
    }
}
