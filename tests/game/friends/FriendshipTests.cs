using Wendmoor.Friendship;
using Wendmoor.Neighbours;
using Wendmoor.Platform.Services;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests.Friends;

/// <summary>Tests how players become friends and stay friends.</summary>
public sealed class FriendshipTests
{
    const string Me = "me";
    const long Start = 1_760_000_000, Hour = 3600, Day = 86400;

    static List<InGameFriendModel> Rows(string of = Me) => Answer(InGameFriendConnector.FromQueryAndGetNextSetAsync(of));

    /// <summary>Runs a game with a player and simulated neighbours.</summary>
    static void Live(Action<Calendar, InGameFriendsProvider> play)
    {
        var calendar = new Calendar { Seconds = Start };
        using var engine = new Engine(calendar);
        new SceneObject("Player").Add<GameState>().hospitalLevel = 8;
        CognitoEntry.SaveID = Me;
        Answer(Neighbourhood.CatchUp());
        var friends = new InGameFriendsProvider();
        friends.Enter();
        play(calendar, friends);
        friends.Leave();
    }

    [Fact]
    public void Some_neighbours_answer_at_once_some_tomorrow_and_a_few_never() => Live((calendar, friends) =>
    {
        var others = Street.Residents.Where(who => Rows().TrueForAll(row => row.SaveID != who.id)).ToList();
        foreach (var who in others) Answer(friends.SendInvitation(who.id));
        Assert.Equal(others.Count, friends.GetPendingInvitationsSendByMe().Count);
        var after = new List<int>();
        foreach (var wait in new[] { 60, 40 * Hour, 4 * Day })
        {
            calendar.Seconds += wait;
            Answer(Neighbourhood.CatchUp());
            Answer(friends.Fetch(tellsAnyway: false));
            after.Add(friends.GetInGameFriends().Count);
        }
        Assert.InRange(after[0], others.Count * 2 / 5, others.Count * 3 / 4);
        Assert.InRange(after[1], others.Count * 3 / 4, others.Count - 1);
        // By now, invitations that nobody has answered have expired.
        Assert.Equal((after[1], 0, after[2]), (after[2], friends.GetPendingInvitationsSendByMe().Count, FriendsDataZipper.FriendsCount));
    });

    [Fact]
    public void A_new_player_is_invited_by_two_not_by_twenty() => Live((calendar, friends) =>
    {
        Answer(friends.Fetch(tellsAnyway: false));
        Assert.Equal(2, friends.GetPendingInvitationsSendByOthers().Count);
        var faces = new HashSet<string?>();
        for (var day = 0; day < 14; day++)
        {
            calendar.Seconds += Day;
            Answer(Neighbourhood.CatchUp());
            Answer(friends.Fetch(tellsAnyway: false));
            Assert.InRange(friends.GetPendingInvitationsSendByOthers().Count, 0, 2);
            faces.UnionWith(friends.GetPendingInvitationsSendByOthers().Select(static one => one.GetSaveID()));
        }
        Assert.InRange(faces.Count, 4, 20);
    });

    [Fact]
    public void Friends_whose_names_failed_to_load_get_them_at_the_next_refresh() => Live((_, friends) =>
    {
        OutsideServices.Current.Tables.State = ServiceState.Slow;
        var look = friends.Fetch(tellsAnyway: false);
        // Wait until the invitations have arrived, but not the names and levels of the players who sent them.
        for (var step = 0; step < 10_000 && friends.GetPendingInvitationsSendByOthers().Count == 0; step++) Engine.Current.Step();
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Answer(look);
        Assert.Equal([0, 0], friends.GetPendingInvitationsSendByOthers().Select(static one => one.Level));
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Answer(friends.Fetch(tellsAnyway: false));
        Assert.All(friends.GetPendingInvitationsSendByOthers(), static one => Assert.NotEqual(0, one.Level));
    });

