namespace Wendmoor.Platform.Services;

/// <summary>Accounts with which a player can sign in to find friends and to take the hospital along.</summary>
public interface ISocial
{
    bool IsSignedIn { get; }

    /// <returns>The account's id; fails with a <see cref="ServiceException"/> when the player is not signed in afterwards.</returns>
    Task<string> SignIn(string provider);

    void SignOut(string provider);
}

/// <summary>No such account can be used in this build.</summary>
public sealed class NoSocial : ISocial
{
    public bool IsSignedIn => false;

    public Task<string> SignIn(string provider) => throw new ServiceException($"{provider} is not available in this build.");

    public void SignOut(string provider) { }
}
