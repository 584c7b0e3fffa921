using Wendmoor.Platform.Services;

namespace Wendmoor.Hospital;

/// <summary>Where this build finds its back end: "services/backend.json". An address that is empty means this machine.</summary>
public sealed record BackendSettings
{
    static readonly PerRun<BackendSettings> current = new(() => Connect(Content.Read<BackendSettings>("services/backend.json")));

    public static BackendSettings Current { get => current.Value; set => current.Set(Connect(value)); }

    /// <summary>Puts the real services behind their lines where an address is set.</summary>
    static BackendSettings Connect(BackendSettings settings)
    {
        var services = OutsideServices.Current;
        if (settings.IdentityAddress.Length > 0) services.Identity.Behind = new IdentityPool(new Uri(settings.IdentityAddress));
        if (settings.VersionAddress.Length > 0) services.Version.Behind = new WebVersionCheck();
        return settings;
    }

    /// <summary>A region, ":" and the pool's id: who issues the players' identities.</summary>
    public required string IdentityPoolID { get; init; }
    public required string DevIdentityPoolID { get; init; }

    /// <summary>The service that issues the identities and the keys to the tables.</summary>
    public string IdentityAddress { get; init; } = "";

    /// <summary>The endpoint of the database with the tables.</summary>
    public string TablesAddress { get; init; } = "";

    /// <summary>The service that tells whether a version of the game may still be played.</summary>
    public string VersionAddress { get; init; } = "";

    // Addresses that the configuration row may replace.
    public string RandomFriendsAddress { get; init; } = "";
    public string FriendCodeAddress { get; init; } = "";
    public string CharityAddress { get; init; } = "";
}