    [Fact]
    public void The_names_of_thousands_of_friends_load_in_parts() => Live((_, friends) =>
    {
        const int Many = 2500;
        string[] all = [.. Enumerable.Range(0, Many).Select(static i => $"friend {i}")];
        Answer(PublicSaveConnector.SaveAllAsync([.. all.Select(static id => new PublicSaveModel { SaveID = id, Level = 7 })]));
        Answer(CloudTables.SaveAll<InGameFriendModel>([.. all.Select(static id => InGameFriendModel.CreateInvite(Me, id, Start).AsAccepted())]));
        var named = new List<int>();
        for (var look = 0; look < 4; look++)
        {
            Answer(friends.Fetch(tellsAnyway: false));
            Assert.Equal(Many, friends.GetInGameFriends().Count);
            named.Add(friends.GetInGameFriends().Count(static one => one.Level == 7));
        }
        Assert.Equal((true, Many), (named[0] is > 500 and < 1500, named[^1]));
    });

    [Fact]
    public void Both_sides_see_the_same_friendship_and_a_failure_changes_nothing() => Live((_, friends) =>
    {
        Answer(friends.Fetch(tellsAnyway: false));
        var inviting = (InGameFriend)friends.GetPendingInvitationsSendByOthers()[0];
        var id = inviting.GetSaveID()!;
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.Throws<ServiceException>(() => Answer(friends.AcceptInvite(inviting)));
        Assert.Throws<ServiceException>(() => Answer(friends.EndFriendshipRelation(inviting)));
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Assert.Equal((true, false), (friends.GetFriendById(id)!.InGameFriendData!.CanIAccept(), Rows().Find(row => row.SaveID == id)!.Accepted));
        Answer(friends.AcceptInvite(inviting));
        var (mine, theirs) = (Rows().Find(row => row.SaveID == id)!, Rows(id).Single());
        Assert.Equal((true, true, id, AvatarFrame.InGameFriend), (mine.Accepted, theirs.Accepted, theirs.InvitingSaveID, inviting.GetFrame()));
        // The date on which the friendship ends is so far in the future that it doesn't fit into 32 bits.
        Assert.Equal(mine.RemovingTime, theirs.RemovingTime);
        Assert.True(mine.RemovingTime > int.MaxValue);
        // An outdated answer must not bring the friend back.
        var old = friends.Fetch(tellsAnyway: false);
        Answer(friends.EndFriendshipRelation(inviting));
        Answer(old);
        Assert.Equal((null, 0), (friends.GetFriendById(id), Rows(id).Count));
    });

    [Fact]
    public void Inviting_a_friend_before_the_friends_are_known_doesnt_end_the_friendship() => Live((_, friends) =>
    {
        Answer(CloudTables.SaveAll<InGameFriendModel>([InGameFriendModel.CreateInvite(Me, "anna", Start).AsAccepted()]));
        OutsideServices.Current.Tables.State = ServiceState.Failing;
        Assert.ThrowsAny<Exception>(() => Answer(friends.SendInvitation("anna")));
        OutsideServices.Current.Tables.State = ServiceState.Online;
        Assert.ThrowsAny<Exception>(() => Answer(friends.SendInvitation("anna")));
        Assert.True(Rows().Find(static row => row.SaveID == "anna")!.Accepted);
        Assert.Equal("anna", friends.GetInGameFriends().Single().GetSaveID());
    });

    [Fact]
    public void Friends_dont_move_along_to_another_hospital() => Live((_, friends) =>
    {
        Answer(friends.Fetch(tellsAnyway: false));
        Answer(friends.AcceptInvite((InGameFriend)friends.GetPendingInvitationsSendByOthers()[0]));
        var late = friends.Fetch(tellsAnyway: false);
        friends.Forget();
        Answer(late);
        Assert.Equal((0, 0, 0), (friends.GetInGameFriends().Count, FriendsDataZipper.FriendsCount, FriendsDataZipper.PendingFriends));
    });

    [Fact]
    public void A_friend_code_finds_every_player_except_oneself() => Live((_, friends) =>
    {
        var codes = new PersonalFriendCodeProvider(friends);
        var own = Answer(PersonalFriendCodeProvider.GetPersonalFriendCode());
        Assert.True(FriendCodesModel.IsCode(own));
        Assert.Null(Answer(codes.GetFollowerByFriendCode(own)));
        Assert.Null(Answer(codes.GetFollowerByFriendCode("000000")));
        var all = Street.Residents.Select(static who => FriendsDesk.Code(who.id)).ToList();
        Assert.Equal(all.Count, all.Distinct().Count());
        var found = Answer(codes.GetFollowerByFriendCode(all[5]));
        Assert.Equal((Street.Residents[5].id, Street.Residents[5].name, true), (found?.GetSaveID(), found?.Name, found?.InGameFriendData?.Accepted));
        Assert.Equal(found, Answer(codes.GetFollowerByFriendCode(all[5])));
    });

