namespace Wendmoor.Core;

// The player is known without a sign-in; it is asked for at the start and needed only for the hospital itself.
public sealed partial class LoadingGame
{
    /// <summary>Why it could not be had, while nobody is asking for it.</summary>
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

    /// <summary>Three characters of each group of the identity's UUID: short enough to read out.</summary>
    public static string GenerateSupportCode(string input) => input.Split(':') is [_, var id, ..]
        ? string.Concat(id.Split('-').Select(static group => group[..Math.Min(3, group.Length)])) : "";
}
