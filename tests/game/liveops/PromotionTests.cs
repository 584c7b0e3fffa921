using Wendmoor.Partners;

namespace Wendmoor.Tests;

public sealed class PromotionTests
{
    [Theory]
    [InlineData("true", "Lanes", true, 10)]
    [InlineData("true", "Lanes", false, 0)]    // the player installed the partner's game without having been invited
    [InlineData("false", "Lanes", true, 0)]
    [InlineData("true", "", true, 0)]          // there is no partner, as in this build
    public void Installing_a_partners_game_is_rewarded_once_and_only_after_the_invitation(string campaign, string partnerName, bool wasInvited, int diamonds)
    {
        using var game = new TestEngine(level: 5);
        var promotion = CrossPromotionController.instance;
        var isInstalled = false;
        var changes = 0;
        if (partnerName.Length > 0) promotion.Partner = new(partnerName, "lanes", "https://lanes.example", DiamondReward: 10);
        promotion.appCheck = _ => isInstalled;
        promotion.CrossPromotionStateChanged += () => changes++;
        CrossPromotionController.InitializeCampaign(new Dictionary<string, object?> { ["show_cross_promotion"] = campaign });
        game.Player.LoadData(new Save { EverOpenedCrossPromotionPopup = wasInvited });
        var isCampaignOn = campaign == "true" && partnerName.Length > 0;
        Assert.Equal(isCampaignOn, promotion.ShouldShowCrossPromotion());
        isInstalled = true;
        Assert.False(promotion.ShouldShowCrossPromotion());
        for (var i = 0; i < 2; i++) promotion.CheckCompletion();
        Assert.Equal((diamonds, isCampaignOn ? 1 : 0, isCampaignOn, false),
            (game.Player.Diamonds, changes, game.Player.CrossPromotionCompleted, promotion.ShouldShowCrossPromotion()));
    }
}
