namespace Wendmoor.Tests.Friends;

public sealed class FollowerTests : IDisposable
{
    readonly Engine engine = new();

    public void Dispose() => engine.Dispose();

    static BaseFollower CreateFriend(string id, long lastActivity = -1, int level = 1, bool hasHelpRequest = false) =>
        new(id) { LastActivity = lastActivity, Level = level, HasEpidemyHelpRequest = hasHelpRequest };

    static string JoinIds(IEnumerable<IFollower> list) => string.Join(' ', list.Select(static follower => follower.GetSaveID()));

    [Fact]
    public void A_player_with_a_card_shows_its_name_and_level()
    {
        var follower = CreateFriend("anna", level: 3);
        var changes = 0;
        follower.OnDataChanged += () => changes++;
        var publicSave = new PublicSaveModel
        { SaveID = "anna", Name = "Willow Hill", Level = 20, lastActivity = 77, PlantationHelp = true, TreatmentHelp = true };
        follower.SetSave(publicSave);
        Assert.Equal((1, "Willow Hill", 20, 77), (changes, follower.Name, follower.Level, follower.LastActivity));
        Assert.Equal((true, false, true), (follower.HasPlantationHelpRequest, follower.HasEpidemyHelpRequest, follower.HasTreatmentHelpRequest));
        follower.HasPlantationHelpRequest = false;
        Assert.True(follower.HasAnyHelpRequest);
        follower.Level = 21;
        follower.Name = "Anna";
        Assert.Equal((21, "Anna"), (publicSave.Level, follower.Name));

        var oldDoctor = FriendsDataZipper.GetDrWise();
        oldDoctor.SetSave(publicSave);
        Assert.Equal((100, -1, AvatarFrame.Basic), (oldDoctor.Level, oldDoctor.LastActivity, oldDoctor.GetFrame()));
    }

    [Fact]
    public void Friends_from_several_sources_are_merged_into_one_list()
    {
        FriendsDataZipper.FacebookFriends = () => [CreateFriend("both", lastActivity: 5), CreateFriend("old", lastActivity: 1, hasHelpRequest: true)];
        FriendsDataZipper.InGameFriends = () => [CreateFriend("new", lastActivity: 9), CreateFriend("both", lastActivity: 500), CreateFriend("high", lastActivity: 1, level: 30), CreateFriend("silent")];
        FriendsDataZipper.PendingInvitationsSendByMe = () => [CreateFriend("invited", level: 8)];
        var mergeCount = 0;
        FriendsDataZipper.onFriendsZipped += () => mergeCount++;
        FriendsDataZipper.ZipFbInGameFriends();
        Assert.Equal((1, 5, 1, 0), (mergeCount, FriendsDataZipper.FriendsCount, FriendsDataZipper.InvitedFriends, FriendsDataZipper.PendingFriends));
        Assert.Equal("SuperWise new both high old silent", JoinIds(FriendsDataZipper.GetFbAndInGameFriends()));
        Assert.Equal("new both high old silent", JoinIds(FriendsDataZipper.GetFbAndIGFWithoutWise()));
        Assert.Equal("old", JoinIds(FriendsDataZipper.ZipFbAndIgfWithHelpRequests()));
        var helpers = FriendsDataZipper.ReplaceStandardWithFacebookAndInGameFriends([CreateFriend("x"), CreateFriend("old"), CreateFriend("x")]);
        Assert.Equal(("x old", true), (JoinIds(helpers), helpers[1].HasAnyHelpRequest));
        var proposedFriends = FriendsDataZipper.FilterRandom([CreateFriend("x"), CreateFriend("new"), CreateFriend("invited")]);
        Assert.Equal(("x invited", 8), (JoinIds(proposedFriends), proposedFriends[1].Level));
        var ids = Enumerable.Range(0, 30).Select(static i => $"{i}").Concat(["new", "SuperWise"]).ToList();
        var proposedIds = FriendsDataZipper.RemoveFriendsAndFb(ids);
        Assert.Equal((10, false), (proposedIds.Count, proposedIds.Contains("new") || proposedIds.Contains("SuperWise")));
    }
}
