using System.Numerics;

namespace Wendmoor.Goals;

/// <summary>What a goal pays, once: coins or diamonds.</summary>
public sealed class DefaultObjectiveReward(ResourceType type, int innerAmount, bool claimed = false)
{
    static readonly PerRun<BalanceableFloat> factor = new(BalanceableFactory.CreateRewardForTODOsCoinsBalanceable);

    public ResourceType RewardType => type;

    /// <summary>Before what events and remote settings make of it.</summary>
    public int InnerAmount { get; } = Math.Max(innerAmount, 0);

    public int Amount => (int)(InnerAmount * factor.Value.GetBalancedValue());

    public bool Claimed { get; private set; } = claimed;

    /// <summary>Pays it. A reward that comes to nothing is claimed all the same: its list would never end.</summary>
    /// <param name="from">Where on the canvas its icon sets off.</param>
    public bool Collect(Vector2? from = null, float delay = 0)
    {
        if (Claimed) return false;
        Claimed = true;
        if (type is ResourceType.Coin or ResourceType.Diamonds)
            Game.Instance.gameState().Give(new Gift(type, Amount) { Place = from, Delay = delay }, EconomySource.LevelGoalReward);
        return true;
    }

    // "Coin^120^False"
    public string SaveToString() =>
        SaveText.Join('^', RewardType, Checkers.CheckedAmount(InnerAmount, 0, int.MaxValue, "DefaultObjectiveReward reward: "), Claimed);

    /// <summary>Null for a text that says none.</summary>
    public static DefaultObjectiveReward? Parse(string text) =>
        text.Split('^') is [var type, var amount, var claimed] && SaveText.Read(type, out ResourceType known)
            && SaveText.Read(amount, out int count) && bool.TryParse(claimed, out var isClaimed)
            ? new(known, count, isClaimed) : null;
}
