using Wendmoor.Friendship;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Friends;

public sealed class FriendshipTests
{
    const string Me = "me";
    const long StartTime = 1_760_000_000, Hour = 3600, Day = 86400;

    static List<InGameFriendModel> LoadFriends(string owner = Me) => WaitFor(InGameFriendConnector.FromQueryAndGetNextSetAsync(owner));

    static void RunWithNeighbours(Action<TestClock, InGameFriendsProvider> action)
    {
        var clock = new TestClock { UnixSeconds = StartTime };
        using var engine = new Engine(clock);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 8;
        CognitoEntry.SaveID = Me;
        WaitFor(NeighbourSimulation.SimulateMissedPeriod());
        var friends = new InGameFriendsProvider();
        friends.RegisterFriendLists();
        action(clock, friends);
        friends.StopUpdates();
    }

    [Fact]
    public void Some_neighbours_answer_at_once_some_tomorrow_and_a_few_never() => RunWithNeighbours((clock, friends) =>
    {
        var invitedNeighbours = NeighbourProfiles.All.Where(neighbour => LoadFriends().TrueForAll(row => row.SaveID != neighbour.id)).ToList();
        foreach (var neighbour in invitedNeighbours) WaitFor(friends.SendInvitation(neighbour.id));
        Assert.Equal((invitedNeighbours.Count, 2), (friends.GetPendingInvitationsSendByMe().Count, friends.GetPendingInvitationsSendByOthers().Count));
        var friendCounts = new List<int>();
        foreach (var waitSeconds in new[] { 60, 40 * Hour, 4 * Day })
        {
            clock.UnixSeconds += waitSeconds;
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
            WaitFor(friends.FetchFriendsOnce(alwaysNotifies: false));
            friendCounts.Add(friends.GetInGameFriends().Count);
        }
        Assert.InRange(friendCounts[0], invitedNeighbours.Count * 2 / 5, invitedNeighbours.Count * 3 / 4);
        Assert.InRange(friendCounts[1], invitedNeighbours.Count * 3 / 4, invitedNeighbours.Count - 1);
        // By now, invitations that nobody has answered have expired.
        Assert.Equal((friendCounts[1], 0, friendCounts[2]), (friendCounts[2], friends.GetPendingInvitationsSendByMe().Count, FriendsDataZipper.FriendsCount));
    });

    [Fact]
    public void A_new_player_never_has_more_than_two_invitations() => RunWithNeighbours((clock, friends) =>
    {
        WaitFor(friends.FetchFriendsOnce(alwaysNotifies: false));
        Assert.Equal(2, friends.GetPendingInvitationsSendByOthers().Count);
        var inviterIds = new HashSet<string?>();
        for (var day = 0; day < 14; day++)
        {
            clock.UnixSeconds += Day;
            WaitFor(NeighbourSimulation.SimulateMissedPeriod());
            WaitFor(friends.FetchFriendsOnce(alwaysNotifies: false));
            Assert.InRange(friends.GetPendingInvitationsSendByOthers().Count, 0, 2);
            inviterIds.UnionWith(friends.GetPendingInvitationsSendByOthers().Select(static friend => friend.GetSaveID()));
        }
        Assert.InRange(inviterIds.Count, 4, 20);
    });

    [Fact]
    public void Friends_whose_names_failed_to_load_get_them_at_the_next_refresh() => RunWithNeighbours((_, friends) =>
    {
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        var fetch = friends.FetchFriendsOnce(alwaysNotifies: false);
        // Stop after the invitations have arrived, but before the names and levels of their senders have.
        for (var step = 0; step < 10_000 && friends.GetPendingInvitationsSendByOthers().Count == 0; step++) Engine.Current.Step();
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        WaitFor(fetch);
        Assert.Equal([0, 0], friends.GetPendingInvitationsSendByOthers().Select(static friend => friend.Level));
        OutsideServices.Current.Tables.State = ServiceState.Online;
        WaitFor(friends.FetchFriendsOnce(alwaysNotifies: false));
        Assert.All(friends.GetPendingInvitationsSendByOthers(), static friend => Assert.NotEqual(0, friend.Level));
    });

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Suggested_players_get_their_names_from_the_cache_or_at_the_next_refresh(bool isCached) => RunWithNeighbours((_, friends) =>
    {
        var id = NeighbourProfiles.All[0].id;
        if (isCached) WaitFor(CacheManager.LoadPublicSaves([new BaseFollower(id)]));
        (GameState.Get().RandomFriendsIds, GameState.Get().RandomFriendsTimestamp) = ([id], (int)StartTime + 5);
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        WaitFor(friends.LoadRandomFriends());
        Assert.Equal(isCached, HasLevel());
        OutsideServices.Current.Tables.State = ServiceState.Online;
        WaitFor(friends.FetchFriendsOnce(alwaysNotifies: false));
        Assert.True(HasLevel());

        bool HasLevel() => friends.GetInGameRandomFriends().Single().Level > 0;
    });

