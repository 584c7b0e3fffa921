namespace Wendmoor.Social;

/// <summary>
/// Makes one list of the player's friends, wherever they come from, and the lists derived from it. Everybody is in a list once, by their
/// save id, and who played last comes first.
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

    // Where they come from; each entered by whoever knows them, who calls ZipFbInGameFriends after every change. --------------

    public static Func<IEnumerable<IFollower>> FacebookFriends { set => Now.Facebook = value; }
    public static Func<IEnumerable<IFollower>> InGameFriends { set => Now.InGame = value; }
    public static Func<IEnumerable<IFollower>> PendingInvitationsSendByMe { set => Now.SentByMe = value; }
    public static Func<IEnumerable<IFollower>> PendingInvitationsSendByOthers { set => Now.SentByOthers = value; }

    /// <summary>The friends were put together anew.</summary>
    public static event Action? onFriendsZipped { add => Now.OnZipped += value; remove => Now.OnZipped -= value; }

    public static int FriendsCount => Now.Friends.Count;

    /// <summary>The player's own invitations that are still open.</summary>
    public static int InvitedFriends => Now.Invited;

    /// <summary>Invitations that wait for the player's answer.</summary>
    public static int PendingFriends => Now.Pending;

    /// <summary>Who has sent them.</summary>
    public static IEnumerable<IFollower> Inviting => Now.SentByOthers();

    public static void ZipFbInGameFriends()
    {
        var now = Now;
        now.Friends.Clear();
        AddIfDontExist(now.Friends, now.Facebook());
        AddIfDontExist(now.Friends, now.InGame());
        (now.Invited, now.Pending) = (now.SentByMe().Count(), now.SentByOthers().Count());
        now.Zipped = [now.Wise, .. InOrder(now.Friends.Values)];
        Listeners.Tell(now.OnZipped, "friends being put together");
    }

    // Friends -------------------------------------------------------------------------------------------------------------

    public static bool CheckIfPresent(string saveID) => Now.Friends.ContainsKey(saveID);
    public static IFollower GetFriend(string saveID) => Now.Friends[saveID];
    public static DrWiseFriend GetDrWise() => Now.Wise;

    /// <summary>The old doctor first.</summary>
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

    /// <summary>The same people, friends among them as friends.</summary>
    public static List<IFollower> ReplaceStandardWithFacebookAndInGameFriends(IEnumerable<IFollower> followers)
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, followers);
        ReplaceIfExists(all, Now.Zipped);
        return [.. all.Values];
    }

    /// <summary>Liked hospitals whose owners are no friends.</summary>
    public static List<IFollower> RemoveInGameFriendsFbfromLikes()
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, FriendsController.Instance.likedFollowers);
        RemoveIfExists(all, Now.Zipped);
        return [.. all.Values];
    }

    /// <summary>Takes friends out of a list of proposed ids, and draws as many of the others as are shown.</summary>
    public static List<string> RemoveFriendsAndFb(List<string> ids)
    {
        foreach (var friend in Now.Zipped) ids.Remove(friend.SaveID!);
        Engine.Current.Chance.Shuffle(ids);
        return [.. ids.Take(BundleManager.RandomFriendsLimit())];
    }

    /// <summary>Proposed players who are no friends; whom the player has invited already is shown as invited.</summary>
    public static List<IFollower> FilterRandom(IEnumerable<IFollower> followers)
    {
        var all = new OrderedDictionary<string, IFollower>();
        AddIfDontExist(all, followers);
        RemoveIfExists(all, Now.Zipped);
        ReplaceIfExists(all, Now.SentByMe());
        return [.. all.Values];
    }

    /// <summary>Who played last comes first, and then the higher level; others keep their places.</summary>
    public static IEnumerable<IFollower> InOrder(IEnumerable<IFollower> list) =>
        list.OrderByDescending(static one => one.LastActivity).ThenByDescending(static one => one.Level);

    // Whoever has no card yet has no id to be known by.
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
