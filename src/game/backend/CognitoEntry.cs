using Wendmoor.Platform.Services;
using Wendmoor.Platform.Storage;

namespace Wendmoor.Hospital;

/// <summary>
/// Identifies the player. An installation gets an identity once, without any sign-in, and keeps it. The current hospital's save record has the
/// same id, unless the player has moved to another hospital through a social account.
/// </summary>
public static class CognitoEntry
{
    public delegate void onRetrieval(string? id);

    sealed class State
    {
        public string? UserID, SaveID;
        public onRetrieval? OnUserIDRetrieval, OnSaveIDRetrieval;
        public Action<Exception>? OnFailure;
        public TaskCompletionSource<string> IdentityCompletion = new(TaskCreationOptions.RunContinuationsAsynchronously);

        /// <summary>Lets a new attempt begin after a failed one. Code that asks for the identity from now on waits for the new attempt.</summary>
        public void ResetAfterFailure()
        {
            if (IdentityCompletion.Task.IsFaulted) IdentityCompletion = new(TaskCreationOptions.RunContinuationsAsynchronously);
        }
    }

    static readonly PerRun<State> state = new(() => new());

    /// <inheritdoc cref="LocalIdentity.GetShortHash"/>
    public static string GetHash(string? identity) => LocalIdentity.GetShortHash(identity);

    /// <summary>The identity: a region, ":" and a UUID, with a suffix in test hospitals. Null until it is known.</summary>
    public static string? UserID { get => state.Value.UserID; set => state.Value.UserID = value; }

    /// <summary>The id of the save record of the player's own hospital. Null until it is known.</summary>
    public static string? SaveID { get => state.Value.SaveID; set => state.Value.SaveID = value; }

    public static string CognitoPoolRegionName => GetIdentityPoolId().Split(':')[0];

    /// <summary>Raised when the identity is known. After that, read it from <see cref="UserID"/>.</summary>
    public static event onRetrieval OnUserIDRetrieval
    {
        add => state.Value.OnUserIDRetrieval += value;
        remove => state.Value.OnUserIDRetrieval -= value;
    }

    /// <summary>Raised each time that <see cref="SetSaveID"/> is called.</summary>
    public static event onRetrieval OnSaveIDRetrieval
    {
        add => state.Value.OnSaveIDRetrieval += value;
        remove => state.Value.OnSaveIDRetrieval -= value;
    }

    /// <summary>Raised if there is no identity yet and none could be obtained. Call <see cref="AuthCognito"/> to try again.</summary>
    public static event Action<Exception> OnUserIDFailure
    {
        add => state.Value.OnFailure += value;
        remove => state.Value.OnFailure -= value;
    }

    /// <summary>A task that completes with the player's identity, or fails with the exception from the last attempt to get it.</summary>
    internal static Task<string> IdentityTask => state.Value.IdentityCompletion.Task;

    /// <summary>
    /// Returns a function with which any thread can get the task in <see cref="IdentityTask"/>. The property itself can't be read on every
    /// thread.
    /// </summary>
    internal static Func<Task<string>> GetIdentitySource()
    {
        var currentState = state.Value;
        return () => currentState.IdentityCompletion.Task;
    }

    public static string GetIdentityPoolId() =>
        DevelopGameParameters.Current.DevelopAWS ? BackendSettings.Current.DevIdentityPoolID : BackendSettings.Current.IdentityPoolID;

    const string LastSavePrefix = "Plays:";

    /// <summary>
    /// Returns the id of the hospital that the player with this identity last played on this device. If none is known, returns the identity,
    /// because a player's first hospital has the same id.
    /// </summary>
    public static string GetLastSaveID(string identity) =>
        Preferences.GetString(LastSavePrefix + identity) is { Length: > 0 } lastSaveID ? lastSaveID : identity;

    public static void SetSaveID(string? saveID)
    {
        SaveID = saveID;
        if (saveID is not null && UserID is not null) Preferences.SetString(LastSavePrefix + UserID, saveID);
        Listeners.Notify(state.Value.OnSaveIDRetrieval, saveID, static (listener, id) => listener(id));
        Log.Info("The hospital's id is known: " + GetHash(SaveID));
    }

    // The player would lose their hospital if a single character of the identity were wrong. The identity is therefore stored twice, the second
    // time with a hash.
    const string IdentityPrefix = "CognitoIdentity:IdentityId:", IdentityCopyPrefix = "WhoPlays:";

    static string? ReadIdentity(string pool)
    {
        var identity = Preferences.GetString(IdentityPrefix + pool);
        if (Preferences.GetString(IdentityCopyPrefix + pool).Split(' ') is [var copy, var hash] && GetHash(copy) == hash && copy != identity)
        {
            Log.Warning("The player's identity is damaged and is restored from its second copy.");
            return copy;
        }
        return identity.Length > 0 ? identity : null;
    }

    static void StoreIdentity(string pool, string identity)
    {
        Preferences.SetString(IdentityPrefix + pool, identity);
        Preferences.SetString(IdentityCopyPrefix + pool, $"{identity} {GetHash(identity)}");
    }

    /// <summary>Finds or creates the identity and reports it with <see cref="OnUserIDRetrieval"/>.</summary>
    public static async void AuthCognito()
    {
        state.Value.ResetAfterFailure();
        try
        {
            var pool = GetIdentityPoolId();
            if (ReadIdentity(pool) is null)
            {
                var service = OutsideServices.Current.Identity;
                if (BackendSettings.Current.IdentityAddress is { Length: > 0 } address) service.Implementation = new IdentityPool(new Uri(address));
                var issuedIdentity = await service.Send(identity => identity.GetIdentityId(pool));
                // Two attempts may be under way and get different identities. The first answer counts.
                StoreIdentity(pool, ReadIdentity(pool) ?? issuedIdentity);
                // Write the identity to disk before it is used, so that the player keeps it even if the program is killed at any moment.
                Preferences.FlushOrThrow();
            }
            var identity = ReadIdentity(pool)!;
            StoreIdentity(pool, identity);
            UserID = identity + StartOptions.Current.TestHospital?.ForcedCognito;
            state.Value.ResetAfterFailure();
            state.Value.IdentityCompletion.TrySetResult(UserID);
            Listeners.Notify(state.Value.OnUserIDRetrieval, UserID, static (listener, id) => listener(id));
            AnalyticsManager.Instance.LoadAnalyticsData();
            AnalyticsGeneralParameters.cognitoId = GetHash(UserID);
            Log.Info("The player's identity is known: " + GetHash(UserID));
        }
        catch (Exception exception)
        {
            if (UserID is not null)
            {
                Log.Error("Failure AWS Auth", exception);
                return;
            }
            Log.Warning("Failure AWS Auth: " + exception.Message);
            state.Value.IdentityCompletion.TrySetException(exception);
            Listeners.Notify(state.Value.OnFailure, exception);
        }
    }
}
