using System.Security.Cryptography;
using System.Text;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>Asset bundles that have been downloaded to the player's folder. They are identified by address and version.</summary>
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
    public Task<AssetBundle> Get(string address, int version, Action<float>? progress = null)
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

    // The file gets its final name only when it is complete. If the program is killed during the download, no incomplete file is mistaken for a bundle.
    void Download(string address, string file, Action<float>? progress)
    {
        Directory.CreateDirectory(folder);
        var partialFile = file + ".part";
        using (var answer = IsWeb(address) ? Web.Send(new HttpRequestMessage(HttpMethod.Get, address), HttpCompletionOption.ResponseHeadersRead) : null)
        using (var from = answer?.EnsureSuccessStatusCode().Content.ReadAsStream() ?? File.OpenRead(address))
        using (var to = File.Create(partialFile))
        {
            var length = answer is null ? from.Length : answer.Content.Headers.ContentLength;
            var block = new byte[1 << 16];
            for (int count; (count = from.Read(block)) > 0;)
            {
                to.Write(block, 0, count);
                if (length > 0) progress?.Invoke(to.Length / (float)length);
            }
            if (length is { } whole && to.Length != whole) throw new IOException($"Only {to.Length} of {whole} bytes arrived from {address}.");
            to.Flush(flushToDisk: true);
        }
        File.Move(partialFile, file, overwrite: true);
    }

    static bool IsWeb(string address) => Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is ("https" or "http");

    string GetPath(string address, int version) =>
        Path.Combine(folder, $"{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(address)))[..24]}-{version}.zip");
}
