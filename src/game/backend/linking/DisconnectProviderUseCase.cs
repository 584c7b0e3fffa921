using Wendmoor.Platform.Services;

namespace Wendmoor.Backend;

/// <summary>Unlinks a social account. If the player signs in with the account again, even on another device, they can still choose this hospital.</summary>
public sealed class DisconnectProviderUseCase(SocialServiceType service) : BaseUseCase
{
    OnSuccess? onSuccess;

    public override void UnbindCallbacks()
    {
        onSuccess = null;
        onFailure = null;
    }

    public async void Execute(OnSuccess? onSuccess, OnFailure? onFailure)
    {
        this.onSuccess = onSuccess;
        this.onFailure = onFailure;
        try
        {
            if (!service.IsSignedIn()) throw new ServiceException($"not authenticated to {service.GetName()}");
            var account = AccountManager.Instance;
            var user = new UserModel
            {
                ID = CognitoEntry.UserID!, SaveID = CognitoEntry.SaveID, CurrentProvider = (int)UserModel.Providers.DEFAULT,
                FacebookID = service.GetProvider() is UserModel.Providers.FACEBOOK ? null : account.UserModel?.FacebookID,
                GameCenterID = service.GetProvider() is UserModel.Providers.GAMECENTER ? null : account.UserModel?.GameCenterID,
            };
            await UserConnector.SaveAsync(user);
            account.UserModel = user;
            this.onSuccess?.Invoke();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { this.onFailure?.Invoke(exception); }
    }
}
