namespace Wendmoor.Core;

// Requests the player's identity. Players have one even if they never sign in.
public sealed partial class LoadingGame
{
    /// <summary>Why the last request for the identity failed; null if it hasn't failed.</summary>
    public Exception? IdentityFailure { get; private set; }

    public void RequestIdentity()
    {
        UnsubscribeFromIdentity();
        CognitoEntry.OnUserIDRetrieval += ShowSupportCode;
        CognitoEntry.OnUserIDFailure += OnIdentityFailure;
        IdentityFailure = null;
        CognitoEntry.AuthCognito();
    }

    void UnsubscribeFromIdentity()
    {
        CognitoEntry.OnUserIDRetrieval -= ShowSupportCode;
        CognitoEntry.OnUserIDFailure -= OnIdentityFailure;
    }

    void OnIdentityFailure(Exception reason) => IdentityFailure = reason;

    void ShowSupportCode(string? identityId)
    {
        if (identityId is null) return;
        var code = GenerateSupportCode(identityId);
        screen.SupportCode = "Id: " + code;
        AnalyticsGeneralParameters.supportCode = code;
        CacheManager.TryToSaveFirstLaunchDate(identityId);
    }

    /// <summary>Returns a code that is short enough to read out: the first three characters of each group of the identity's UUID.</summary>
    public static string GenerateSupportCode(string input) => input.Split(':') is [_, var id, ..]
        ? string.Concat(id.Split('-').Select(static group => group[..Math.Min(3, group.Length)])) : "";
}
