namespace Wendmoor.Social;

/// <summary>
/// Keeps track of the hospitals that the player likes. Each like is stored in two tables: one lists the hospitals that a player likes, and the
/// other lists the players who like a hospital.
/// </summary>
public sealed class FriendsController
{
    /// <summary>The longest time for which a fetched list of likes counts as up to date, in minutes.</summary>
    const int REFRESH_DURATION = 2;

    static readonly PerRun<FriendsController> current = new(static () => new());

    public static FriendsController Instance => current.Value;

    /// <summary>A hospital that the player likes. Only its save id is known until its public save has been loaded.</summary>
    public sealed class Following(FollowingModel followingModel) : BaseFollower
    {
        public override string GetSaveID() => followingModel.SaveID;
        public override void SetSave(PublicSaveModel save) => SetSaveSilently(save);
    }

    public FriendsController() => CognitoEntry.OnSaveIDRetrieval += ClearForOtherHospital;

    string? ownerSaveID = CognitoEntry.SaveID;
    DateTime LastFollowingRefreshTime = DateTime.MinValue;

    // Each of the player's hospitals has likes of its own, so the list is cleared when the player switches to another one.
    void ClearForOtherHospital(string? saveID)
    {
        if (saveID == ownerSaveID) return;
        ownerSaveID = saveID;
        likedFollowers = [];
        LastFollowingRefreshTime = DateTime.MinValue;
        Listeners.Notify(OnLikedRefresh, "the likes of another hospital");
    }

    public List<IFollower> likedFollowers { get; private set; } = [];

    /// <summary>Raised when the player has taken back a like, or when the list has been cleared because the player's save id has changed.</summary>
    public event Action? OnLikedRefresh;

    /// <summary>Raised when a like has been added or removed, or when the whole list has been fetched.</summary>
    public event Action? updateGiftsBadge;

    static string PlayerID => CognitoEntry.SaveID ?? throw new InvalidOperationException("There is no player yet.");

    // One hospital --------------------------------------------------------------------------------------------------------

    public bool IsFollowing(string SaveID) => likedFollowers.Exists(liked => liked.GetSaveID() == SaveID);

    /// <summary>
    /// If this returns true, the list of liked hospitals is complete. Otherwise, use <see cref="IsFollowingAsync"/>, which asks the tables.
    /// </summary>
    public bool IsFollowingsDownloaded() => LastFollowingRefreshTime > DateTime.MinValue;

    public static async Task<bool> IsFollowingAsync(string TargetSaveID) => await FriendsConnector.LoadFollowingAsync(PlayerID, TargetSaveID) is not null;

    public async Task AddToFollowing(string visitingSaveID)
    {
        await WaitForBoth(
            FriendsConnector.SaveFollowingAsync(new() { MeSaveID = PlayerID, SaveID = visitingSaveID }), "Could not add new following player: ",
            FriendsConnector.SaveFollowerAsync(new() { MeSaveID = visitingSaveID, SaveID = PlayerID }), "Could not add new follower player: ");
        // The list doesn't contain the new like yet, so it must be fetched again when it is next shown.
        LastFollowingRefreshTime = DateTime.MinValue;
        OnLikesChanged(hasAnyLikes: true);
    }

    public async Task RemoveFromFollowing(string visitingSaveID)
    {
        await WaitForBoth(
            FriendsConnector.DeleteFollowingAsync(PlayerID, visitingSaveID), "Could not remove following player: ",
            FriendsConnector.DeleteFollowerAsync(visitingSaveID, PlayerID), "Could not remove follower player: ");
        if (likedFollowers.Find(liked => liked.GetSaveID() == visitingSaveID) is { } removed) likedFollowers.Remove(removed);
        Listeners.Notify(OnLikedRefresh, "a removed like");
        OnLikesChanged(likedFollowers.Count > 0);
    }

    static async Task WaitForBoth(Task first, string firstFailure, Task second, string secondFailure)
    {
        try { await Task.WhenAll(first, second); }
        catch
        {
            if (first.Exception is { } one) Log.Warning(firstFailure + one.GetBaseException().Message);
            if (second.Exception is { } other) Log.Warning(secondFailure + other.GetBaseException().Message);
            throw;
        }
    }

    void OnLikesChanged(bool hasAnyLikes)
    {
        Game.Instance.gameState().SetHasAnyFollowings(hasAnyLikes);
        Listeners.Notify(updateGiftsBadge, "a change of likes");
    }

    // The whole list ------------------------------------------------------------------------------------------------------

    /// <summary>Whether the list is out of date. This is also assumed if the clock has been set back.</summary>
    static bool CanDownload(DateTime lastRefreshTime) =>
        ServerTime.time.GetServerTime() - lastRefreshTime is var elapsed && (elapsed.TotalMinutes >= REFRESH_DURATION || elapsed < TimeSpan.Zero);

    /// <summary>Fetches the list of liked hospitals if it is out of date or <paramref name="forceDownload"/> is set.</summary>
    public async Task GetLiked(bool forceDownload = false)
    {
        if (forceDownload || CanDownload(LastFollowingRefreshTime)) await GetFollowingsQuery();
        else Game.Instance.gameState().SetHasAnyFollowings(likedFollowers.Count > 0);
    }

    async Task GetFollowingsQuery()
    {
        var playerID = PlayerID;
        var rows = await FriendsConnector.QueryAndGetRemainingFollowingAsync(playerID);
        var likedHospitals = rows.ConvertAll<IFollower>(static row => new Following(row));
        if (likedHospitals.Count > 0) await LoadPublicSaves(likedHospitals, forceRequestServer: true);
        // The player may have switched to another of their own hospitals in the meantime.
        if (playerID != CognitoEntry.SaveID) return;
        if (likedHospitals.Count > 0) LastFollowingRefreshTime = ServerTime.time.GetServerTime();
        likedFollowers = [.. FriendsDataZipper.SortByActivity(likedHospitals)];
        OnLikesChanged(likedHospitals.Count > 0);
    }

    /// <summary>Loads the public saves of these players and updates their details. Players without a public save stay as they are.</summary>
    public static async Task LoadPublicSaves(IReadOnlyCollection<IFollower> list, bool forceRequestServer = false) =>
        BindSavesToFollowers(list, await CacheManager.LoadPublicSaves(list, forceRequestServer));

    public static void BindSavesToFollowers(IEnumerable<IFollower> list, IReadOnlyCollection<PublicSaveModel> saves)
    {
        var publicSaves = new Dictionary<string, PublicSaveModel>();
        foreach (var publicSave in saves) publicSaves.TryAdd(publicSave.SaveID, publicSave);
        foreach (var follower in list)
            if (follower.GetSaveID() is { } id && publicSaves.TryGetValue(id, out var publicSave)) follower.SetSave(publicSave);
    }
}
