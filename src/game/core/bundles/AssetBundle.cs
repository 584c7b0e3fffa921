using System.IO.Compression;

namespace Wendmoor.Core;

/// <summary>Files that didn't come with the program: a zip archive, read where it lies and never unpacked.</summary>
public sealed class AssetBundle(Stream content) : IDisposable
{
    readonly ZipArchive archive = new(content, ZipArchiveMode.Read);

    public IEnumerable<string> Names => archive.Entries.Select(static entry => entry.FullName);

    /// <summary>Null when the bundle has no such file.</summary>
    public byte[]? Read(string name)
    {
        if (archive.GetEntry(name) is not { } entry) return null;
        using var file = entry.Open();
        using var copy = new MemoryStream();
        file.CopyTo(copy);
        return copy.ToArray();
    }

    public void Dispose() => archive.Dispose();
}
