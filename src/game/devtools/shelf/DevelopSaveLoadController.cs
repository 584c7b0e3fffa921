using System.Text.RegularExpressions;
using Wendmoor.Neighbours;

namespace Wendmoor.DevTools.Shelf;

/// <summary>The test hospitals for one version of the save records.</summary>
public sealed record VersionSave(string Version, string[] Saves);

/// <summary>
/// Provides the test hospitals that developers can start from. Some are records in the formats of old versions. The others are the neighbours'
/// hospitals at many levels.
/// </summary>
public static partial class DevelopSaveLoadController
{
    const string OldRecordsFolder = "records/shelf";

    /// <summary>All versions with their test hospitals, beginning with the newest version.</summary>
    public static VersionSave[] Versions =>
    [
        new(LoadingGame.version, [.. GetFileNames(NeighbourHospitals.Folder).OrderBy(GetLastNumber).ThenBy(static name => name, StringComparer.Ordinal)]),
        .. GetFileNames(OldRecordsFolder).GroupBy(GetLastNumber).OrderByDescending(static version => version.Key)
            .Select(static version => new VersionSave($"{version.Key}", [.. version])),
    ];

    static IEnumerable<string> GetFileNames(string folder) =>
        Directory.GetFiles(Path.Combine(Content.Folder, folder)).Select(static file => Path.GetFileName(file).Split('.')[0]);

    /// <summary>Returns the number at the end of a name. "casa-limone-12" is at level 12, and "rowan-house-69" is a record of version 69.</summary>
    static int GetLastNumber(string name) => LastNumber().Match(name) is { Success: true } number && SaveText.TryParse(number.Value, out int read) ? read : 0;

    [GeneratedRegex(@"\d+$")]
    private static partial Regex LastNumber();

    public static string[] GetSaves(string version, IEnumerable<VersionSave> versions) => versions.FirstOrDefault(one => one.Version == version)?.Saves ?? [];

    public static Save? Read(string name) => SaveLoadController.LoadGameFromResourceJSON($"shelf/{name}")
        ?? (Content.FileExists($"{NeighbourHospitals.Folder}/{name}.json.gz") ? NeighbourHospitals.ReadSave($"{name}.json.gz") : null);
}
