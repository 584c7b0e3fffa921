namespace Wendmoor.Platform.Services;

/// <summary>Checks whether a version of the game may still be played.</summary>
public interface IVersionCheck
{
    /// <param name="address">The address to ask, which ends with the version in question. If no service is set up, this is just a relative path.</param>
    Task<WebResult> Get(string address);
}

public sealed record WebResult(int Status, string Body, string Error)
{
    public bool IsSuccess => Status is >= 200 and < 300;
}

/// <summary>Asks the web service at the given address. If this isn't a valid web address, reads the answer from the file "services/version.json".</summary>
public sealed class VersionCheck : IVersionCheck
{
    static readonly HttpClient Web = new() { Timeout = TimeSpan.FromSeconds(10), MaxResponseContentBufferSize = 1 << 16 };

    public async Task<WebResult> Get(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var service) || service.Scheme is not ("https" or "http"))
            return new WebResult(Status: 200, await File.ReadAllTextAsync(Path.Combine(Content.Folder, "services/version.json")).ConfigureAwait(false), Error: "");
        try
        {
            using var response = await Web.GetAsync(service).ConfigureAwait(false);
            var body = await response.Content.ReadAsStringAsync().ConfigureAwait(false);
            return new WebResult((int)response.StatusCode, body, response.IsSuccessStatusCode ? "" : response.ReasonPhrase ?? "");
        }
        catch (Exception exception) when (exception is HttpRequestException or TaskCanceledException)
        {
            return new WebResult(Status: 0, Body: "", exception.Message);
        }
    }
}
