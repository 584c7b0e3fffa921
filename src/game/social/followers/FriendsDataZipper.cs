namespace Wendmoor.Social;

/// <summary>
/// Combines the player's friends from all sources into one list, and derives other lists from it. The combined list begins with Dr Wise, followed
/// by the others, with the most recently active first.
/// </summary>
public static class FriendsDataZipper
{
    sealed class State
    {
        public readonly DrWiseFriend Wise = new();
        public readonly OrderedDictionary<string, IFollower> Friends = [];
        public IReadOnlyList<IFollower> CombinedFriends = [];
        public Func<IEnumerable<IFollower>> GetFacebookFriends = GetNobody, GetInGameFriends = GetNobody, GetSentInvitations = GetNobody,
            GetReceivedInvitations = GetNobody;
        public int InvitedCount, PendingCount;
        public Action? OnZipped;

        static IEnumerable<IFollower> GetNobody() => [];
    }

    static readonly PerRun<State> state = new(static () => new());
    static State Current => state.Value;

    // The sources of friends and invitations. A feature that provides one of them must call ZipFbInGameFriends after every change.

    public static Func<IEnumerable<IFollower>> FacebookFriends { set => Current.GetFacebookFriends = value; }
    public static Func<IEnumerable<IFollower>> InGameFriends { set => Current.GetInGameFriends = value; }
    public static Func<IEnumerable<IFollower>> PendingInvitationsSendByMe { set => Current.GetSentInvitations = value; }
    public static Func<IEnumerable<IFollower>> PendingInvitationsSendByOthers { set => Current.GetReceivedInvitations = value; }

    /// <summary>Raised when the list of friends has been rebuilt.</summary>
    public static event Action? onFriendsZipped { add => Current.OnZipped += value; remove => Current.OnZipped -= value; }

    public static int FriendsCount => Current.Friends.Count;

    /// <summary>The number of open invitations that the player has sent.</summary>
    public static int InvitedFriends => Current.InvitedCount;

    /// <summary>The number of invitations that are waiting for the player's answer.</summary>
    public static int PendingFriends => Current.PendingCount;

    /// <summary>The players who want to become friends and are waiting for the player's answer.</summary>
    public static IEnumerable<IFollower> InvitationSenders => Current.GetReceivedInvitations();

    public static void ZipFbInGameFriends()
    {
        var current = Current;
        current.Friends.Clear();
        AddIfDontExist(current.Friends, current.GetFacebookFriends());
        AddIfDontExist(current.Friends, current.GetInGameFriends());
        current.InvitedCount = current.GetSentInvitations().Count();
        current.PendingCount = current.GetReceivedInvitations().Count();
        current.CombinedFriends = [current.Wise, .. SortByActivity(current.Friends.Values)];
        Listeners.Notify(current.OnZipped, "the new list of friends");
    }

    // Friends -------------------------------------------------------------------------------------------------------------

    public static bool CheckIfPresent(string saveID) => Current.Friends.ContainsKey(saveID);
    public static IFollower GetFriend(string saveID) => Current.Friends[saveID];
    public static DrWiseFriend GetDrWise() => Current.Wise;

    /// <summary>Returns all friends, with Dr Wise first. The list is empty until <see cref="ZipFbInGameFriends"/> has been called.</summary>
    public static IReadOnlyList<IFollower> GetFbAndInGameFriends() => Current.CombinedFriends;

    public static List<IFollower> GetFbAndIGFWithoutWise() => [.. Current.CombinedFriends.Where(static friend => friend is not DrWiseFriend)];

    public static List<IFollower> ZipFbAndIgfWithHelpRequests() => [.. Current.CombinedFriends.Where(static friend => friend.HasAnyHelpRequest)];

    // Friends and others --------------------------------------------------------------------------------------------------

    public static List<IFollower> ZipFbInGameFriendsAndLiked()
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, Current.CombinedFriends);
        AddIfDontExist(all, FriendsController.Instance.likedFollowers);
        return [.. SortByActivity(all.Values)];
    }

    /// <summary>Returns the given players. Anyone who is also in the list of friends is replaced by the entry in that list.</summary>
    public static List<IFollower> ReplaceStandardWithFacebookAndInGameFriends(IEnumerable<IFollower> followers)
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, followers);
        ReplaceIfExists(all, Current.CombinedFriends);
        return [.. all.Values];
    }

    public static List<IFollower> RemoveInGameFriendsFbfromLikes()
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, FriendsController.Instance.likedFollowers);
        RemoveIfExists(all, Current.CombinedFriends);
        return [.. all.Values];
    }

    /// <summary>Chooses players at random from a list of save ids, to suggest them as friends. Existing friends are left out.</summary>
    public static List<string> RemoveFriendsAndFb(List<string> ids)
    {
        foreach (var friend in Current.CombinedFriends) ids.Remove(friend.SaveID!);
        Engine.Current.Random.Shuffle(ids);
        return [.. ids.Take(BundleManager.RandomFriendsLimit())];
    }

    /// <summary>Returns the suggested players except for existing friends. Players who have already been invited are shown as invited.</summary>
    public static List<IFollower> FilterRandom(IEnumerable<IFollower> followers)
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, followers);
        RemoveIfExists(all, Current.CombinedFriends);
        ReplaceIfExists(all, Current.GetSentInvitations());
        return [.. all.Values];
    }

    /// <summary>Sorts players by their last activity, most recent first, and then by level, highest first. Ties keep their order.</summary>
    public static IEnumerable<IFollower> SortByActivity(IEnumerable<IFollower> list) =>
        list.OrderByDescending(static player => player.LastActivity).ThenByDescending(static player => player.Level);

    // Liked players whose public save couldn't be loaded have no SaveID, and are left out.
    static void AddIfDontExist(OrderedDictionary<string, IFollower> followers, IEnumerable<IFollower> list)
    {
        foreach (var follower in list)
            if (follower.SaveID is { } id) followers.TryAdd(id, follower);
    }

    static void ReplaceIfExists(OrderedDictionary<string, IFollower> followers, IEnumerable<IFollower> list)
    {
        foreach (var follower in list)
            if (follower.SaveID is { } id && followers.ContainsKey(id)) followers[id] = follower;
    }

    static void RemoveIfExists(OrderedDictionary<string, IFollower> followers, IEnumerable<IFollower> list)
    {
        foreach (var follower in list)
            if (follower.SaveID is { } id) followers.Remove(id);
    }
}
