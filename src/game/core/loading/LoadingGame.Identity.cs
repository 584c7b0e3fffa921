namespace Wendmoor.Core;

// The player has an identity without signing in. It is requested at the start, but isn't needed until the hospital itself is loaded.
public sealed partial class LoadingGame
{
    /// <summary>Why the last request for the identity failed; null if it hasn't.</summary>
    public Exception? IdentityFailure { get; private set; }

    public void AskForIdentity()
    {
        ForgetIdentity();
        CognitoEntry.OnUserIDRetrieval += ShowSupportCode;
        CognitoEntry.OnUserIDFailure += NoteFailure;
        IdentityFailure = null;
        CognitoEntry.AuthCognito();
    }

    void ForgetIdentity()
    {
        CognitoEntry.OnUserIDRetrieval -= ShowSupportCode;
        CognitoEntry.OnUserIDFailure -= NoteFailure;
    }

    void NoteFailure(Exception reason) => IdentityFailure = reason;

    void ShowSupportCode(string? identityId)
    {
        if (identityId is null) return;
        var code = GenerateSupportCode(identityId);
        screen.SupportCode = "Id: " + code;
        AnalyticsGeneralParameters.supportCode = code;
        CacheManager.TryToSaveFirstLaunchDate(identityId);
    }

    /// <summary>Returns the first three characters of each group of the identity's UUID, which is short enough to read out.</summary>
    public static string GenerateSupportCode(string input) => input.Split(':') is [_, var id, ..]
        ? string.Concat(id.Split('-').Select(static group => group[..Math.Min(3, group.Length)])) : "";
}
