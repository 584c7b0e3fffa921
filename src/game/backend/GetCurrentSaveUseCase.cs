using Wendmoor.Platform.Storage;

namespace Wendmoor.Hospital;

/// <summary>
/// Decides which record an identity plays: the one that its linked social account leads to, on any device, or else its own.
/// </summary>
public sealed class GetCurrentSaveUseCase : BaseUseCase
{
    /// <param name="save">None for a new player.</param>
    public delegate void OnSuccess(Save? save);
    public delegate void OnChooseAccount(AccountManager.UserSaveItem item);

    string userId = "";
    OnSuccess? onSuccess;
    OnChooseAccount? onChooseAccount;

    /// <param name="OnChooseAccount">Loading never asks; only linking an account does.</param>
    public void Execute(string UserId, OnSuccess? OnSuccess, OnChooseAccount? OnChooseAccount, OnFailure? OnFailure)
    {
        (userId, onSuccess, onChooseAccount, onFailure) = (UserId, OnSuccess, OnChooseAccount, OnFailure);
        AccountManager.GetUserModel(userId, LookUp, exception =>
        {
            AnalyticsController.instance.ReportBug("getcurrentsaveusecase_failure");
            if (exception is not UnreadableItemException)
            {
                onFailure?.Invoke(exception);
                return;
            }
            // It will never tell more. An account that was linked can be linked again.
            Log.Warning($"The player's row is written anew. {exception.Message}");
            CreateUser(CognitoEntry.LastPlayedBy(userId));
        });
    }

    public override void UnbindCallbacks() => (onSuccess, onChooseAccount, onFailure) = (null, null, null);

    void LookUp(UserModel? user)
    {
        if (user is null)
        {
            CreateUser(userId);
            return;
        }
        AccountManager.Instance.UserModel = user;
        var provider = (UserModel.Providers)user.CurrentProvider switch
        {
            UserModel.Providers.GAMECENTER => user.GameCenterID,
            UserModel.Providers.FACEBOOK => user.FacebookID,
            _ => null,
        };
        if (string.IsNullOrEmpty(provider)) LoadSave(user.SaveID, isThroughProvider: false);
        else
            AccountManager.GetProvider(provider, found =>
            {
                AccountManager.Instance.ProviderModel = found;
                LoadSave(found?.SaveID ?? user.SaveID, isThroughProvider: found?.SaveID is not null);
            }, failure =>
            {
                // A damaged row never tells. But where nobody has answered, the player's own row might lead to a hospital that was left long ago.
                if (failure is UnreadableItemException) LoadSave(user.SaveID, isThroughProvider: false);
                else onFailure?.Invoke(failure);
            });
    }

    void CreateUser(string saveID)
    {
        AnalyticsController.instance.ReportBug("getcurrentsaveusecase_user_not_found");
        var user = new UserModel { ID = userId, SaveID = saveID, CurrentProvider = (int)UserModel.Providers.DEFAULT };
        CognitoEntry.SetSaveID(saveID);
        AccountManager.PostUserModel(user, () =>
        {
            AccountManager.Instance.UserModel = user;
            // The row may have been lost while the hospital was not: a new one must not take its place.
            AccountManager.GetSave(saveID, save => onSuccess?.Invoke(save), failure => onFailure?.Invoke(failure));
        }, exception =>
        {
            AnalyticsController.instance.ReportBug("getcurrentsaveusecase_failed_to_insert");
            Log.Warning("Failure During User Insert: " + exception.Message);
            onFailure?.Invoke(exception);
        });
    }

    void LoadSave(string? saveId, bool isThroughProvider) => AccountManager.GetSave(string.IsNullOrEmpty(saveId) ? userId : saveId, save =>
    {
        if (save is null)
        {
            AnalyticsController.instance.ReportBug("getcurrentsaveusecase_savenotfound");
            CognitoEntry.SetSaveID(userId);
        }
        else
        {
            CognitoEntry.SetSaveID(save.ID);
            if (isThroughProvider && AccountManager.Instance.ProviderModel is { } provider && provider.Level != save.Level)
            {
                provider.Level = save.Level;
                AccountManager.PostLevel(provider);
            }
        }
        onSuccess?.Invoke(save);
    }, exception => onFailure?.Invoke(exception));
}
