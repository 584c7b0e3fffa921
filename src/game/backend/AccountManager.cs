using Wendmoor.Platform.Services;

namespace Wendmoor.Hospital;

/// <summary>
/// The player's account: which rows belong to it, and requests to the tables that end in one of two callbacks and never
/// throw. A callback that isn't given is skipped; one that fails is told to the other.
/// </summary>
public sealed partial class AccountManager
{
    public delegate void ConnectionState(bool isConnected);
    public delegate void InternetConnected();

    /// <summary>A hospital that is offered when a social account already holds another one.</summary>
    public sealed record UserSaveItem(string ProviderID, int Level, string SaveID, UserModel.Providers Provider)
    {
        /// <summary>The hospital's record, for those who show more of it.</summary>
        public required Save Save { get; init; }
    }

    static readonly PerRun<AccountManager> current = new(() => new());

    public static AccountManager Instance => current.Value;

    /// <summary>The row of this identity, once it was looked up.</summary>
    public UserModel? UserModel { get; internal set; }

    /// <summary>The row that led to the current save, when a social account did.</summary>
    public ProviderModel? ProviderModel { get; internal set; }

    /// <summary>The game's back end can be reached.</summary>
    public static bool HasInternetConnection() => OutsideServices.Current.IsReachable;

    public static void HasInternetConnection(ConnectionState? connectionStateCallback) =>
        Engine.Current.MainThread.Post(() => connectionStateCallback?.Invoke(HasInternetConnection()));

    /// <summary>Goes on only when there is a connection; without one the player reads so.</summary>
    public static void ProcessIfInternetConnected(InternetConnected? internetConnectedCallback, Action? whenOffline = null) =>
        HasInternetConnection(isConnected =>
    {
        if (isConnected) internetConnectedCallback?.Invoke();
        else
        {
            whenOffline?.Invoke();
            BaseGameState.Display.Alert(AlertType.NO_INTERNET_CONNECTION);
        }
    });

    GetCurrentSaveUseCase? getCurrentSaveUseCase;

    /// <summary>Finds the record that an identity plays; none for a new player. <see cref="CognitoEntry.SaveID"/> is set before the answer.</summary>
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
