namespace Wendmoor.Hospital;

public sealed partial class AccountManager
{
    public delegate void OnSuccessUserModel(UserModel? userModel);
    public delegate void OnSuccessSave(Save? save);
    public delegate void OnSuccessProvider(ProviderModel? providerModel);
    public delegate void OnSuccessPublicSave(PublicSaveModel? publicSaveModel);
    public delegate void OnSuccessPublicSaves(List<PublicSaveModel> publicSaveModels);
    public delegate void OnSuccessFriends(List<ProviderModel> friends);
    public delegate void OnSuccessConfig(string? value);

    public static void GetUserModel(string userID, OnSuccessUserModel? onSuccess, OnFailure? onFailure) =>
        InvokeCallbacks(UserConnector.LoadAsync(userID), user => onSuccess?.Invoke(user), onFailure);

    public static void PostUserModel(UserModel userModel, OnSuccess? onSuccess, OnFailure? onFailure) =>
        InvokeCallbacks(UserConnector.SaveAsync(userModel), "user model", onSuccess, onFailure);

    public static void GetSave(string saveID, OnSuccessSave? onSuccess, OnFailure? onFailure) =>
        InvokeCallbacks(SaveConnector.LoadAsync(saveID), save => onSuccess?.Invoke(save), onFailure);

    public static void GetPublicSave(string saveID, OnSuccessPublicSave? onSuccess, OnFailure? onFailure) =>
        InvokeCallbacks(PublicSaveConnector.LoadAsync(saveID), publicSave => onSuccess?.Invoke(publicSave), onFailure);

    public static void GetPublicSaves(IEnumerable<string> list, OnSuccessPublicSaves? onSuccess, OnFailure? onFailure)
    {
        var ids = list.Where(id => !string.IsNullOrEmpty(id)).Distinct().ToList();
        if (ids.Count == 0) onSuccess?.Invoke([]);
        else InvokeCallbacks(PublicSaveConnector.BatchGetAsync(ids), publicSaves => onSuccess?.Invoke(publicSaves), onFailure);
    }

    public static void PostPublicSave(PublicSaveModel publicSaveModel, OnSuccess? onSuccess, OnFailure? onFailure) =>
        InvokeCallbacks(PublicSaveConnector.SaveAsync(publicSaveModel), "public save model", onSuccess, onFailure);

    /// <summary>Reads the row of a social account.</summary>
    public static void GetProvider(string providerID, OnSuccessProvider? onSuccess, OnFailure? onFailure) =>
        InvokeCallbacks(ProviderConnector.LoadAsync(providerID), provider => onSuccess?.Invoke(provider), onFailure);

    public static void PostProvider(ProviderModel providerModel, OnSuccess? onSuccess, OnFailure? onFailure) =>
        InvokeCallbacks(ProviderConnector.SaveAsync(providerModel), "provider model", onSuccess, onFailure);

    /// <summary>
    /// Replaces the row of a social account with an earlier version, unless the account has been linked to another hospital in the meantime.
    /// </summary>
    public static void RestoreProvider(ProviderModel previousRow, ProviderModel currentRow) =>
        InvokeCallbacks(ProviderConnector.TryReplace(previousRow, currentRow), "the restored account", onSuccess: null, onFailure: null);

    /// <summary>
    /// Writes the hospital's level to the row of a social account, unless the account has been linked to another hospital in the meantime.
    /// </summary>
    public static void PostLevel(ProviderModel provider) =>
        InvokeCallbacks(ProviderConnector.SaveLevelAsync(provider), "the account's level", onSuccess: null, onFailure: null);

    /// <param name="friends">The ids of the friends' social accounts.</param>
    public static void FindFriendsSaves(IEnumerable<string> friends, OnSuccessFriends? onSuccess, OnFailure? onFailure)
    {
        var ids = friends.Where(id => !string.IsNullOrEmpty(id)).Distinct().ToList();
        if (ids.Count == 0) onSuccess?.Invoke([]);
        else InvokeCallbacks(ProviderConnector.BatchGetAsync(ids), found => onSuccess?.Invoke(found), exception =>
        {
            onFailure?.Invoke(exception);
            Log.Warning("Could not get provider batch:" + exception.Message);
        });
    }

    /// <summary>Reads the number of the newest save format from the remote configuration.</summary>
    public static void GetVersion(OnSuccessConfig? onSuccess, OnFailure? onFailure) =>
        InvokeCallbacks(ConfigConnector.LoadAsync("version"), row => onSuccess?.Invoke(row?.ValueAndroid), onFailure);

    static async void InvokeCallbacks<T>(Task<T> request, Action<T> onSuccess, OnFailure? onFailure)
    {
        try { onSuccess(await request); }
        catch (Exception exception) { InvokeFailure(onFailure, exception); }
    }

    static async void InvokeCallbacks(Task request, string description, OnSuccess? onSuccess, OnFailure? onFailure)
    {
        try
        {
            await request;
            Log.Info("Saved " + description);
            onSuccess?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Warning($"Error saving {description}: {exception.Message}");
            InvokeFailure(onFailure, exception);
        }
    }

    static void InvokeFailure(OnFailure? onFailure, Exception exception)
    {
        try { onFailure?.Invoke(exception); }
        catch (Exception callbackFailure) { Log.Error("A failed request could not be dealt with", callbackFailure); }
    }
}
