using Amazon.DynamoDBv2.DocumentModel;
using Wendmoor.Platform.Services;

namespace Wendmoor.Hospital.Connectors;

// Each connector gives access to one table.

public static class SaveConnector
{
    public static Task SaveAsync(Save item) => CloudTables.Save(item);

    /// <summary>Replaces the stored row, unless another device has changed it in the meantime.</summary>
    /// <param name="expectedRow">The version of the row that this device last saw; null if there was no row.</param>
    /// <returns>False if another device has saved in the meantime.</returns>
    public static Task<bool> TryReplace(Save item, RowStamp? expectedRow) =>
        CloudTables.SaveIfUnchanged(item, expectedRow?.Attributes ?? RowStamp.MissingRowAttributes);

    static readonly PerRun<Fallback> fallback = new(static () => new());

    sealed class Fallback { public Func<string, Task<Save?>> Load = static _ => Task.FromResult<Save?>(null); }

    public static async Task<Save?> LoadAsync(string saveID) => await CloudTables.Load<Save>(saveID) ?? await fallback.Value.Load(saveID);

    /// <summary>
    /// Sets the function that provides the hospitals of simulated neighbours. These hospitals aren't in the tables, because they would enlarge
    /// the player's data file, which is copied each time the player's hospital is loaded.
    /// </summary>
    public static void SetFallbackLoader(Func<string, Task<Save?>> loadRecord) => fallback.Value.Load = loadRecord;
}

public static class UserConnector
{
    public static Task SaveAsync(UserModel item) => CloudTables.Save(item);
    public static Task<UserModel?> LoadAsync(string userID) => CloudTables.Load<UserModel>(userID);
}

public static class ProviderConnector
{
    public static Task SaveAsync(ProviderModel item) => CloudTables.Save(item);
    public static Task<ProviderModel?> LoadAsync(string providerID) => CloudTables.Load<ProviderModel>(providerID);

    /// <summary>
    /// Saves the row of a social account, but only if the account's hospital hasn't changed since <paramref name="expectedRow"/> was read.
    /// </summary>
    /// <param name="expectedRow">The row that was read, or null if there was none.</param>
    /// <returns>False if the row hasn't been saved.</returns>
    public static Task<bool> TryReplace(ProviderModel item, ProviderModel? expectedRow) =>
        CloudTables.SaveIfUnchanged(item, new Dictionary<string, DynamoDBEntry?>
        { [expectedRow is null ? nameof(item.ProviderID) : nameof(item.SaveID)] = expectedRow?.SaveID });

    /// <summary>Stores the hospital's level in the account's row, unless the account has been linked to another hospital in the meantime.</summary>
    public static Task SaveLevelAsync(ProviderModel item) => CloudTables.UpdateIfUnchanged<ProviderModel>(item.ProviderID,
        new() { [nameof(item.Level)] = item.Level }, new Dictionary<string, DynamoDBEntry?> { [nameof(item.SaveID)] = item.SaveID });

    /// <param name="friends">The ids of the friends' social accounts.</param>
    public static Task<List<ProviderModel>> BatchGetAsync(IReadOnlyCollection<string> friends) => CloudTables.LoadAll<ProviderModel>(friends);
}

public static class PublicSaveConnector
{
    public static Task SaveAsync(PublicSaveModel item) => CloudTables.Save(item);
    public static async Task<PublicSaveModel?> LoadAsync(string saveID) =>
        await CloudTables.Load<PublicSaveModel>(saveID) is { } publicSave ? Sanitise(publicSave) : null;
    public static Task SaveAllAsync(IReadOnlyCollection<PublicSaveModel> items) => CloudTables.SaveAll(items);
    public static async Task<List<PublicSaveModel>> BatchGetAsync(IReadOnlyCollection<string> keys) =>
        (await CloudTables.LoadAll<PublicSaveModel>(keys)).ConvertAll(Sanitise);

    /// <inheritdoc cref="CloudTables.GetSample{T}(string, int)"/>
    public static async Task<List<PublicSaveModel>> GetSampleAsync(string startKey, int count) =>
        (await CloudTables.GetSample<PublicSaveModel>(startKey, count)).ConvertAll(Sanitise);

    // Players can write anything to their own public saves, so invalid names and levels are corrected.
    static PublicSaveModel Sanitise(PublicSaveModel publicSave)
    {
        publicSave.Name = HospitalNames.CleanLoadedName(publicSave.Name);
        publicSave.Level = BaseGameState.ClampLevel(publicSave.Level);
        return publicSave;
    }
}

/// <summary>Reads the game's remote settings. If a row in shared tables lacks a setting, the value that comes with the game is used.</summary>
public static class ConfigConnector
{
    /// <summary>Returns a row of settings; null if there is none, for example because shared tables haven't been set up yet.</summary>
    public static Task<ConfigModel?> LoadAsync(string key)
    {
        if (BackendSettings.Current.AreTablesShared) return LoadWithDefaults<ConfigModel>(key, isRowRequired: true);
        // The game needs these settings to load. They come with the game and are available long before the tables are open, so they are read directly.
        var shipped = CloudTables.ShippedConfigs;
        return OutsideServices.Current.Tables.Send(async () => (await shipped.ConfigureAwait(false)).Find(row => row.Key == key));
    }

    /// <summary>Returns a row of settings that only one feature reads, such as the calendar of town events.</summary>
    /// <param name="file">The content file in which each row is stored under its key.</param>
    public static Task<T?> LoadAsync<T>(string key, string file) where T : class => BackendSettings.Current.AreTablesShared
        ? LoadWithDefaults<T>(key, isRowRequired: false)
        : OutsideServices.Current.Tables.Send(() => Task.FromResult(Content.Read<Dictionary<string, T>>(file).GetValueOrDefault(key)));

    static Task<T?> LoadWithDefaults<T>(string key, bool isRowRequired) where T : class => CloudTables.Execute(async tables =>
    {
        var row = await tables.GetTargetTable<T>().GetItemAsync(key).ConfigureAwait(false);
        if (row is null && isRowRequired) return null;
        var settings = ShippedSettings.Find(key);
        if (row is not null)
            foreach (var (name, value) in row) (settings ??= [])[name] = value;
        return settings is null ? null : tables.FromDocument<T>(settings);
    });
}

public static class AnalyticsConnector
{
    public static Task SaveAsync(AnalyticsModel item) => CloudTables.Save(item);
    public static Task<AnalyticsModel?> LoadAsync(string key) => CloudTables.Load<AnalyticsModel>(key);
}
