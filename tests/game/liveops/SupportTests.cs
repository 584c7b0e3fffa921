namespace Wendmoor.Tests;

public sealed class SupportTests
{
    [Theory]
    [InlineData(0, null)]
    [InlineData(2, "SPENDER")]
    [InlineData(3, "FREQUENT SPENDER")]
    [InlineData(7, "SUPER SPENDER")]
    public void Support_requests_contain_the_players_current_state(int purchases, string? tag)
    {
        using var game = new TestEngine(level: 7);
        game.Player.Coins = 321;
        game.Player.IAPPurchasesCount = purchases;
        AnalyticsGeneralParameters.supportCode = "K7M2";
        var metadata = HelpShiftManager.GetMetadata("it broke");
        Assert.Equal(("K7M2", "7", "321", purchases, "NULL", "NULL", "it broke"), (metadata["SupportCode"], metadata["Level"], metadata["Coin Count"],
            metadata["IAPs Count"], metadata["Facebook ID"], metadata["FirstSession"], metadata["ClientError"]));
        Assert.Equal(tag, metadata.GetValueOrDefault("IAPs"));
        Assert.StartsWith("User Cognito: NULL\nSave ID: ", HelpShiftManager.GetSupportDetails());
        // This build has no support address.
        Assert.False(HelpShiftManager.ShowConversation());
    }
}
