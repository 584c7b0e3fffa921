using Wendmoor.Platform.Services;

namespace Wendmoor.Hospital;

/// <summary>
/// Manages the player's account and sends requests to the database tables. A request that fails doesn't throw, but passes the exception to a
/// callback. All callbacks can be null.
/// </summary>
public sealed partial class AccountManager
{
    public delegate void ConnectionState(bool isConnected);
    public delegate void InternetConnected();

    /// <summary>A social account, and a hospital that the player can choose when linking the account.</summary>
    public sealed record UserSaveItem(string ProviderID, int Level, string SaveID, UserModel.Providers Provider)
    {
        public required Save Save { get; init; }
    }

    static readonly PerRun<AccountManager> current = new(() => new());

    public static AccountManager Instance => current.Value;

    /// <summary>The table row that belongs to the player's identity; null until it is known.</summary>
    public UserModel? UserModel { get; internal set; }

    public ProviderModel? ProviderModel { get; internal set; }

    /// <summary>Whether the game's tables can probably be reached.</summary>
    public static bool HasInternetConnection() => OutsideServices.Current.AreCloudTablesReachable;

    public static void HasInternetConnection(ConnectionState? connectionStateCallback) =>
        Engine.Current.MainThread.Post(() => connectionStateCallback?.Invoke(HasInternetConnection()));

    /// <summary>
    /// Calls the first callback if there is a connection. Otherwise calls the second one, and tells the player that there is no connection.
    /// </summary>
    public static void ProcessIfInternetConnected(InternetConnected? internetConnectedCallback, Action? whenOffline = null) =>
        HasInternetConnection(isConnected =>
    {
        if (isConnected) internetConnectedCallback?.Invoke();
        else
        {
            whenOffline?.Invoke();
            BaseGameState.Display.ShowAlert(AlertType.NO_INTERNET_CONNECTION);
        }
    });

    GetCurrentSaveUseCase? getCurrentSaveUseCase;

    /// <summary>
    /// Calls <paramref name="onSuccess"/> with the save record of a player's hospital, or with null if there is none. Also sets
    /// <see cref="CognitoEntry.SaveID"/>.
    /// </summary>
    public void GetCurrentSaveByUserId(string userId, GetCurrentSaveUseCase.OnSuccess? onSuccess,
        GetCurrentSaveUseCase.OnChooseAccount? onChooseAccount, OnFailure? onFailure)
    {
        getCurrentSaveUseCase = new GetCurrentSaveUseCase();
        getCurrentSaveUseCase.Execute(userId, onSuccess, onChooseAccount, exception =>
        {
            onFailure?.Invoke(exception);
            Log.Warning($"{exception.GetType().Name} : {exception.InnerException?.GetType().Name}:{exception.Message}");
        });
    }
}
