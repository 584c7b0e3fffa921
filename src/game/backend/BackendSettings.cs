using Wendmoor.Platform.Services;

namespace Wendmoor.Backend;

/// <summary>
/// The settings for the game's back end, read from "services/backend.json". If the identity service or the tables have no address, a replacement
/// on this machine is used.
/// </summary>
public sealed record BackendSettings
{
    static readonly PerRun<Task<BackendSettings>> loadTask = new(static () =>
    {
        // Tests and plays would otherwise fill a real town with invented players. They only enter a town if somebody names a folder with its address.
        var canUseTown = !Engine.Current.IsDeterministic || !Content.IsShipped;
#pragma warning disable RS0030 // This only reads a file, and code that needs the settings waits for it.
        return Task.Run(() =>
        {
            var settings = Content.Read<BackendSettings>("services/backend.json");
            return canUseTown ? settings : settings.WithoutTown();
        });
#pragma warning restore RS0030
    });

    public static BackendSettings Current
    {
        get => loadTask.Value.GetAwaiter().GetResult();
        set => loadTask.Set(Task.FromResult(value));
    }

    /// <summary>The settings, which are read in the background while the program starts.</summary>
    internal static Task<BackendSettings> LoadTask => loadTask.Value;

    /// <summary>The pool that issues the players' identities: a region, ":" and the pool's id.</summary>
    public required string IdentityPoolID { get; init; }
    public required string DevIdentityPoolID { get; init; }

    /// <summary>The address of the service that issues the players' identities and their access keys for the tables.</summary>
    public string IdentityAddress { get; init; } = "";

    /// <summary>
    /// The address of the database that contains the tables. It can also be a "file:" address. Several programs on this machine can share that
    /// file, to try out a town with several players. Its table "Configs" then needs a row with the key "version", which a play can write.
    /// </summary>
    public string TablesAddress { get; init; } = "";

    /// <summary>Whether other players can reach the tables. If not, the tables are in the player's own data file.</summary>
    public bool AreTablesShared => TablesAddress.Length > 0;

    /// <summary>
    /// The provider with which players sign in to take their hospital to other devices. Nobody can sign in if it has no address or the tables
    /// aren't shared.
    /// </summary>
    public OpenIdProvider SignIn { get; init; } = new();

    // The remote settings can override these addresses. If an address is empty, the game does without that service: it suggests friends and
    // creates friend codes itself, and shows no link to the charity.
    public string RandomFriendsAddress { get; init; } = "";
    public string FriendCodeAddress { get; init; } = "";
    public string CharityAddress { get; init; } = "";

    /// <summary>Returns the same settings without the addresses of anything that players share, so that the stand-ins on this machine are used.</summary>
    public BackendSettings WithoutTown() => this with { IdentityAddress = "", TablesAddress = "", RandomFriendsAddress = "", FriendCodeAddress = "" };
}
