using Wendmoor.Platform.Services;

namespace Wendmoor.Backend;

/// <summary>Where this build finds its back end: "services/backend.json". An address that is empty means this machine.</summary>
public sealed record BackendSettings
{
#pragma warning disable RS0030 // Reads a file; whoever needs it waits for it.
    static readonly PerRun<Task<BackendSettings>> reading = new(() => Task.Run(() => Content.Read<BackendSettings>("services/backend.json")));
#pragma warning restore RS0030

    public static BackendSettings Current
    {
        get => reading.Value.GetAwaiter().GetResult();
        set => reading.Set(Task.FromResult(value));
    }

    /// <summary>Being read beside the program's start.</summary>
    internal static Task<BackendSettings> Reading => reading.Value;

    /// <summary>A region, ":" and the pool's id: who issues the players' identities.</summary>
    public required string IdentityPoolID { get; init; }
    public required string DevIdentityPoolID { get; init; }

    /// <summary>The service that issues the identities and the keys to the tables.</summary>
    public string IdentityAddress { get; init; } = "";

    /// <summary>The endpoint of the database with the tables; or a "file:" that several programs on this machine share, to try out a town.</summary>
    public string TablesAddress { get; init; } = "";

    /// <summary>Others reach the tables too, the player's own second device among them. Else they lie in the player's file.</summary>
    public bool SharesTables => TablesAddress.Length > 0;

    /// <summary>With whom players sign in to take the hospital along; nobody without an address, or without shared tables.</summary>
    public OpenIdProvider SignIn { get; init; } = new();

    // Addresses that the configuration row may replace.
    public string RandomFriendsAddress { get; init; } = "";
    public string FriendCodeAddress { get; init; } = "";
    public string CharityAddress { get; init; } = "";
}
