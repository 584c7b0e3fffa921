namespace Wendmoor.Friendship;

/// <summary>
/// Keeps track of the player's friends, of open invitations and of suggested players. Friends and invitations are read regularly, because others
/// can change them. If the player's own changes can't be written, an exception is thrown and the lists stay as they are.
/// </summary>
public sealed class InGameFriendsProvider
{
    const int DefaultInterval = 10, PublicSavesInterval = 120, MaxPublicSavesPerRequest = 1000;

    readonly OrderedDictionary<string, InGameFriend> friends = [];
    List<InGameFriend>? cachedRandomFollowers;

    // Players whose names and levels haven't been loaded yet. The next check tries again.
    readonly List<InGameFriend> unloadedFriends = [];

    // The value of OtherPlayersSync.Completion when all public saves were last read; null if they must be read again.
    Task? lastSync;
    double nextPublicSavesAt;

    // Increases when the answers to earlier requests may be out of date, for example because the player has changed something. Such answers are ignored.
    int invalidationCount;
    bool isFetching, hasLoggedWarning, isStopped, areFriendsLoaded;

    /// <summary>Raised when friends or invitations may have changed.</summary>
    public event Action? OnInGameFriendsChange;

    /// <summary>Raised when the suggested players have been loaded.</summary>
    public event Action? OnRandomsUpdate;

    static AnalyticsController Analytics => AnalyticsController.instance;
    static string PlayerID => CognitoEntry.SaveID ?? throw new InvalidOperationException("There is no player yet.");

    // Friends and invitations ---------------------------------------------------------------------------------------------

    public List<IFollower> GetInGameFriends() => GetFriendsWhere(static row => row.Accepted);
    public List<IFollower> GetPendingInvitationsSendByMe() => GetFriendsWhere(static row => row.CanIRevoke());
    public List<IFollower> GetPendingInvitationsSendByOthers() => GetFriendsWhere(static row => row.CanIReject());

    List<IFollower> GetFriendsWhere(Func<InGameFriendModel, bool> condition) => [.. friends.Values.Where(friend => condition(friend.InGameFriendData!))];

    /// <summary>
    /// Returns the player with this id if they are a friend or there is an open invitation, sent or received. Returns null for anybody else, even
    /// for somebody who is only a friend on Facebook.
    /// </summary>
    public InGameFriend? GetFriendById(string? id) => id is not null && friends.TryGetValue(id, out var friend) ? friend : null;

    /// <summary>Adds the player's friends and invitations to the game's lists, which also contain friends from other sources.</summary>
    public void RegisterFriendLists()
    {
        FriendsDataZipper.InGameFriends = GetInGameFriends;
        FriendsDataZipper.PendingInvitationsSendByMe = GetPendingInvitationsSendByMe;
        FriendsDataZipper.PendingInvitationsSendByOthers = GetPendingInvitationsSendByOthers;
        Analytics.FriendCounts = static () => (FriendsDataZipper.PendingFriends, FriendsDataZipper.InvitedFriends, FriendsDataZipper.FriendsCount);
    }

    public void StopUpdates()
    {
        isStopped = true;
        Routines.StopTagged(this);
        FriendsDataZipper.InGameFriends = FriendsDataZipper.PendingInvitationsSendByMe = FriendsDataZipper.PendingInvitationsSendByOthers = static () => [];
    }

    void OnFriendsChanged()
    {
        if (isStopped) return;
        FriendsDataZipper.ZipFbInGameFriends();
        Game.Instance.gameState().SetHasAnyFriends(FriendsDataZipper.FriendsCount > 0);
        Listeners.Notify(OnInGameFriendsChange, "a change of friends");
    }

    /// <summary>Clears the lists, because each of the player's hospitals has friends of its own.</summary>
    public void Clear()
    {
        invalidationCount++;
        isFetching = false;
        areFriendsLoaded = false;
        cachedRandomFollowers = null;
        unloadedFriends.Clear();
        if (friends.Count == 0) return;
        friends.Clear();
        FriendsDataZipper.ZipFbInGameFriends();
    }

    // Regular checks ------------------------------------------------------------------------------------------------------

    /// <summary>
    /// Called when the player's own hospital has been loaded. Reads the friends and invitations now, and at regular intervals from then on.
    /// </summary>
    public void FetchFriends()
    {
        // Whatever friends have done since the player left is shown as well, even after a short visit.
        lastSync = null;
        Routines.StopTagged(this);
        Routines.Run(CheckingPendingInvitations(), tag: this, realTime: true);
    }

