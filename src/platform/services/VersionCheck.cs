using System.Net.Http;

namespace Wendmoor.Platform.Services;

/// <summary>Tells whether a version of the game may still be played.</summary>
public interface IVersionCheck
{
    Task<WebAnswer> Get(string address);
}

/// <param name="IsConnected">False when nobody answered at all.</param>
public sealed record WebAnswer(bool IsConnected, int Status, string Body, string Error)
{
    public bool IsSuccess => Status is >= 200 and < 300;
}

/// <summary>Answers from the file "services/version.json", whatever the address.</summary>
public sealed class LocalVersionCheck : IVersionCheck
{
    public async Task<WebAnswer> Get(string address) =>
        new(true, 200, await File.ReadAllTextAsync(Path.Combine(Content.Folder, "services/version.json")).ConfigureAwait(false), "");
}

/// <summary>Asks the real service; in use when its address is set.</summary>
public sealed class WebVersionCheck : IVersionCheck
{
    static readonly HttpClient web = new() { Timeout = TimeSpan.FromSeconds(10), MaxResponseContentBufferSize = 1 << 16 };

    public async Task<WebAnswer> Get(string address)
    {
        try
        {
            using var answer = await web.GetAsync(address).ConfigureAwait(false);
            var body = await answer.Content.ReadAsStringAsync().ConfigureAwait(false);
            return new WebAnswer(true, (int)answer.StatusCode, body, answer.IsSuccessStatusCode ? "" : answer.ReasonPhrase ?? "");
        }
        catch (Exception exception) when (exception is HttpRequestException or TaskCanceledException)
        {
            return new WebAnswer(false, 0, "", exception.Message);
        }
    }
}