    // Lists recognise players by their object.
    [Fact]
    public void Players_who_are_suggested_again_keep_their_object() => RunWithNeighbours((clock, friends) =>
    {
        PlayerFinder.FindPlayerIDs = static (_, _) => Task.FromResult<IReadOnlyList<string>>([NeighbourProfiles.All[0].id]);
        WaitFor(friends.LoadRandomFriends());
        var suggestedPlayer = friends.GetInGameRandomFriends().Single();
        clock.UnixSeconds += Hour;
        WaitFor(friends.LoadRandomFriends());
        Assert.Same(suggestedPlayer, friends.GetInGameRandomFriends().Single());
    });

    [Fact]
    public void The_names_of_thousands_of_friends_load_in_parts() => RunWithNeighbours((_, friends) =>
    {
        const int FriendCount = 2500;
        string[] friendIds = [.. Enumerable.Range(0, FriendCount).Select(static i => $"friend {i}")];
        WaitFor(PublicSaveConnector.SaveAllAsync([.. friendIds.Select(static id => new PublicSaveModel { SaveID = id, Level = 7 })]));
        WaitFor(CloudTables.SaveAll<InGameFriendModel>([.. friendIds.Select(static id => InGameFriendModel.CreateInvite(Me, id, StartTime).AsAccepted())]));
        var namedCounts = new List<int>();
        for (var fetch = 0; fetch < 4; fetch++)
        {
            WaitFor(friends.FetchFriendsOnce(alwaysNotifies: false));
            Assert.Equal(FriendCount, friends.GetInGameFriends().Count);
            namedCounts.Add(friends.GetInGameFriends().Count(static friend => friend.Level == 7));
        }
        Assert.Equal((true, FriendCount), (namedCounts[0] is > 500 and < 1500, namedCounts[^1]));
    });

    [Fact]
    public void Both_sides_see_the_same_friendship_and_a_failure_changes_nothing() => RunWithNeighbours((_, friends) =>
    {
        WaitFor(friends.FetchFriendsOnce(alwaysNotifies: false));
        var inviter = (InGameFriend)friends.GetPendingInvitationsSendByOthers()[0];
        var id = inviter.GetSaveID()!;
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.Throws<ServiceException>(() => WaitFor(friends.AcceptInvite(inviter)));
        Assert.Throws<ServiceException>(() => WaitFor(friends.EndFriendshipRelation(inviter)));
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Assert.Equal((true, false), (friends.GetFriendById(id)!.InGameFriendData!.CanIAccept(), LoadFriends().Find(row => row.SaveID == id)!.Accepted));
        WaitFor(friends.AcceptInvite(inviter));
        var ownRow = LoadFriends().Find(row => row.SaveID == id)!;
        var friendsRow = LoadFriends(id).Single();
        Assert.Equal((true, true, id, AvatarFrame.InGameFriend), (ownRow.Accepted, friendsRow.Accepted, friendsRow.InvitingSaveID, inviter.GetFrame()));
        // The time after which a friendship's row may be deleted doesn't fit into an int.
        Assert.Equal(ownRow.RemovingTime, friendsRow.RemovingTime);
        Assert.True(ownRow.RemovingTime > int.MaxValue);
        // An outdated answer must not bring the friend back.
        var outdatedFetch = friends.FetchFriendsOnce(alwaysNotifies: false);
        WaitFor(friends.EndFriendshipRelation(inviter));
        WaitFor(outdatedFetch);
        Assert.Equal((null, 0), (friends.GetFriendById(id), LoadFriends(id).Count));
    });