    IEnumerator<float> CheckingPendingInvitations()
    {
        for (var isFirst = true; ; isFirst = false)
        {
            if (!isFetching) _ = FetchFriendsOnce(alwaysNotifies: isFirst);
            if (OtherPlayersSync.Completion.IsCompleted)
            {
                yield return Routines.Seconds(unloadedFriends.Count == 0 && BundleManager.GetSocialFriendsPoolinSeconds() is > 0 and var interval
                    ? interval
                    : DefaultInterval);
                continue;
            }
            // Check again as soon as the neighbours have caught up, because a lot may have changed while the player was away.
            while (!OtherPlayersSync.Completion.IsCompleted || isFetching) yield return Routines.NextFrame;
        }
    }

    /// <param name="alwaysNotifies">Whether subscribers are notified even if nothing has changed.</param>
    public async Task FetchFriendsOnce(bool alwaysNotifies)
    {
        if (CognitoEntry.SaveID is not { } playerID) return;
        var previousInvalidationCount = invalidationCount;
        var session = PlayerSession.ForCurrentScene;
        var sync = OtherPlayersSync.Completion;
        var isSynced = sync.IsCompleted;
        isFetching = true;
        try
        {
            // Neighbours who are friends behave differently, so the friends must be known before the neighbours catch up.
            var rows = await OtherPlayersSync.ReadAtOnce(() => InGameFriendConnector.FromQueryAndGetNextSetAsync(playerID));
            // Players can't be their own friends.
            rows.RemoveAll(row => row.SaveID == playerID);
            hasLoggedWarning = false;
            if (previousInvalidationCount != invalidationCount || session.IsOver) return;
            var (isChanged, newcomers) = MergeRows(rows);
            areFriendsLoaded = true;
            newcomers.AddRange(unloadedFriends);
            // While the player was away or busy, friends may have reached new levels or asked for help. While the player is looking at them, they
            // stay where they are.
            var isRegularCheckDue = Engine.Current.Clock.RealTime >= nextPublicSavesAt && AllFeatures.Get<Friends>().Drawer is not { IsVisible: true };
            if (isSynced && (sync != lastSync || isRegularCheckDue))
            {
                newcomers = [.. newcomers.Union(friends.Values)];
                lastSync = sync;
                nextPublicSavesAt = Engine.Current.Clock.RealTime + PublicSavesInterval;
            }
            unloadedFriends.Clear();
            // The number of public saves that are fetched at once is limited, because anybody can add any number of rows to the table.
            unloadedFriends.AddRange(newcomers.Skip(MaxPublicSavesPerRequest));
            newcomers = [.. newcomers.Take(MaxPublicSavesPerRequest)];
            if (newcomers.Count > 0) await OtherPlayersSync.ReadAtOnce(() => LoadPublicSaves(newcomers, forceRequestServer: true));
            if (isChanged || newcomers.Count > 0 || alwaysNotifies) OnFriendsChanged();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            // The warning is logged only once, even if there is no connection for hours.
            if (!hasLoggedWarning) Log.Warning($"Can't fetch the player's friends: {exception.GetBaseException().Message}");
            hasLoggedWarning = true;
        }
        finally { isFetching = false; }
    }

    (bool IsChanged, List<InGameFriend> Newcomers) MergeRows(List<InGameFriendModel> rows)
    {
        var isChanged = false;
        var newcomers = new List<InGameFriend>();
        var currentIDs = rows.Select(static row => row.SaveID).ToHashSet();
        foreach (var removedID in friends.Keys.Where(id => !currentIDs.Contains(id)).ToArray()) isChanged |= friends.Remove(removedID);
        foreach (var row in rows)
        {
            if (!friends.TryGetValue(row.SaveID, out var friend))
            {
                friends[row.SaveID] = friend = new InGameFriend(row.SaveID);
                newcomers.Add(friend);
            }
            else if (friend.InGameFriendData is { } oldRow && oldRow.Accepted == row.Accepted && oldRow.InvitingSaveID == row.InvitingSaveID) continue;
            friend.InGameFriendData = row;
            isChanged = true;
        }
        return (isChanged, newcomers);
    }

