using System.IO.Compression;

namespace Wendmoor.Core;

/// <summary>Files that didn't come with the program: a zip archive, read where it lies and never unpacked.</summary>
public sealed class AssetBundle
{
    readonly string file;

    /// <summary>Fails when the file is no bundle.</summary>
    public AssetBundle(string file)
    {
        this.file = file;
        using var archive = ZipFile.OpenRead(file);
        Names = [.. archive.Entries.Select(static entry => entry.FullName)];
    }

    public IReadOnlyList<string> Names { get; }

    /// <summary>Null when the bundle has no such file.</summary>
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