    [Fact]
    public void Inviting_a_friend_before_the_friends_are_known_doesnt_end_the_friendship() => RunWithNeighbours((_, friends) =>
    {
        WaitFor(CloudTables.SaveAll<InGameFriendModel>([InGameFriendModel.CreateInvite(Me, "anna", StartTime).AsAccepted()]));
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.ThrowsAny<Exception>(() => WaitFor(friends.SendInvitation("anna")));
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Assert.ThrowsAny<Exception>(() => WaitFor(friends.SendInvitation("anna")));
        Assert.True(LoadFriends().Find(static row => row.SaveID == "anna")!.Accepted);
        Assert.Equal("anna", friends.GetInGameFriends().Single().GetSaveID());
    });

    [Fact]
    public void Friends_dont_move_along_to_another_hospital() => RunWithNeighbours((_, friends) =>
    {
        WaitFor(friends.FetchFriendsOnce(alwaysNotifies: false));
        WaitFor(friends.AcceptInvite((InGameFriend)friends.GetPendingInvitationsSendByOthers()[0]));
        var lateFetch = friends.FetchFriendsOnce(alwaysNotifies: false);
        friends.Clear();
        WaitFor(lateFetch);
        Assert.Equal((0, 0, 0), (friends.GetInGameFriends().Count, FriendsDataZipper.FriendsCount, FriendsDataZipper.PendingFriends));
    });

    [Fact]
    public void A_friend_code_finds_every_player_except_oneself() => RunWithNeighbours((_, friends) =>
    {
        var codes = new PersonalFriendCodeProvider(friends);
        var ownCode = WaitFor(PersonalFriendCodeProvider.GetPersonalFriendCode());
        Assert.True(FriendCodesModel.IsCode(ownCode));
        Assert.Equal(Me, WaitFor(FriendCodesConnector.LoadAsync(ownCode))?.SaveID);
        Assert.Null(WaitFor(codes.GetFollowerByFriendCode(ownCode)));
        Assert.Null(WaitFor(codes.GetFollowerByFriendCode("000000")));
        var allCodes = NeighbourProfiles.All.Select(static neighbour => LocalFriendService.CalculateFriendCode(neighbour.id)).ToList();
        Assert.Equal(allCodes.Count, allCodes.Distinct().Count());
        var foundFriend = WaitFor(codes.GetFollowerByFriendCode(allCodes[5]));
        Assert.Equal((NeighbourProfiles.All[5].id, NeighbourProfiles.All[5].name, true),
            (foundFriend?.GetSaveID(), foundFriend?.Name, foundFriend?.InGameFriendData?.Accepted));
        Assert.Equal(foundFriend, WaitFor(codes.GetFollowerByFriendCode(allCodes[5])));
    });

    [Theory]
    [InlineData("Be my neighbour in Wendmoor! My friend code is K7M2QX", "K7M2QX")]
    [InlineData("フレンドコードはK7M2QX", "K7M2QX")]
    [InlineData("MY NUMBER: 0170123, code K7M2QX.\r\nSee you!", "K7M2QX")]
    [InlineData("k7m2qx", "k7m2qx")]
    [InlineData("K", "K")]
    [InlineData(" ", "")]
    [InlineData("K7M-2QX", "K7M2QX")]
    public void The_friend_code_is_found_in_a_pasted_letter(string letter, string code) => Assert.Equal(code, FriendCodesModel.ExtractCode(letter));

    [Fact]
    public void Five_hundred_friends_load_at_once_and_cost_nothing_afterwards() => RunWithNeighbours((_, friends) =>
    {
        WaitFor(InGameFriendConnector.SaveAsync(Enumerable.Range(0, 500)
            .Select(static i => InGameFriendModel.CreateInvite(Me, $"friend {i}", StartTime - i).AsAccepted())));
        var changes = 0;
        friends.OnInGameFriendsChange += () => changes++;
        for (var i = 0; i < 5; i++) WaitFor(friends.FetchFriendsOnce(alwaysNotifies: false));
        Assert.Equal((500, 500, 1), (friends.GetInGameFriends().Count, FriendsDataZipper.FriendsCount, changes));
    });