    /// <summary>
    /// Fetches the public saves of these people, which contain their names and levels. If that fails, they stay in the list without a name, and
    /// the next check tries again.
    /// </summary>
    async Task LoadPublicSaves(IReadOnlyCollection<InGameFriend> list, bool forceRequestServer = false)
    {
        try { await FriendsController.LoadPublicSaves(list, forceRequestServer); }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Some friends have no names yet: {exception.GetBaseException().Message}");
            unloadedFriends.AddRange(list);
        }
    }

    // What the player decides ---------------------------------------------------------------------------------------------

    public async Task SendInvitation(string InvitedSaveID)
    {
        // During a visit, the player's friends may not have been loaded yet. Inviting an existing friend would end the friendship.
        if (!areFriendsLoaded)
        {
            await FetchFriendsOnce(alwaysNotifies: true);
            if (!areFriendsLoaded || friends.ContainsKey(InvitedSaveID)) throw new InvalidOperationException("The player's friends weren't known yet.");
        }
        await SendInvitation(InGameFriendModel.CreateInvite(InvitedSaveID));
        Analytics.ReportSocialInviteSent(InvitedSaveID);
    }

    /// <summary>Makes somebody a friend without an invitation. Used for friend codes.</summary>
    public async Task SendFriendshipAcceptance(string InvitedSaveID)
    {
        await SendInvitation(InGameFriendModel.CreateInvite(InvitedSaveID).AsAccepted());
        Analytics.RerportSocialFriendAdd(InvitedSaveID, friendSource.ViaCode);
    }

    async Task SendInvitation(InGameFriendModel invitingModel)
    {
        if (invitingModel.SaveID == PlayerID) throw new InvalidOperationException("Players can't be friends with themselves.");
        await SendRequest(() => InGameFriendConnector.SaveAsync(invitingModel));
        var friend = new InGameFriend(invitingModel.SaveID) { InGameFriendData = invitingModel };
        friends[invitingModel.SaveID] = friend;
        await LoadPublicSaves([friend]);
        OnFriendsChanged();
    }

    public async Task AcceptInvite(InGameFriend invitedFriend)
    {
        var accepted = invitedFriend.InGameFriendData!.AsAccepted();
        await SendRequest(() => InGameFriendConnector.SaveAsync(accepted));
        invitedFriend.InGameFriendData = accepted;
        friends[accepted.SaveID] = invitedFriend;
        OnFriendsChanged();
        Analytics.RerportSocialFriendAdd(accepted.SaveID, friendSource.InviteAccepted);
    }

    /// <summary>Rejects or withdraws an invitation, or ends a friendship.</summary>
    public async Task EndFriendshipRelation(InGameFriend revoked)
    {
        var row = revoked.InGameFriendData!;
        await SendRequest(() => InGameFriendConnector.DeleteAsync(PlayerID, row.SaveID));
        friends.Remove(row.SaveID);
        OnFriendsChanged();
        if (row.Accepted) Analytics.ReportSocialInviteRemove(row.SaveID);
        else if (row.AmIInviting()) Analytics.ReportSocialInviteCancelled(row.SaveID);
        else Analytics.ReportSocialInviteReject(row.SaveID);
    }

    async Task SendRequest(Func<Task> request)
    {
        invalidationCount++;
        await request();
        invalidationCount++;
    }

    // Suggestions ---------------------------------------------------------------------------------------------------------

    static int SuggestionInterval => Math.Max(BundleManager.RandomFriendsReload(), DefaultInterval);

    /// <summary>The number of seconds until the suggested players are replaced by others.</summary>
    public static int SecondsToNewSuggestions
    {
        get
        {
            var player = Game.Instance.gameState();
            var now = (int)ServerTime.getTime();
            player.RandomFriendsTimestamp = (int)new StoredTime(player.RandomFriendsTimestamp).GetValidEnd(now, SuggestionInterval);
            return Math.Max(0, player.RandomFriendsTimestamp - now);
        }
    }

    /// <summary>Loads the suggested players. New ones are only requested when <see cref="SecondsToNewSuggestions"/> is 0.</summary>
    public async Task LoadRandomFriends()
    {
        var player = Game.Instance.gameState();
        var previousSuggestions = cachedRandomFollowers;
        try
        {
            if (SecondsToNewSuggestions == 0)
            {
                var ids = await InGameFriendsRestConnector.GetRandomFriendsIds();
                if (isStopped) return;
                player.RandomFriendsTimestamp = (int)ServerTime.getTime() + SuggestionInterval;
                if (ids.Count > 0)
                {
                    player.RandomFriendsIds = ids;
                    cachedRandomFollowers = null;
                }
                SaveSynchronizer.Instance.MarkToSave(SavePriorities.SaveThreshold);
            }
            if (cachedRandomFollowers is null)
            {
                // Players who are suggested again keep their object, so that lists recognise them and the keyboard ring stays with them.
                cachedRandomFollowers = [.. (player.RandomFriendsIds ?? [])
                    .Select(id => previousSuggestions?.Find(previous => previous.GetSaveID() == id) ?? new InGameFriend(id))];
                if (cachedRandomFollowers.Count > 0) await LoadPublicSaves(cachedRandomFollowers);
            }
            if (!isStopped) Listeners.Notify(OnRandomsUpdate, "proposed friends");
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception)) { Log.Warning($"Can't suggest any friends: {exception.GetBaseException().Message}"); }
    }

    /// <summary>Returns the suggested players, except for friends and those who have already invited the player.</summary>
    public List<IFollower> GetInGameRandomFriends() =>
        FriendsDataZipper.FilterRandom((cachedRandomFollowers ?? [])
            .Where(player => GetFriendById(player.GetSaveID()) is not { InGameFriendData: var row } || !row!.CanIAccept()));
}
