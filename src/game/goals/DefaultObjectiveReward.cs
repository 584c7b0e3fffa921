using System.Numerics;

namespace Wendmoor.Goals;

/// <summary>The coins or diamonds that the player gets for reaching a goal. They are paid only once.</summary>
public sealed class DefaultObjectiveReward(ResourceType type, int innerAmount, bool claimed = false)
{
    static readonly PerRun<BalanceableFloat> factor = new(BalanceableFactory.CreateRewardForTODOsCoinsBalanceable);

    public ResourceType RewardType => type;

    /// <summary>The amount before events and remote settings change it.</summary>
    public int InnerAmount { get; } = Math.Max(innerAmount, 0);

    public int Amount => (int)(InnerAmount * factor.Value.GetBalancedValue());

    public bool Claimed { get; private set; } = claimed;

    /// <summary>
    /// Pays the reward unless it has already been paid. A reward that is worth nothing is marked as claimed too, because the list of goals could
    /// otherwise never be completed.
    /// </summary>
    /// <param name="iconStart">The position on the canvas from which the reward's icon flies. If null, it flies from the pointer.</param>
    public bool Collect(Vector2? iconStart = null, float delay = 0)
    {
        if (Claimed) return false;
        Claimed = true;
        if (type is ResourceType.Coin or ResourceType.Diamonds)
            Game.Instance.gameState().Give(new Gift(type, Amount) { CanvasPosition = iconStart, Delay = delay }, EconomySource.LevelGoalReward);
        return true;
    }

    // Example: "Coin^120^False" is a reward of 120 coins that hasn't been claimed.
    public string SaveToString() =>
        SaveText.Join('^', RewardType, Checkers.CheckedAmount(InnerAmount, 0, int.MaxValue, "DefaultObjectiveReward reward: "), Claimed);

    public static DefaultObjectiveReward? Parse(string text) =>
        text.Split('^') is [var type, var amount, var claimed] && SaveText.TryParse(type, out ResourceType resource)
            && SaveText.TryParse(amount, out int count) && bool.TryParse(claimed, out var isClaimed)
            ? new(resource, count, isClaimed) : null;
}
