namespace Wendmoor.Tests.Friends;

/// <summary>Tests the lists of friends and other players.</summary>
public sealed class FollowerTests : IDisposable
{
    readonly Engine engine = new();

    public void Dispose() => engine.Dispose();

    static BaseFollower Friend(string id, long lastActivity = -1, int level = 1, bool asks = false) =>
        new(id) { LastActivity = lastActivity, Level = level, HasEpidemyHelpRequest = asks };

    static string Ids(IEnumerable<IFollower> list) => string.Join(' ', list.Select(static one => one.GetSaveID()));

    [Fact]
    public void A_player_with_a_card_shows_its_name_and_level()
    {
        var (follower, told) = (Friend("anna", level: 3), 0);
        follower.OnDataChanged += () => told++;
        var card = new PublicSaveModel { SaveID = "anna", Name = "Willow Hill", Level = 20, lastActivity = 77, TreatmentHelp = true };
        follower.SetSave(card);
        Assert.Equal((1, "Willow Hill", 20, 77, true), (told, follower.Name, follower.Level, follower.LastActivity, follower.HasAnyHelpRequest));
        follower.Level = 21;
        follower.Name = "Anna";
        Assert.Equal((21, "Anna"), (card.Level, follower.Name));

        var wise = FriendsDataZipper.GetDrWise();
        wise.SetSave(card);
        Assert.Equal((100, -1, AvatarFrame.Basic), (wise.Level, wise.LastActivity, wise.GetFrame()));
    }

    [Fact]
    public void Friends_from_several_sources_are_merged_into_one_list()
    {
        FriendsDataZipper.FacebookFriends = () => [Friend("both", 5), Friend("old", 1, asks: true)];
        FriendsDataZipper.InGameFriends = () => [Friend("new", 9), Friend("both", 500), Friend("high", 1, level: 30), Friend("silent")];
        FriendsDataZipper.PendingInvitationsSendByMe = () => [Friend("invited", level: 8)];
        var zipped = 0;
        FriendsDataZipper.onFriendsZipped += () => zipped++;
        FriendsDataZipper.ZipFbInGameFriends();
        Assert.Equal((1, 5, 1, 0), (zipped, FriendsDataZipper.FriendsCount, FriendsDataZipper.InvitedFriends, FriendsDataZipper.PendingFriends));
        Assert.Equal("SuperWise new both high old silent", Ids(FriendsDataZipper.GetFbAndInGameFriends()));
        Assert.Equal("new both high old silent", Ids(FriendsDataZipper.GetFbAndIGFWithoutWise()));
        Assert.Equal("old", Ids(FriendsDataZipper.ZipFbAndIgfWithHelpRequests()));
        var helpers = FriendsDataZipper.ReplaceStandardWithFacebookAndInGameFriends([Friend("x"), Friend("old"), Friend("x")]);
        Assert.Equal(("x old", true), (Ids(helpers), helpers[1].HasAnyHelpRequest));
        var proposed = FriendsDataZipper.FilterRandom([Friend("x"), Friend("new"), Friend("invited")]);
        Assert.Equal(("x invited", 8), (Ids(proposed), proposed[1].Level));
        var ids = Enumerable.Range(0, 30).Select(static i => $"{i}").Concat(["new", "SuperWise"]).ToList();
        var drawn = FriendsDataZipper.RemoveFriendsAndFb(ids);
        Assert.Equal((10, false), (drawn.Count, drawn.Contains("new") || drawn.Contains("SuperWise")));
    }
}
