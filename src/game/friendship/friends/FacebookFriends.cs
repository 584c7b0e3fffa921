using Wendmoor.Platform.Services;

namespace Wendmoor.Friendship;

/// <summary>The player's friends on Facebook who also play this game. They are only known while the player's account is linked to Facebook.</summary>
public sealed class FacebookFriends
{
    sealed class FacebookFriend : BaseFollower
    {
        public override AvatarFrame GetFrame() => AvatarFrame.Facebook;
    }

    List<IFollower> friends = [];

    static AccountManager Account => AccountManager.Instance;

    public void StartUpdates()
    {
        FriendsDataZipper.FacebookFriends = () => friends;
        Account.OnFacebookStateUpdate += FetchFriends;
        FetchFriends();
    }

    public void StopUpdates()
    {
        Account.OnFacebookStateUpdate -= FetchFriends;
        FriendsDataZipper.FacebookFriends = static () => [];
    }

    public async void FetchFriends()
    {
        var session = PlayerSession.ForCurrentScene;
        try
        {
            var newFriends = Account.IsFacebookConnected ? await GetFriends() : [];
            if (session.IsOver || newFriends.Count == 0 && friends.Count == 0) return;
            friends = newFriends;
            FriendsDataZipper.ZipFbInGameFriends();
        }
        catch (Exception exception) when (!Content.MustEndProgram(exception))
        {
            Log.Warning($"Can't fetch the player's friends on Facebook: {exception.GetBaseException().Message}");
        }
    }

    static async Task<List<IFollower>> GetFriends()
    {
        var all = await OutsideServices.Current.Social.Send(static social => social.GetFriends(nameof(SocialServiceType.Facebook)));
        if (all.Count == 0) return [];
        var links = await ProviderConnector.BatchGetAsync([.. all.Select(static friend => friend.Id).Distinct()]);
        List<IFollower> players = [];
        foreach (var friend in all)
            if (links.Find(link => link.ProviderID == friend.Id) is { SaveID.Length: > 0 } link)
                players.Add(new FacebookFriend { FacebookID = friend.Id, FacebookLogin = friend.Name, SaveID = link.SaveID, Level = link.Level });
        if (players.Count > 0) await FriendsController.LoadPublicSaves(players);
        return players;
    }
}
