using System.IO.Compression;

namespace Wendmoor.Core;

/// <summary>A zip archive with files that weren't shipped with the program. It is read in place and never unpacked.</summary>
public sealed class AssetBundle
{
    readonly string file;

    /// <summary>Opens the bundle. Throws an exception if the file isn't a zip archive.</summary>
    public AssetBundle(string file)
    {
        this.file = file;
        using var archive = ZipFile.OpenRead(file);
        FileNames = [.. archive.Entries.Select(static entry => entry.FullName)];
    }

    public IReadOnlyList<string> FileNames { get; }

    /// <summary>Returns the content of a file; null if the bundle doesn't contain it.</summary>
    public byte[]? Read(string name)
    {
        using var archive = ZipFile.OpenRead(file);
        if (archive.GetEntry(name) is not { } entry) return null;
        using var content = entry.Open();
        using var copy = new MemoryStream();
        content.CopyTo(copy);
        return copy.ToArray();
    }
}
