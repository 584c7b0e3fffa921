namespace Wendmoor.Platform.Services;

/// <summary>Provides settings, such as links, that can change without a new version of the game.</summary>
public interface IRemoteSettings
{
    Task<RemoteSettingsResponse> Fetch();
}

public enum SettingsOrigin { Default, Cached, Remote }

public sealed record RemoteSettingsResponse(SettingsOrigin Origin, IReadOnlyDictionary<string, string> Texts);

public sealed class LocalSettings : IRemoteSettings
{
    public Task<RemoteSettingsResponse> Fetch() =>
        Task.FromResult(new RemoteSettingsResponse(SettingsOrigin.Remote, Content.Read<Dictionary<string, string>>("services/settings.json")));
}