    [Theory]
    [InlineData("Be my neighbour in Wendmoor! My friend code is K7M2QX", "K7M2QX")]
    [InlineData("フレンドコードはK7M2QX", "K7M2QX")]
    [InlineData("MY NUMBER: 0170123, code K7M2QX.\r\nSee you!", "K7M2QX")]
    [InlineData("k7m2qx", "k7m2qx")]
    [InlineData("K", "K")]
    [InlineData(" ", "")]
    [InlineData("K7M-2QX", "K7M2QX")]
    public void The_friend_code_is_found_in_a_pasted_letter(string letter, string code) => Assert.Equal(code, FriendCodesModel.In(letter));

    [Fact]
    public void Five_hundred_friends_load_at_once_and_cost_nothing_afterwards() => Live((_, friends) =>
    {
        Answer(InGameFriendConnector.SaveAsync(Enumerable.Range(0, 500)
            .Select(static i => InGameFriendModel.CreateInvite(Me, $"friend {i}", Start - i).AsAccepted())));
        var changes = 0;
        friends.OnInGameFriendsChange += () => changes++;
        for (var i = 0; i < 5; i++) Answer(friends.Fetch(tellsAnyway: false));
        Assert.Equal((500, 500, 1), (friends.GetInGameFriends().Count, FriendsDataZipper.FriendsCount, changes));
    });

    [Fact]
    public void Friends_are_no_longer_refreshed_after_the_scene_is_left() => Live((_, friends) =>
    {
        var changes = 0;
        friends.OnInGameFriendsChange += () => changes++;
        friends.FetchFriends();
        friends.FetchFriends();
        Pass(12);
        Assert.Equal(1, changes);
        Answer(InGameFriendConnector.SaveAsync(InGameFriendModel.CreateInvite("anna", Me, Start)));
        Pass(12);
        Assert.Equal(2, changes);
        friends.Leave();
        Answer(InGameFriendConnector.DeleteAsync("anna", Me));
        Pass(30);
        Assert.Equal(2, changes);

        static void Pass(int seconds)
        {
            for (var i = 0; i < seconds * 30; i++) Engine.Current.Step();
        }
    });

    sealed class Facebook : ISocial
    {
        public bool IsAvailable(string provider) => true;
        public SocialAccount? Account(string provider) => null;
        public Task<SocialAccount> SignIn(string provider, bool mayAsk) => throw new ServiceException("No.");
        public void SignOut(string provider) { }
        public Task Report(string provider, string achievement, double percent) => Task.CompletedTask;
        public Task<IReadOnlyList<SocialAccount>> Friends(string provider) =>
            Task.FromResult<IReadOnlyList<SocialAccount>>([new("1", "Carla"), new("2", "Ben"), new("3", "Anna")]);
    }

    [Fact]
    public void Facebook_friends_who_play_appear_and_disappear_with_the_linked_account() => Live((_, _) =>
    {
        Answer(ProviderConnector.SaveAsync(new() { ProviderID = "1", SaveID = Street.Residents[0].id, Level = 3 }));
        Answer(ProviderConnector.SaveAsync(new() { ProviderID = "3", SaveID = "nobody yet", Level = 7 }));
        var found = new FacebookFriends();
        found.Enter();
        Assert.Equal(0, FriendsDataZipper.FriendsCount);
        (OutsideServices.Current.Social.Behind, AccountManager.Instance.IsFacebookConnected) = (new Facebook(), true);
        found.Fetch();
        for (var i = 0; i < 60; i++) Engine.Current.Step();
        var friends = FriendsDataZipper.GetFbAndIGFWithoutWise();
        Assert.Equal(["Anna 7 Facebook", $"Carla {Street.Residents[0].level} Facebook"],
            friends.Select(static one => $"{one.Name} {one.Level} {one.GetFrame()}").Order());
        AccountManager.Instance.IsFacebookConnected = false;
        found.Fetch();
        Assert.Equal(0, FriendsDataZipper.FriendsCount);
        found.Leave();
    });
}
