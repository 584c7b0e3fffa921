using System.Security.Cryptography;
using System.Text;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>Downloads asset bundles and keeps them on this device. They are identified by address and version.</summary>
public sealed class BundleCache(string folder)
{
    static readonly PerRun<BundleCache> Current = new(static () => new BundleCache(Path.Combine(PlayerData.Folder ?? Path.GetTempPath(), "bundles")));

    // The timeout only covers the wait for the server's answer. The download itself may take as long as it needs.
    static readonly HttpClient Web = new() { Timeout = TimeSpan.FromSeconds(30) };

    public static BundleCache Instance => Current.Value;

    public bool Has(string address, int version) => File.Exists(GetPath(address, version));

    /// <summary>Opens a bundle, and downloads it first if necessary.</summary>
    /// <param name="address">The path of a file, or a web address.</param>
    /// <param name="progress">Called with the fraction that has been downloaded so far, possibly on another thread.</param>
    public Task<AssetBundle> GetOrDownload(string address, int version, Action<float>? progress = null)
    {
        var file = GetPath(address, version);
        return Background.Run(() =>
        {
            if (!File.Exists(file)) Download(address, file, progress);
            try { return new AssetBundle(file); }
            catch (InvalidDataException)
            {
                // A damaged file is deleted, because it would otherwise cause the same failure at every start.
                File.Delete(file);
                throw;
            }
        });
    }

    // The file gets its final name only when it is complete, so that an unfinished download is never mistaken for a bundle.
    void Download(string address, string file, Action<float>? progress)
    {
        Directory.CreateDirectory(folder);
        var partialFile = file + ".part";
        using (var response = IsWeb(address) ? Web.Send(new HttpRequestMessage(HttpMethod.Get, address), HttpCompletionOption.ResponseHeadersRead) : null)
        using (var source = response?.EnsureSuccessStatusCode().Content.ReadAsStream() ?? File.OpenRead(address))
        using (var target = File.Create(partialFile))
        {
            var length = response is null ? source.Length : response.Content.Headers.ContentLength;
            var buffer = new byte[1 << 16];
            for (int count; (count = source.Read(buffer)) > 0;)
            {
                target.Write(buffer, 0, count);
                if (length > 0) progress?.Invoke(target.Length / (float)length);
            }
            if (length is { } expectedLength && target.Length != expectedLength) throw new IOException($"Only {target.Length} of {expectedLength} bytes arrived from {address}.");
            target.Flush(flushToDisk: true);
        }
        File.Move(partialFile, file, overwrite: true);
    }

    static bool IsWeb(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is ("https" or "http");

    string GetPath(string address, int version) =>
        Path.Combine(folder, $"{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(address)))[..24]}-{version}.zip");
}
