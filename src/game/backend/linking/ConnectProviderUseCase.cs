using Wendmoor.Platform.Services;

namespace Wendmoor.Backend;

/// <summary>
/// Signs the player in with a social account and links it to the current hospital. If the account already has another hospital, nothing is linked
/// yet. The caller then has to ask the player and make a second request with the chosen hospital.
/// </summary>
public sealed class ConnectProviderUseCase(SocialServiceType service) : BaseUseCase
{
    /// <param name="save">The hospital that the player has switched to, or null if the account was linked to the current one.</param>
    public delegate void OnSuccess(Save? save);
    public delegate void OnChooseAccount(AccountManager.UserSaveItem item);

    OnSuccess? onSuccess;
    OnChooseAccount? onChooseAccount;

    /// <summary>The account's id at the provider.</summary>
    string ProviderKey = "";

    UserModel.Providers Provider => service.GetProvider();

    public override void UnbindCallbacks()
    {
        onSuccess = null;
        onChooseAccount = null;
        onFailure = null;
    }

    /// <param name="chosenHospital">The hospital that the player has chosen, or null if they haven't been asked.</param>
    public async void Execute(OnSuccess? onSuccess, OnChooseAccount? onChooseAccount, OnFailure? onFailure, AccountManager.UserSaveItem? chosenHospital = null)
    {
        this.onSuccess = onSuccess;
        this.onChooseAccount = onChooseAccount;
        this.onFailure = onFailure;
        try
        {
            ProviderKey = (await service.SignIn()).Id;
            if (chosenHospital is not null && chosenHospital.ProviderID != ProviderKey) throw new ServiceException("Somebody else has signed in in the meantime.");
            if (chosenHospital is not null) this.onSuccess?.Invoke(await ChangeSave(chosenHospital));
            else if (await LinkToCurrentHospital() is { } other) this.onChooseAccount?.Invoke(other);
            else this.onSuccess?.Invoke(null);
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { this.onFailure?.Invoke(exception); }
    }

    /// <summary>
    /// Links the account to the current hospital. If the account already has another hospital, returns that one instead, so that the player can
    /// choose.
    /// </summary>
    // Save to the cloud first, because the hospital must be there if the player signs in on another device.
    async Task<AccountManager.UserSaveItem?> LinkToCurrentHospital() => await LinkAccount(await SaveSynchronizer.Instance.SaveEverywhere(), canAskPlayer: true);

    async Task<AccountManager.UserSaveItem?> FindOtherHospital(ProviderModel row, Save currentSave)
    {
        // If the account is already linked to the current hospital, offer one of its earlier hospitals instead.
        var otherSaveID = row.SaveID == currentSave.ID ? row.Others.FirstOrDefault() : row.SaveID;
        return !string.IsNullOrEmpty(otherSaveID) && await SaveConnector.LoadAsync(otherSaveID) is { } save
            ? new(ProviderKey, save.Level, otherSaveID, Provider) { Save = save } : null;
    }

    /// <returns>The hospital that the player has switched to, or null if they chose the current one.</returns>
    async Task<Save?> ChangeSave(AccountManager.UserSaveItem chosenHospital)
    {
        var currentSaveID = CognitoEntry.SaveID;
        var loadedSave = (Save?)null;
        if (chosenHospital.SaveID == currentSaveID) await LinkAccount(await SaveSynchronizer.Instance.SaveEverywhere());
        else await SaveSynchronizer.Instance.SwitchToHospital(chosenHospital.SaveID, save => LinkAccount(loadedSave = save, previousSaveID: currentSaveID));
        return loadedSave;
    }

    const int MaxAttempts = 5;

    /// <summary>
    /// Links the account to a hospital. If the account already has another hospital, that one is returned instead, so that the player can choose.
    /// Once they have chosen, the account is linked, and the other hospital is kept in the account's list of earlier ones.
    /// </summary>
    /// <param name="canAskPlayer">Whether the player can still be asked. False if they have already chosen.</param>
    /// <returns>The hospital about which the player must be asked, or null if the account has been linked.</returns>
    async Task<AccountManager.UserSaveItem?> LinkAccount(Save save, bool canAskPlayer = false, string? previousSaveID = null)
    {
        for (var attempt = 0; attempt < MaxAttempts; attempt++)
        {
            var row = await ProviderConnector.LoadAsync(ProviderKey);
            if (canAskPlayer && row is not null && await FindOtherHospital(row, save) is { } other) return other;
            if (await SaveLink(row, save, previousSaveID)) return null;
        }
        throw new ServiceException("Other devices keep linking the account at the same time.");
    }

    /// <summary>
    /// Saves the link between the account and the hospital, first in the account's row and then in the player's. If the program is killed in
    /// between, no hospital is lost.
    /// </summary>
    /// <param name="row">The account's row as it was last read, or null if there was none.</param>
    /// <param name="previousSaveID">The hospital that the player is leaving, or null if they stay. If set, the player's account at any other provider is
    /// unlinked.</param>
    /// <returns>False if another device has linked the account to another hospital since the row was read. In that case, nothing is written.</returns>
    async Task<bool> SaveLink(ProviderModel? row, Save save, string? previousSaveID)
    {
        var account = AccountManager.Instance;
        var newRow = new ProviderModel { ProviderID = ProviderKey, SaveID = save.ID, Level = save.Level };
        // Rotate the list of earlier hospitals, so that a different one is offered the next time.
        var others = row?.Others ?? [];
        newRow.Others =
            [.. others.Skip(1).Concat(others.Take(1)).Append(row?.SaveID ?? "").Append(previousSaveID ?? "").Distinct().Where(id => id.Length > 0 && id != save.ID)];
        var user = new UserModel
        {
            ID = CognitoEntry.UserID!, SaveID = save.ID, CurrentProvider = (int)Provider,
            FacebookID = Provider is UserModel.Providers.FACEBOOK ? ProviderKey : previousSaveID is not null ? null : account.UserModel?.FacebookID,
            GameCenterID = Provider is UserModel.Providers.GAMECENTER ? ProviderKey : previousSaveID is not null ? null : account.UserModel?.GameCenterID,
        };
        var isAlreadyLinked = row is not null && row.SaveID == save.ID && row.Others.SequenceEqual(newRow.Others);
        if (!isAlreadyLinked && !await ProviderConnector.TryReplace(newRow, row)) return false;
        try { await UserConnector.SaveAsync(user); }
        catch
        {
            // The player's row may have been written although the request reported a failure. The previous rows are therefore restored.
            if (row is not null && !isAlreadyLinked) AccountManager.RestoreProvider(row, currentRow: newRow);
            if (account.UserModel is { } previousUser) AccountManager.PostUserModel(previousUser, onSuccess: null, onFailure: null);
            throw;
        }
        account.UserModel = user;
        account.ProviderModel = newRow;
        return true;
    }
}
