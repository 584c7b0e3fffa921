using Wendmoor.Compensation;
using static Wendmoor.Tests.Answers;

namespace Wendmoor.Tests.Compensation;

public sealed class CompensationTests : PlayedGame
{
    [Fact]
    public void Who_writes_in_the_name_of_support_makes_nobody_rich_and_skips_no_levels() => Run(static () =>
    {
        const int Limit = 1000;
        var player = GameState.Get();
        player.hospitalLevel = 12;
        var (coins, diamonds) = (player.Coins, player.Diamonds);
        foreach (var (id, reward) in new[] { ("7", "coin;||2000000000#coin3!exp;||2000000000#dynamic!diamond;||15#dynamic"),
            ("8", "exp;||2000000000#dynamic!exp;||2000000000#dynamic") })
            Answer(CloudTables.Save(new RecompensationGiftModel { UserID = CognitoEntry.SaveID!, TransactionID = id, RewardType = "support", Reward = reward }));
        Answer(AllFeatures.Of<Compensations>().Fetch());
        AllFeatures.Of<Compensations>().ClaimGifts();
        // The next level brings something, too.
        Assert.InRange(player.Coins - coins, IAPController.GetCoinPackageAmounts()[0], IAPController.GetCoinPackageAmounts()[^1] + Limit);
        Assert.InRange(player.Diamonds - diamonds, 15, 15 + Limit);
        Assert.Equal(13, player.hospitalLevel);
    });
}
