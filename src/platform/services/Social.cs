namespace Wendmoor.Platform.Services;

/// <summary>An account with a sign-in provider.</summary>
/// <param name="Id">An id that is the same on every device.</param>
public sealed record SocialAccount(string Id, string Name, bool IsUnderage = false);

/// <summary>Gives access to the providers with which players can sign in, so that they can continue with their hospital on other devices.</summary>
public interface ISocial
{
    /// <summary>Whether players can sign in with this provider. If not, the game doesn't offer it.</summary>
    bool IsAvailable(string provider);

    /// <summary>Returns the account that is signed in with the provider; null if there is none.</summary>
    SocialAccount? GetAccount(string provider);

    /// <summary>
    /// Signs the player in. Throws an <see cref="OperationCanceledException"/> if the player refuses or takes too long. If signing in fails for
    /// another reason, usually throws a <see cref="ServiceException"/>.
    /// </summary>
    /// <param name="isInteractive">If false, nothing is shown, so this only succeeds if the player is already signed in.</param>
    Task<SocialAccount> SignIn(string provider, bool isInteractive);

    /// <summary>Shows the sign-in page again, in case the player has closed it.</summary>
    void ReopenSignInPage(string provider) { }

    void SignOut(string provider);

    /// <summary>Tells the provider how close the player is to an achievement.</summary>
    /// <param name="achievement">The name by which the provider knows the achievement.</param>
    Task ReportAchievement(string provider, string achievement, double percent);

    /// <summary>Returns the player's friends at this provider who have also signed in to this game.</summary>
    Task<IReadOnlyList<SocialAccount>> GetFriends(string provider) => Task.FromResult<IReadOnlyList<SocialAccount>>([]);
}

/// <summary>Used if players can't sign in anywhere.</summary>
public sealed class NoSocial : ISocial
{
    public bool IsAvailable(string provider) => false;
    public SocialAccount? GetAccount(string provider) => null;
    public Task<SocialAccount> SignIn(string provider, bool isInteractive) => throw new ServiceException($"{provider} is not available in this build.");
    public void SignOut(string provider) { }
    public Task ReportAchievement(string provider, string achievement, double percent) => throw new ServiceException($"{provider} is not available in this build.");
}
