using System.Text.RegularExpressions;
using Wendmoor.Neighbours;

namespace Wendmoor.DevTools.Shelf;

/// <summary>Test hospitals of a version of the save records.</summary>
public sealed record VersionSave(string Version, string[] Saves);

/// <summary>
/// The shelf of test hospitals: one as each old version wrote it, from content/records/shelf, and those of the neighbours, which were all grown by
/// playing, as they stand at many levels.
/// </summary>
public static partial class DevelopSaveLoadController
{
    const string OldOnes = "records/shelf";

    /// <summary>The newest first.</summary>
    public static VersionSave[] Versions =>
    [
        new(LoadingGame.version, [.. Files(HospitalRecords.Folder).OrderBy(NumberIn).ThenBy(static name => name, StringComparer.Ordinal)]),
        .. Files(OldOnes).GroupBy(NumberIn).OrderByDescending(static version => version.Key)
            .Select(static version => new VersionSave($"{version.Key}", [.. version])),
    ];

    static IEnumerable<string> Files(string folder) =>
        Directory.GetFiles(Path.Combine(Content.Folder, folder)).Select(static file => Path.GetFileName(file).Split('.')[0]);

    /// <summary>"casa-limone-12" stands at level 12, "rowan-house-69" was written by version 69.</summary>
    static int NumberIn(string name) => LastNumber().Match(name) is { Success: true } number && SaveText.Read(number.Value, out int read) ? read : 0;

    [GeneratedRegex(@"\d+$")]
    private static partial Regex LastNumber();

    /// <summary>None for a version that there isn't.</summary>
    public static string[] GetSaves(string version, IEnumerable<VersionSave> versions) => versions.FirstOrDefault(one => one.Version == version)?.Saves ?? [];

    /// <summary>Null when there is no such hospital.</summary>
    public static Save? Read(string name) => SaveLoadController.LoadGameFromResourceJSON($"shelf/{name}")
        ?? (Content.Has($"{HospitalRecords.Folder}/{name}.json.gz") ? HospitalRecords.Read($"{name}.json.gz") : null);
}
