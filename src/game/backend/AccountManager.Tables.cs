namespace Wendmoor.Hospital;

// Requests to the database tables.
public sealed partial class AccountManager
{
    public delegate void OnSuccessUserModel(UserModel? userModel);
    public delegate void OnSuccessSave(Save? save);
    public delegate void OnSuccessProvider(ProviderModel? providerModel);
    public delegate void OnSuccessPublicSave(PublicSaveModel? publicSaveModel);
    public delegate void OnSuccessPublicSaves(List<PublicSaveModel> publicSaveModels);
    public delegate void OnSuccessFriends(List<ProviderModel> friends);
    public delegate void OnSuccessConfig(string? value);

    public static void GetUserModel(string hash, OnSuccessUserModel? onSuccess, OnFailure? onFailure) =>
        Answer(UserConnector.LoadAsync(hash), user => onSuccess?.Invoke(user), onFailure);

    public static void PostUserModel(UserModel userModel, OnSuccess? onSuccess, OnFailure? onFailure) =>
        Answer(UserConnector.SaveAsync(userModel), "user model", onSuccess, onFailure);

    public static void GetSave(string hash, OnSuccessSave? onSuccess, OnFailure? onFailure) =>
        Answer(SaveConnector.LoadAsync(hash), save => onSuccess?.Invoke(save), onFailure);

    public static void GetPublicSave(string hash, OnSuccessPublicSave? onSuccess, OnFailure? onFailure) =>
        Answer(PublicSaveConnector.LoadAsync(hash), card => onSuccess?.Invoke(card), onFailure);

    public static void GetPublicSaves(IEnumerable<string> list, OnSuccessPublicSaves? onSuccess, OnFailure? onFailure)
    {
        var ids = list.Where(id => !string.IsNullOrEmpty(id)).Distinct().ToList();
        if (ids.Count == 0) onSuccess?.Invoke([]);
        else Answer(PublicSaveConnector.BatchGetAsync(ids), cards => onSuccess?.Invoke(cards), onFailure);
    }

    public static void PostPublicSave(PublicSaveModel publicSaveModel, OnSuccess? onSuccess, OnFailure? onFailure) =>
        Answer(PublicSaveConnector.SaveAsync(publicSaveModel), "public save model", onSuccess, onFailure);

    /// <summary>Reads the row of a social account.</summary>
    public static void GetProvider(string hash, OnSuccessProvider? onSuccess, OnFailure? onFailure) =>
        Answer(ProviderConnector.LoadAsync(hash), provider => onSuccess?.Invoke(provider), onFailure);

    public static void PostProvider(ProviderModel providerModel, OnSuccess? onSuccess, OnFailure? onFailure) =>
        Answer(ProviderConnector.SaveAsync(providerModel), "provider model", onSuccess, onFailure);

    /// <summary>
    /// Replaces the row of a social account with an earlier version, unless the account has been linked to another hospital in the meantime.
    /// </summary>
    public static void PutBack(ProviderModel row, ProviderModel instead) =>
        Answer(ProviderConnector.Replace(row, instead), "the restored account", null, null);

    /// <summary>
    /// Writes the hospital's level to the row of a social account. The rest of the row isn't overwritten, because another device may just have
    /// linked the account to another hospital.
    /// </summary>
    public static void PostLevel(ProviderModel provider) => Answer(ProviderConnector.SaveLevelAsync(provider), "the account's level", null, null);

    /// <param name="friends">The friends' ids at the provider.</param>
    public static void FindFriendsSaves(IEnumerable<string> friends, OnSuccessFriends? onSuccess, OnFailure? onFailure)
    {
        var ids = friends.Where(id => !string.IsNullOrEmpty(id)).Distinct().ToList();
        if (ids.Count == 0) onSuccess?.Invoke([]);
        else Answer(ProviderConnector.BatchGetAsync(ids), found => onSuccess?.Invoke(found), exception =>
        {
            onFailure?.Invoke(exception);
            Log.Warning("Could not get provider batch:" + exception.Message);
        });
    }

    /// <summary>Reads from the remote configuration which version of the save format is the newest.</summary>
    public static void GetVersion(OnSuccessConfig? onSuccess, OnFailure? onFailure) =>
        Answer(ConfigConnector.LoadAsync("version"), row => onSuccess?.Invoke(row?.ValueAndroid), onFailure);

    static async void Answer<T>(Task<T> request, Action<T> onSuccess, OnFailure? onFailure)
    {
        try { onSuccess(await request); }
        catch (Exception exception) { Tell(onFailure, exception); }
    }

    static async void Answer(Task request, string what, OnSuccess? onSuccess, OnFailure? onFailure)
    {
        try
        {
            await request;
            Log.Info("Saved " + what);
            onSuccess?.Invoke();
        }
        catch (Exception exception)
        {
            Log.Warning($"Error saving {what}: {exception.Message}");
            Tell(onFailure, exception);
        }
    }

    static void Tell(OnFailure? onFailure, Exception exception)
    {
        try { onFailure?.Invoke(exception); }
        catch (Exception another) { Log.Error("A failed request could not be dealt with", another); }
    }
}
