using Wendmoor.Platform.Storage;

namespace Wendmoor.Hospital;

/// <summary>
/// Finds the hospital with which a player continues. If a social account is linked, this is normally the account's hospital, even if it was last
/// played on another device. Otherwise, it is the one that the player's row in the cloud tables refers to.
/// </summary>
public sealed class GetCurrentSaveUseCase : BaseUseCase
{
    /// <param name="save">The save record of the player's hospital, or null if there is none.</param>
    public delegate void OnSuccess(Save? save);
    public delegate void OnChooseAccount(AccountManager.UserSaveItem item);

    string userId = "";
    OnSuccess? onSuccess;
    OnChooseAccount? onChooseAccount;

    /// <param name="OnChooseAccount">Never called, because the player only has to choose a hospital when linking a social account.</param>
    public void Execute(string UserId, OnSuccess? OnSuccess, OnChooseAccount? OnChooseAccount, OnFailure? OnFailure)
    {
        userId = UserId;
        onSuccess = OnSuccess;
        onChooseAccount = OnChooseAccount;
        onFailure = OnFailure;
        AccountManager.GetUserModel(userId, OnUserLoaded, exception =>
        {
            AnalyticsController.instance.ReportBug("getcurrentsaveusecase_failure");
            if (exception is not UnreadableItemException)
            {
                onFailure?.Invoke(exception);
                return;
            }
            // The row is damaged, so trying again wouldn't help, and it is replaced. If a social account was linked, the player can link it again.
            Log.Warning($"The player's row can't be read and is created again. {exception.Message}");
            CreateUser(CognitoEntry.GetLastSaveID(userId));
        });
    }

    public override void UnbindCallbacks()
    {
        onSuccess = null;
        onChooseAccount = null;
        onFailure = null;
    }

    void OnUserLoaded(UserModel? user)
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
            AccountManager.GetProvider(provider, providerRow =>
            {
                AccountManager.Instance.ProviderModel = providerRow;
                LoadSave(providerRow?.SaveID ?? user.SaveID, isThroughProvider: providerRow?.SaveID is not null);
            }, exception =>
            {
                // If the account's row is damaged, trying again wouldn't help, so the hospital in the player's own row is loaded. After any other
                // failure, the game must try again, because the player's own row may still refer to a hospital that they left long ago.
                if (exception is UnreadableItemException) LoadSave(user.SaveID, isThroughProvider: false);
                else onFailure?.Invoke(exception);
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
            // The player's row may have been lost although their hospital still exists. A new hospital must not replace it.
            AccountManager.GetSave(saveID, save => onSuccess?.Invoke(save), exception => onFailure?.Invoke(exception));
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
