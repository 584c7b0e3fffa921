using Wendmoor.Compensation;
using static Wendmoor.Tests.TaskRunner;

namespace Wendmoor.Tests.Compensation;

public sealed class CompensationTests : FullGameTest
{
    static void StoreAndClaimCompensation(string id, string reward)
    {
        WaitFor(CloudTables.Save(new RecompensationGiftModel { UserID = CognitoEntry.SaveID!, TransactionID = id, RewardType = "support", Reward = reward }));
        WaitFor(AllFeatures.Get<Compensations>().FetchPresents());
        for (var tap = 0; tap < 2; tap++) AllFeatures.Get<Compensations>().ClaimGifts();
    }

    [Fact]
    public void Compensations_from_support_arrive_in_full() => RunGame(static () =>
    {
        var player = GameState.Get();
        var syrup = new MedicineRef(MedicineType.Syrop, 1);
        player.hospitalLevel = 6;
        var coins = player.Coins;
        var diamonds = player.Diamonds;
        var syrups = player.GetCureCount(syrup);
        StoreAndClaimCompensation("7", "coin;||100000#coin3!diamond;||9000#dynamic!medicine;||300#Syrop(1)#dynamic");
        Assert.Equal((coins + 100_000, diamonds + 9000, syrups + 300), (player.Coins, player.Diamonds, player.GetCureCount(syrup)));
        // This is enough experience for more than ten levels.
        StoreAndClaimCompensation("8", "exp;||30000#dynamic");
        Assert.InRange(player.hospitalLevel, 15, 20);
    });

    [Fact]
    public void Too_much_experience_from_support_stops_at_the_last_level_with_something_new() => RunGame(static () =>
    {
        var player = GameState.Get();
        player.hospitalLevel = 12;
        StoreAndClaimCompensation("7", "exp;||2000000000#dynamic!exp;||2000000000#dynamic!coin;||2000000000#coin3!coin;||2000000000#coin3");
        Assert.Equal((52, int.MaxValue), (player.hospitalLevel, player.Coins));
    });
}
