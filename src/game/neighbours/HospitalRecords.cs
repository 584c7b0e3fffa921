using System.IO.Compression;
using Wendmoor.Platform.Services;

namespace Wendmoor.Neighbours;

/// <summary>
/// The neighbours' hospitals, each grown by playing it: <c>content/neighbours/hospitals/STYLE-LEVEL.json.gz</c>.
/// </summary>
public static class HospitalRecords
{
    const string Folder = "neighbours/hospitals";

    /// <summary>The largest of a style that somebody of this level would have.</summary>
    public static Save Of(Street.Resident who, int level)
    {
        var files = Directory.GetFiles(Path.Combine(Content.Folder, Folder), who.style + "-*.json.gz")
            .Select(file => (Level: int.Parse(Path.GetFileName(file)[(who.style.Length + 1)..^".json.gz".Length]), Name: Path.GetFileName(file))).OrderBy(static file => file.Level).ToList();
        var save = Read(files.FindLast(file => file.Level <= level) is { Name: { } fitting } ? fitting : files[0].Name);
        // Somebody is at home: they were all here a moment ago.
        (save.ID, save.HospitalName, save.Level) = (who.id, who.name, level);
        save.saveDateTime = save.MaternitySaveDateTime = (long)ServerTime.getTime();
        (save.version, save.gameVersion, save.maxGameVersion) = (LoadingGame.version, Device.GameVersion, Device.GameVersion);
        return save;
    }

    public static Save Read(string name)
    {
        using var text = new StreamReader(new GZipStream(File.OpenRead(Path.Combine(Content.Folder, Folder, name)), CompressionMode.Decompress));
        return SaveLoadController.FromJson(text.ReadToEnd());
    }
}
