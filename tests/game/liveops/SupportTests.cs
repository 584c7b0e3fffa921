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
        var facts = HelpShiftManager.GetMetadata("it broke");
        Assert.Equal(("7", "321", purchases, "NULL", "NULL", "it broke"),
            (facts["Level"], facts["Coin Count"], facts["IAPs Count"], facts["Facebook ID"], facts["FirstSession"], facts["ClientError"]));
        Assert.Equal(tag, facts.GetValueOrDefault("IAPs"));
        Assert.StartsWith("User Cognito: NULL\nSave ID: ", HelpShiftManager.GetFacts());
        // This build has no support address.
        Assert.False(HelpShiftManager.ShowConversation());
    }
}
