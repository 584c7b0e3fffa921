namespace Wendmoor.Platform.Services;

/// <summary>Sends requests to the game's own web service, which suggests friends and assigns friend codes.</summary>
public interface IGameApi
{
    /// <returns>The text of the response, even if its status is an error. Throws an exception if there is no response at all.</returns>
    Task<string> Get(string address);
}

public sealed class GameApi : IGameApi
{
    static readonly HttpClient Web = new() { Timeout = TimeSpan.FromSeconds(10), MaxResponseContentBufferSize = 1 << 18 };

    public async Task<string> Get(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var service) || service.Scheme is not ("https" or "http"))
            throw new ServiceException($"\"{address}\" isn't an address.");
        try
        {
            using var response = await Web.GetAsync(service).ConfigureAwait(false);
            return await response.Content.ReadAsStringAsync().ConfigureAwait(false);
        }
        catch (TaskCanceledException) { throw new ServiceException($"{service.Host} didn't answer in time."); }
    }
}
