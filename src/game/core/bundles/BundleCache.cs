using System.Security.Cryptography;
using System.Text;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Core;

/// <summary>Bundles that were fetched once, by their address and version, in the player's folder.</summary>
public sealed class BundleCache(string folder)
{
    static readonly PerRun<BundleCache> Current = new(static () => new BundleCache(Path.Combine(PlayerData.Folder ?? Path.GetTempPath(), "bundles")));

    // Time to wait for an answer; the file itself may take as long as it needs.
    static readonly HttpClient Web = new() { Timeout = TimeSpan.FromSeconds(30) };

    public static BundleCache Instance => Current.Value;

    public bool Has(string address, int version) => File.Exists(FileOf(address, version));

    /// <summary>Opens a bundle, fetching it first when it isn't here.</summary>
    /// <param name="address">A file or a web address.</param>
    /// <param name="progress">Gets the share that has come, from any thread.</param>
    public Task<AssetBundle> Get(string address, int version, Action<float>? progress = null)
    {
        var file = FileOf(address, version);
        return Background.Run(() =>
        {
            if (!File.Exists(file)) Fetch(address, file, progress);
            try { return new AssetBundle(file); }
            catch (InvalidDataException)
            {
                // Kept, it would fail at every start.
                File.Delete(file);
                throw;
            }
        });
    }

    // It gets its name only when it is whole: a kill on the way leaves nothing that looks like a bundle.
    void Fetch(string address, string file, Action<float>? progress)
    {
        Directory.CreateDirectory(folder);
        var arriving = file + ".part";
        using (var answer = IsWeb(address) ? Web.Send(new HttpRequestMessage(HttpMethod.Get, address), HttpCompletionOption.ResponseHeadersRead) : null)
        using (var from = answer?.EnsureSuccessStatusCode().Content.ReadAsStream() ?? File.OpenRead(address))
        using (var to = File.Create(arriving))
        {
            var length = answer is null ? from.Length : answer.Content.Headers.ContentLength;
            var block = new byte[1 << 16];
            for (int count; (count = from.Read(block)) > 0;)
            {
                to.Write(block, 0, count);
                if (length > 0) progress?.Invoke(to.Length / (float)length);
            }
            if (length is { } whole && to.Length != whole) throw new IOException($"Only {to.Length} of {whole} bytes came from {address}.");
            to.Flush(flushToDisk: true);
        }
        File.Move(arriving, file, overwrite: true);
    }

    static bool IsWeb(string address) => Uri.TryCreate(address, UriKind.Absolute, out var page) && page.Scheme is ("https" or "http");

    string FileOf(string address, int version) =>
        Path.Combine(folder, $"{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(address)))[..24]}-{version}.zip");
}
