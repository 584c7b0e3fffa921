using System.IO.Compression;

namespace Wendmoor.Core;

/// <summary>Files that weren't shipped with the program. They are in a zip archive, which is read in place and never unpacked.</summary>
public sealed class AssetBundle
{
    readonly string file;

    /// <summary>Throws an exception if the file isn't a bundle.</summary>
    public AssetBundle(string file)
    {
        this.file = file;
        using var archive = ZipFile.OpenRead(file);
        Names = [.. archive.Entries.Select(static entry => entry.FullName)];
    }

    public IReadOnlyList<string> Names { get; }

    /// <summary>Returns null if the bundle has no such file.</summary>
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