    [Fact]
    public void Friends_are_no_longer_refreshed_after_the_scene_is_left() => RunWithNeighbours((_, friends) =>
    {
        var changes = 0;
        friends.OnInGameFriendsChange += () => changes++;
        friends.FetchFriends();
        friends.FetchFriends();
        WaitSeconds(12);
        Assert.Equal(1, changes);
        WaitFor(InGameFriendConnector.SaveAsync(InGameFriendModel.CreateInvite("anna", Me, StartTime)));
        WaitSeconds(12);
        Assert.Equal(2, changes);
        friends.StopUpdates();
        WaitFor(InGameFriendConnector.DeleteAsync("anna", Me));
        WaitSeconds(30);
        Assert.Equal(2, changes);

        static void WaitSeconds(int seconds)
        {
            for (var i = 0; i < seconds * 30; i++) Engine.Current.Step();
        }
    });

    [Fact]
    public void Whatever_friends_did_while_the_player_was_away_is_shown_at_once() => RunWithNeighbours((_, friends) =>
    {
        WaitFor(InGameFriendConnector.SaveAsync(InGameFriendModel.CreateInvite(Me, "anna", StartTime).AsAccepted()));
        SaveAnna(level: 7, needsHelp: false);
        // The player returns, and the neighbours haven't caught up yet.
        OtherPlayersSync.Restart();
        friends.FetchFriends();
        Step();
        Assert.Equal(7, friends.GetFriendById("anna")!.Level);
        SaveAnna(level: 9, needsHelp: true);
        OtherPlayersSync.SetCompleted();
        Step();
        Assert.Equal((9, "anna"), (friends.GetFriendById("anna")!.Level, FriendsDataZipper.ZipFbAndIgfWithHelpRequests().SingleOrDefault()?.GetSaveID()));
        // The player comes back from a visit.
        SaveAnna(level: 10, needsHelp: false);
        friends.FetchFriends();
        Step();
        Assert.Equal((10, 0), (friends.GetFriendById("anna")!.Level, FriendsDataZipper.ZipFbAndIgfWithHelpRequests().Count));
        // The player stays at home.
        SaveAnna(level: 11, needsHelp: true);
        Step(150);
        Assert.Equal((11, 1), (friends.GetFriendById("anna")!.Level, FriendsDataZipper.ZipFbAndIgfWithHelpRequests().Count));

        static void SaveAnna(int level, bool needsHelp) =>
            WaitFor(PublicSaveConnector.SaveAllAsync([new PublicSaveModel { SaveID = "anna", Level = level, TreatmentHelp = needsHelp }]));

        static void Step(int seconds = 1)
        {
            for (var i = 0; i < seconds * 30; i++) Engine.Current.Step();
        }
    });

    sealed class FakeFacebook : ISocial
    {
        public bool IsAvailable(string provider) => true;
        public SocialAccount? GetAccount(string provider) => null;
        public Task<SocialAccount> SignIn(string provider, bool isInteractive) => throw new ServiceException("No.");
        public void SignOut(string provider) { }
        public Task ReportAchievement(string provider, string achievement, double percent) => Task.CompletedTask;
        public Task<IReadOnlyList<SocialAccount>> GetFriends(string provider) =>
            Task.FromResult<IReadOnlyList<SocialAccount>>([new("1", "Carla"), new("2", "Ben"), new("3", "Anna")]);
    }

    [Fact]
    public void Facebook_friends_who_play_appear_and_disappear_with_the_linked_account() => RunWithNeighbours((_, _) =>
    {
        WaitFor(ProviderConnector.SaveAsync(new() { ProviderID = "1", SaveID = NeighbourProfiles.All[0].id, Level = 3 }));
        WaitFor(ProviderConnector.SaveAsync(new() { ProviderID = "3", SaveID = "nobody yet", Level = 7 }));
        var facebookFriends = new FacebookFriends();
        facebookFriends.StartUpdates();
        Assert.Equal(0, FriendsDataZipper.FriendsCount);
        OutsideServices.Current.Social.Implementation = new FakeFacebook();
        AccountManager.Instance.IsFacebookConnected = true;
        facebookFriends.FetchFriends();
        for (var i = 0; i < 60; i++) Engine.Current.Step();
        var friends = FriendsDataZipper.GetFbAndIGFWithoutWise();
        Assert.Equal(["Anna 7 Facebook", $"Carla {NeighbourProfiles.All[0].level} Facebook"],
            friends.Select(static friend => $"{friend.Name} {friend.Level} {friend.GetFrame()}").Order());
        AccountManager.Instance.IsFacebookConnected = false;
        facebookFriends.FetchFriends();
        Assert.Equal(0, FriendsDataZipper.FriendsCount);
        facebookFriends.StopUpdates();
    });
}
