namespace Wendmoor.Social;

/// <summary>
/// Combines the player's friends from all sources into one list, and derives other lists from it. The combined list begins with the old doctor,
/// followed by those who were active most recently.
/// </summary>
public static class FriendsDataZipper
{
    sealed class State
    {
        public readonly DrWiseFriend Wise = new();
        public readonly OrderedDictionary<string, IFollower> Friends = [];
        public IReadOnlyList<IFollower> Zipped = [];
        public Func<IEnumerable<IFollower>> Facebook = None, InGame = None, SentByMe = None, SentByOthers = None;
        public int Invited, Pending;
        public Action? OnZipped;

        static IEnumerable<IFollower> None() => [];
    }

    static readonly PerRun<State> state = new(static () => new());
    static State Now => state.Value;

    // The sources of friends and invitations. A feature that provides one of them must call ZipFbInGameFriends after every change.

    public static Func<IEnumerable<IFollower>> FacebookFriends { set => Now.Facebook = value; }
    public static Func<IEnumerable<IFollower>> InGameFriends { set => Now.InGame = value; }
    public static Func<IEnumerable<IFollower>> PendingInvitationsSendByMe { set => Now.SentByMe = value; }
    public static Func<IEnumerable<IFollower>> PendingInvitationsSendByOthers { set => Now.SentByOthers = value; }

    /// <summary>Raised when the list of friends has been rebuilt.</summary>
    public static event Action? onFriendsZipped { add => Now.OnZipped += value; remove => Now.OnZipped -= value; }

    public static int FriendsCount => Now.Friends.Count;

    /// <summary>The number of invitations sent by the player that are still open.</summary>
    public static int InvitedFriends => Now.Invited;

    /// <summary>The number of invitations that are waiting for the player's answer.</summary>
    public static int PendingFriends => Now.Pending;

    /// <summary>The players who want to become friends and are waiting for the player's answer.</summary>
    public static IEnumerable<IFollower> Inviting => Now.SentByOthers();

    public static void ZipFbInGameFriends()
    {
        var now = Now;
        now.Friends.Clear();
        AddIfDontExist(now.Friends, now.Facebook());
        AddIfDontExist(now.Friends, now.InGame());
        (now.Invited, now.Pending) = (now.SentByMe().Count(), now.SentByOthers().Count());
        now.Zipped = [now.Wise, .. InOrder(now.Friends.Values)];
        Listeners.Tell(now.OnZipped, "the new list of friends");
    }

    // Friends -------------------------------------------------------------------------------------------------------------

    public static bool CheckIfPresent(string saveID) => Now.Friends.ContainsKey(saveID);
    public static IFollower GetFriend(string saveID) => Now.Friends[saveID];
    public static DrWiseFriend GetDrWise() => Now.Wise;

    /// <summary>Returns all friends, with the old doctor first.</summary>
    public static IReadOnlyList<IFollower> GetFbAndInGameFriends() => Now.Zipped;

    public static List<IFollower> GetFbAndIGFWithoutWise() => [.. Now.Zipped.Where(static friend => friend is not DrWiseFriend)];

    public static List<IFollower> ZipFbAndIgfWithHelpRequests() => [.. Now.Zipped.Where(static friend => friend.HasAnyHelpRequest)];

    // Friends and others --------------------------------------------------------------------------------------------------

    public static List<IFollower> ZipFbInGameFriendsAndLiked()
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, Now.Zipped);
        AddIfDontExist(all, FriendsController.Instance.likedFollowers);
        return [.. InOrder(all.Values)];
    }

    /// <summary>Returns the given players, but replaces those who are friends with their entries from the list of friends.</summary>
    public static List<IFollower> ReplaceStandardWithFacebookAndInGameFriends(IEnumerable<IFollower> followers)
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, followers);
        ReplaceIfExists(all, Now.Zipped);
        return [.. all.Values];
    }

    /// <summary>Returns the liked hospitals whose owners aren't friends.</summary>
    public static List<IFollower> RemoveInGameFriendsFbfromLikes()
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, FriendsController.Instance.likedFollowers);
        RemoveIfExists(all, Now.Zipped);
        return [.. all.Values];
    }

    /// <summary>Chooses players at random from a list of save ids, to suggest them as friends. Existing friends are left out.</summary>
    public static List<string> RemoveFriendsAndFb(List<string> ids)
    {
        foreach (var friend in Now.Zipped) ids.Remove(friend.SaveID!);
        Engine.Current.Chance.Shuffle(ids);
        return [.. ids.Take(BundleManager.RandomFriendsLimit())];
    }

    /// <summary>Returns the suggested players except for existing friends. Players who have already been invited are shown as invited.</summary>
    public static List<IFollower> FilterRandom(IEnumerable<IFollower> followers)
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, followers);
        RemoveIfExists(all, Now.Zipped);
        ReplaceIfExists(all, Now.SentByMe());
        return [.. all.Values];
    }

    /// <summary>Sorts players by their last activity, most recent first, and then by level, highest first. Ties keep their order.</summary>
    public static IEnumerable<IFollower> InOrder(IEnumerable<IFollower> list) =>
        list.OrderByDescending(static one => one.LastActivity).ThenByDescending(static one => one.Level);

    // Liked players whose card couldn't be loaded have no SaveID, and are left out.
    static void AddIfDontExist(OrderedDictionary<string, IFollower> known, IEnumerable<IFollower> list)
    {
        foreach (var one in list)
            if (one.SaveID is { } id) known.TryAdd(id, one);
    }

    static void ReplaceIfExists(OrderedDictionary<string, IFollower> known, IEnumerable<IFollower> list)
    {
        foreach (var one in list)
            if (one.SaveID is { } id && known.ContainsKey(id)) known[id] = one;
    }

    static void RemoveIfExists(OrderedDictionary<string, IFollower> known, IEnumerable<IFollower> list)
    {
        foreach (var one in list)
            if (one.SaveID is { } id) known.Remove(id);
    }
}
