namespace Wendmoor.SimpleUI;

/// <summary>What a button does that spends diamonds. The other half of a double click meets what comes next, and must not pay for that too.</summary>
sealed class PaidPress(Action buy)
{
    const float DoubleClickSeconds = 0.4f;

    float takesPressesFrom;

    public void Press()
    {
        var (player, now) = (Game.Instance.gameState(), Engine.Current.Clock.RealTime);
        if (now < takesPressesFrom) return;
        var diamonds = player.GetDiamondAmount();
        buy();
        if (player.GetDiamondAmount() < diamonds) takesPressesFrom = now + DoubleClickSeconds;
    }
}
