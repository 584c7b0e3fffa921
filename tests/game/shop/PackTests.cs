namespace Wendmoor.Tests.Shop;

public sealed class PackTests : IDisposable
{
    readonly TestEngine game = new(level: 14);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("PositiveEnergy!!200*Medicine!Special(3)!25*Diamond!!300", "Diamond 300, PositiveEnergy 200, Medicine 25", 0)]
    [InlineData("Coin!!5*Coin!x!7", "Coin 7", 0)]
    [InlineData("Booster!-1!3*Decoration!picnic_table!2", "Booster 3, Decoration 2", 0)]
    [InlineData("Coin!!0*coin!!5*Coin!5*Decoration!nothing!1*Medicine!Moon(1)!2*Booster!1!many*Booster!99!1*Coin!!9999999999*", "", 9)]
    public void A_pack_contains_only_its_readable_items(string text, string expected, int errors)
    {
        Assert.Equal(expected, string.Join(", ",
            new SuperBundlePackage(text).AllRewards.Select(static reward => $"{reward.GetType().Name["SuperBundleReward".Length..]} {reward.GetAmount()}")));
        Assert.Equal(errors, game.CountAndClearErrors());
    }

    [Theory]
    [InlineData("a#b#0#2026-01-01 00:00:00#2099-12-31 23:59:59#1", "Invalid length of array - split by '#'")]
    [InlineData("a#b#0#2019-1-5 10:00:00#2099-12-31 23:59:59#1#Coin!!5", "Start or End DateTime Parse Error: ")]
    [InlineData("a#b#0#2026-01-01 00:00:00##1#Coin!!5", "Start or End DateTime is empty or null")]
    public void An_incomplete_pack_reports_what_is_missing(string text, string expectedReason) =>
        Assert.StartsWith(expectedReason, Assert.Throws<FormatException>(() => new SuperBundlePackage("a", text)).Message);

    [Fact]
    public void A_pack_gives_exactly_what_it_shows()
    {
        var player = game.Player;
        var boosters = BoosterManager.Instance;
        var contents = IAPController.instance.GetContents("bundlepack_4").Select(static content => content.Reward).ToArray();
        Assert.Equal(1 + 1 + 1 + 6 + 1, contents.Length);
        var coins = player.GetCoinAmount();
        var diamonds = player.GetDiamondAmount();
        new IAPSpecialPack("a", coinPackMultiplier: 8, diamondAmount: 150, boosterID: 7, decorations: ["jukebox"], medicines: [new(0, 2)],
            occasion: Occasion.Easter, isStarterPack: true).ApplyPack();
        Assert.Equal((coins + contents[0].GetGiftAmount(), diamonds + contents[1].GetGiftAmount()), (player.GetCoinAmount(), player.GetDiamondAmount()));
        Assert.Equal((1, 1, 1, true), (boosters.boosterStorage[7], BaseGameState.StoredObjects["jukebox"], player.IAPEasterCount, player.IsStarterPackUsed()));
    }

    [Fact]
    public void Prizes_are_ranked_and_read_back_from_their_texts()
    {
        BubbleBoyReward[] rankedPrizes = [new BubbleBoyRewardDiamond(1), new BubbleBoyRewardMedicine(new(MedicineType.Special, 3)),
            new BubbleBoyRewardDecoration(GameData.Current.ObjectInfos.Find("jukebox")), new BubbleBoyRewardBooster(2),
            new BubbleBoyRewardMedicine(new(MedicineType.Syrop, 3)), new BubbleBoyRewardCoin(5)];
        for (var i = 0; i < rankedPrizes.Length; i++)
            for (var j = 0; j < rankedPrizes.Length; j++) Assert.Equal(i <= j ? 1 : -1, BubbleBoyReward.Compare(rankedPrizes[i], rankedPrizes[j]));
        foreach (var prize in rankedPrizes)
        {
            prize.expireTime = 900;
            Assert.Equal(prize.SaveToString(), BubbleBoyReward.Read(prize.SaveToString())!.SaveToString());
        }
        Assert.Equal("BubbleBoyRewardMedicine;900;Syrop(3)", rankedPrizes[4].SaveToString());
        foreach (var brokenText in new[] { null, "", "BubbleBoyRewardCoin", "BubbleBoyRewardMedicine;900;Syrop(999)", "System.IO.File;900;x",
            "SuperBundleRewardCoin;1" })
            Assert.Null(BubbleBoyReward.Read(brokenText));
    }
}
