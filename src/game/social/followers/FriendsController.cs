namespace Wendmoor.Social;

/// <summary>
/// The hospitals that the player likes. Each like is a row in two tables, one for either side. Requests end with their task; what failed
/// is in the log already.
/// </summary>
public sealed class FriendsController
{
    /// <summary>For so many minutes a list that was fetched is good enough.</summary>
    const int REFRESH_DURATION = 2;

    static readonly PerRun<FriendsController> current = new(static () => new());

    public static FriendsController Instance => current.Value;

    /// <summary>A hospital that the player likes, known by its row alone until its card is bound.</summary>
    public sealed class Following(FollowingModel followingModel) : BaseFollower
    {
        public override string GetSaveID() => followingModel.SaveID;
        public override void SetSave(PublicSaveModel save) => Bind(save);
    }

    public FriendsController() => CognitoEntry.OnSaveIDRetrieval += ForgetOthers;

    string? whose = CognitoEntry.SaveID;
    DateTime LastFollowingRefreshTime = DateTime.MinValue;

    // Whoever moves into another hospital of his likes what was liked from there.
    void ForgetOthers(string? saveID)
    {
        if (saveID == whose) return;
        (whose, likedFollowers, LastFollowingRefreshTime) = (saveID, [], DateTime.MinValue);
        Listeners.Tell(OnLikedRefresh, "other likes");
    }

    public List<IFollower> likedFollowers { get; private set; } = [];

    /// <summary>A like was taken back.</summary>
    public event Action? OnLikedRefresh;

    /// <summary>A like has come or gone, or the whole list was fetched.</summary>
    public event Action? updateGiftsBadge;

    static string Me => CognitoEntry.SaveID ?? throw new InvalidOperationException("Nobody plays yet.");

    // One hospital --------------------------------------------------------------------------------------------------------

    public bool IsFollowing(string SaveID) => likedFollowers.Exists(liked => liked.GetSaveID() == SaveID);

    /// <summary>The list knows every like. Until then only <see cref="IsFollowingAsync"/> does.</summary>
    public bool IsFollowingsDownloaded() => LastFollowingRefreshTime > DateTime.MinValue;

    public static async Task<bool> IsFollowingAsync(string TargetSaveID) => await FriendsConnector.LoadFollowingAsync(Me, TargetSaveID) is not null;

    public async Task AddToFollowing(string visitingSaveID)
    {
        await Both(
            FriendsConnector.SaveFollowingAsync(new() { MeSaveID = Me, SaveID = visitingSaveID }), "Could not add new following player: ",
            FriendsConnector.SaveFollowerAsync(new() { MeSaveID = visitingSaveID, SaveID = Me }), "Could not add new follower player: ");
        // The list lacks it now, and whoever looks at it next wants to see it there.
        LastFollowingRefreshTime = DateTime.MinValue;
        Changed(hasAny: true);
    }

    public async Task RemoveFromFollowing(string visitingSaveID)
    {
        await Both(
            FriendsConnector.DeleteFollowingAsync(Me, visitingSaveID), "Could not remove following player: ",
            FriendsConnector.DeleteFollowerAsync(visitingSaveID, Me), "Could not remove follower player: ");
        if (likedFollowers.Find(liked => liked.GetSaveID() == visitingSaveID) is { } gone) likedFollowers.Remove(gone);
        Listeners.Tell(OnLikedRefresh, "a like being taken back");
        Changed(likedFollowers.Count > 0);
    }

    static async Task Both(Task first, string firstFailure, Task second, string secondFailure)
    {
        try { await Task.WhenAll(first, second); }
        catch
        {
            if (first.Exception is { } one) Log.Warning(firstFailure + one.GetBaseException().Message);
            if (second.Exception is { } other) Log.Warning(secondFailure + other.GetBaseException().Message);
            throw;
        }
    }

    void Changed(bool hasAny)
    {
        Game.Instance.gameState().SetHasAnyFollowings(hasAny);
        Listeners.Tell(updateGiftsBadge, "a change of likes");
    }

    // All of them ---------------------------------------------------------------------------------------------------------

    /// <summary>Also when the clock was set back since.</summary>
    static bool CanDownload(DateTime lastRefreshTime) =>
        ServerTime.time.GetServerTime() - lastRefreshTime is var since && (since.TotalMinutes >= REFRESH_DURATION || since < TimeSpan.Zero);

    /// <summary>Brings the list up to date, at most every few minutes.</summary>
    public async Task GetLiked(bool forceDownload = false)
    {
        if (forceDownload || CanDownload(LastFollowingRefreshTime)) await GetFollowingsQuery();
        else Game.Instance.gameState().SetHasAnyFollowings(likedFollowers.Count > 0);
    }

    async Task GetFollowingsQuery()
    {
        var asker = Me;
        var rows = await FriendsConnector.QueryAndGetRemainingFollowingAsync(asker);
        var liked = rows.ConvertAll<IFollower>(static row => new Following(row));
        if (liked.Count > 0) await BindCards(liked, forceRequestServer: true);
        // The player may have moved into another hospital meanwhile.
        if (asker != CognitoEntry.SaveID) return;
        if (liked.Count > 0) LastFollowingRefreshTime = ServerTime.time.GetServerTime();
        likedFollowers = [.. FriendsDataZipper.InOrder(liked)];
        Changed(liked.Count > 0);
    }

    /// <summary>Fetches the cards of players, and tells each theirs. Whoever has none stays as they are.</summary>
    public static async Task BindCards(IReadOnlyCollection<IFollower> list, bool forceRequestServer = false) =>
        BindSavesToFollowers(list, await CacheManager.CardsOf(list, forceRequestServer));

    public static void BindSavesToFollowers(IEnumerable<IFollower> list, IReadOnlyCollection<PublicSaveModel> saves)
    {
        var cards = new Dictionary<string, PublicSaveModel>();
        foreach (var card in saves) cards.TryAdd(card.SaveID, card);
        foreach (var follower in list)
            if (follower.GetSaveID() is { } id && cards.TryGetValue(id, out var card)) follower.SetSave(card);
    }
}
