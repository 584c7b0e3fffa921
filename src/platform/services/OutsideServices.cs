using System.Net.NetworkInformation;

namespace Wendmoor.Platform.Services;

/// <summary>
/// The outside services that the game uses. By default, stand-ins on this machine replace them, so that the game can be played without internet.
/// No request leaves the machine unless an address is set.
/// </summary>
public sealed class OutsideServices
{
    static readonly PerRun<OutsideServices> current = new(() => new());

    public static OutsideServices Current => current.Value;

    public Service<IIdentity> Identity { get; } = new("identity", new LocalIdentity());

    /// <summary>The cloud tables. The game itself creates the database client that accesses them.</summary>
    public Service Tables { get; } = new("tables");

    public Service<IGameApi> Api { get; } = new("api", new GameApi());
    public Service<IVersionCheck> Version { get; } = new("version", new VersionCheck());
    public Service<IDecisions> Decisions { get; } = new("decisions", new LocalDecisions());
    public Service<IRemoteSettings> Settings { get; } = new("settings", new LocalSettings());
    public Service<IAnalytics> Analytics { get; } = new("analytics", new EventLog());
    public Service<IAds> Ads { get; } = new("ads", new LocalAds());
    public Service<IStore> Store { get; } = new("store", new PlayMoneyStore());
    public Service<ISocial> Social { get; } = new("social", new NoSocial());
    public Service<INotifications> Notifications { get; } = new("notifications", new NotificationScheduler());

    public IEnumerable<Service> All => [Identity, Tables, Api, Version, Decisions, Settings, Analytics, Ads, Store, Social, Notifications];

    public bool AreTablesRemote { private get; set; }

    /// <summary>Whether the game's tables can probably be reached. The game treats this as having an internet connection.</summary>
    public bool AreCloudTablesReachable => Tables.State is not ServiceState.Offline && (!AreTablesRemote || NetworkInterface.GetIsNetworkAvailable());

    /// <param name="name">A service's name, or "all".</param>
    /// <returns>False if there is no such service.</returns>
    public bool SetState(string name, ServiceState state)
    {
        var found = All.Where(service => name == "all" || service.Name == name).ToList();
        foreach (var service in found) service.State = state;
        return found.Count > 0;
    }
}
