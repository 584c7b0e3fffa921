namespace Wendmoor.Platform.Services;

/// <summary>Whom a provider knows the player as.</summary>
/// <param name="Id">The same on every device.</param>
public sealed record SocialAccount(string Id, string Name, bool IsUnderage = false);

/// <summary>Accounts with which a player can sign in to take the hospital along.</summary>
public interface ISocial
{
    /// <summary>Players can sign in there with this build. Otherwise nothing of the provider is shown.</summary>
    bool IsAvailable(string provider);

    /// <summary>Who is signed in there; null for nobody.</summary>
    SocialAccount? Account(string provider);

    /// <summary>Fails with a <see cref="ServiceException"/> when the player is not signed in afterwards.</summary>
    /// <param name="mayAsk">Otherwise nothing is shown, and only who was signed in before can be it.</param>
    Task<SocialAccount> SignIn(string provider, bool mayAsk);

    /// <summary>The player wants to sign in and is being asked already, perhaps on a page that is closed by now.</summary>
    void AskAgain(string provider) { }

    void SignOut(string provider);

    /// <summary>Shows the account's friends there how far the player is.</summary>
    /// <param name="achievement">By the name that the provider knows.</param>
    Task Report(string provider, string achievement, double percent);

    /// <summary>The player's friends there who have signed in to this game too.</summary>
    Task<IReadOnlyList<SocialAccount>> Friends(string provider) => Task.FromResult<IReadOnlyList<SocialAccount>>([]);
}

/// <summary>No such account can be used in this build.</summary>
public sealed class NoSocial : ISocial
{
    public bool IsAvailable(string provider) => false;
    public SocialAccount? Account(string provider) => null;
    public Task<SocialAccount> SignIn(string provider, bool mayAsk) => throw new ServiceException($"{provider} is not available in this build.");
    public void SignOut(string provider) { }
    public Task Report(string provider, string achievement, double percent) => throw new ServiceException($"{provider} is not available in this build.");
}
