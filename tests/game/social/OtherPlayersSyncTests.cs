using Wendmoor.Friendship;
using Wendmoor.ReputationSystem;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests;

public sealed class OtherPlayersSyncTests
{
    sealed class Friend(string id) : CacheManager.IGetPublicSave
    {
        public string GetSaveID() => id;
    }

    static void SaveLevel(string player, int level) => WaitFor(PublicSaveConnector.SaveAsync(new PublicSaveModel { SaveID = player, Level = level }));

    static int LoadLevel(bool fromCache) => fromCache ? WaitFor(CacheManager.LoadPublicSaves([new Friend("anna")])).Single().Level
        : WaitFor(PublicSaveConnector.LoadAsync("anna"))!.Level;

    [Fact]
    public void Nothing_is_read_about_others_until_they_have_caught_up_with_an_absence()
    {
        using var engine = new TestEngine();
        CognitoEntry.SaveID = "me";
        SaveLevel("me", 5);
        SaveLevel("anna", 7);
        Assert.Equal(7, LoadLevel(fromCache: true));
        OtherPlayersSync.Restart();
        Task[] requests =
        [
            PublicSaveConnector.LoadAsync("anna"),
            PublicSaveConnector.BatchGetAsync(["anna"]),
            CacheManager.LoadPublicSaves([new Friend("anna")]),
            CloudTables.Query<InGameFriendModel>("me"),
            CloudTables.GetHighest<ReputationModel>("Care", ReputationModel.AmountIndexName, count: 10),
        ];
        engine.Step(60);
        Assert.All(requests, static request => Assert.False(request.IsCompleted));
        // The player's own data is available, and so is everything that the simulation of the others needs.
        Assert.Equal(5, WaitFor(PublicSaveConnector.LoadAsync("me"))!.Level);
        Assert.Null(WaitFor(SaveConnector.LoadAsync("anna")));
        WaitFor(OtherPlayersSync.ReadAtOnce(async () =>
        {
            var anna = await PublicSaveConnector.LoadAsync("anna");
            anna!.Level += 2;
            await PublicSaveConnector.SaveAsync(anna);
        }));
        OtherPlayersSync.SetCompleted();
        engine.Step(60);
        Assert.All(requests, static request => Assert.True(request.IsCompletedSuccessfully));
        Assert.Equal((9, 9), (LoadLevel(fromCache: false), LoadLevel(fromCache: true)));

        // If the others take very long, the player sees what is there. It isn't kept.
        OtherPlayersSync.Restart();
        OtherPlayersSync.SetReadable();
        Assert.Equal(9, LoadLevel(fromCache: true));
        SaveLevel("anna", 12);
        Assert.Equal(12, LoadLevel(fromCache: true));

        // The same applies to an answer that only arrives after the others have caught up.
        var lateAnswer = CacheManager.LoadPublicSaves([new Friend("anna")]);
        OtherPlayersSync.SetCompleted();
        Assert.Equal(12, WaitFor(lateAnswer).Single().Level);
        SaveLevel("anna", 14);
        Assert.Equal(14, LoadLevel(fromCache: true));
    }
}
