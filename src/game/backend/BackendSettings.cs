using Wendmoor.Platform.Services;

namespace Wendmoor.Backend;

/// <summary>Where this build finds its back end, read from "services/backend.json". An empty address means this machine.</summary>
public sealed record BackendSettings
{
#pragma warning disable RS0030 // Only reads a file. Code that needs it waits for it.
    static readonly PerRun<Task<BackendSettings>> reading = new(() => Task.Run(() => Content.Read<BackendSettings>("services/backend.json")));
#pragma warning restore RS0030

    public static BackendSettings Current
    {
        get => reading.Value.GetAwaiter().GetResult();
        set => reading.Set(Task.FromResult(value));
    }

    /// <summary>The settings, which are read in the background while the program starts.</summary>
    internal static Task<BackendSettings> Reading => reading.Value;

    /// <summary>The pool that issues the players' identities: a region, ":" and the pool's id.</summary>
    public required string IdentityPoolID { get; init; }
    public required string DevIdentityPoolID { get; init; }

    /// <summary>The service that issues the identities and the keys to the tables.</summary>
    public string IdentityAddress { get; init; } = "";

    /// <summary>
    /// The endpoint of the database with the tables. It can also be a "file:" that several programs on this machine share, to try out a town.
    /// </summary>
    public string TablesAddress { get; init; } = "";

    /// <summary>Whether others can reach the tables too, including the player's own second device. If not, the tables are in the player's file.</summary>
    public bool SharesTables => TablesAddress.Length > 0;

    /// <summary>The provider for taking the hospital to other devices. Nobody can sign in without its address, or without shared tables.</summary>
    public OpenIdProvider SignIn { get; init; } = new();

    // Addresses that the configuration row may replace.
    public string RandomFriendsAddress { get; init; } = "";
    public string FriendCodeAddress { get; init; } = "";
    public string CharityAddress { get; init; } = "";
}
